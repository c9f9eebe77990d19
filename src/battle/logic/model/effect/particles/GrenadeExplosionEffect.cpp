/*
 * Plays one burst at step 0 and throws volleys of fragments and sparks at steps 2, 5 and 8. Both
 * scripts take their directions from the same ring in the looks, which artResourceInit must have
 * filled first. Places are worked out afresh in each frame from the time since the keyframe.
 */
#include "battle/logic/model/effect/particles/GrenadeExplosionEffect.h"

#include "platform/core/PerWorker.h"

namespace qm {

struct GrenadeExplosionEffect::Looks {
    Burst burst;
    Prototype spark, fragment;
};

void GrenadeExplosionEffect::artResourceInit() {
    perWorker<Looks>() = {
        {ring(50, 15, 10, 0.5, 0.5),
         prototype(420, cells(0, 8, 12, true), BLENDED,
                   {{0, 0.4, {0.55, 0.5, 0.5}, 0},
                    {2, 0.7, {0.5, 0.55, 0.5}, 0.2},
                    {4, 0.9, {0.55, 0.5, 0.5}, 0.3},
                    {6, 1, {0.5, 0.55, 0.5}, 0.4},
                    {48, 1.8, BLACK, 0}}),
         prototype(400, cells(56, 8, 12, true), ADDITIVE,
                   {{0, 0.4, WHITE, 0}, {3, 0.85, WHITE, 0.85}, {6, 1, WHITE, 1}, {24, 1, BLACK, 0}}),
         prototype(512, cells(34), ADDITIVE, {{0, 0.6, WHITE, 0.4}, {3, 1, WHITE, 0.45}, {15, 1, WHITE, 0}}),
         prototype(768, cells(80, 8, 24), ADDITIVE,
                   {{0, 1, WHITE, 1}, {2, 1, WHITE, 1}, {5, 1, WHITE, 0.75}, {15, 1, WHITE, 0}})},
        prototype(18, cells(35), ADDITIVE, {{0, 1, WHITE, 1}, {18, 0.4, {1, 1, 0.5}, 0.5}}),
        prototype(18, cells(41), BLENDED, {{0, 1, {0.5, 0.35, 0.15}, 1}, {15, 0.5, {0.15, 0.15, 0.15}, 0.8}}),
    };
}

GrenadeExplosionEffect::GrenadeExplosionEffect(const Ref<Node3D>& matchObject3D,
                                               const std::optional<Vector3>& attachPosition)
    : ExplosionEffect(matchObject3D, attachPosition) {
    keyAt(0, &GrenadeExplosionEffect::fireAndSmokeDiffusionKeyFrame);
    for (int step : {2, 5, 8}) keyAt(step, &GrenadeExplosionEffect::fragmentAndSparkKeyFrame);
    // Covers the smoke, which starts at step 0 and lasts 48 steps, as well as the last sparks,
    // which end at step 8 + 18 = 26.
    setLife(8 + 48);
}

void GrenadeExplosionEffect::fireAndSmokeDiffusionKeyFrame(double, double time) {
    burst(perWorker<Looks>().burst, time, 4, 10);
}

void GrenadeExplosionEffect::fragmentAndSparkKeyFrame(double keyTime, double time) {
    const Looks& looks = perWorker<Looks>();
    // Later volleys start higher: at 70 for step 2, 85 for step 5 and 100 for step 8.
    double start = 10 * time + 60 + 150 * keyTime;
    for (int i = 0; i < 8 + 3 * qualityLevel; ++i) {
        Vector3 place = flung(looks.burst.radioPosList, time * 30, start - 750 * time * time);
        put(looks.fragment, time, place, 0.6 + random() * 0.8);
    }
    // Sparks fly further out than fragments, 50 against 30 radii per second, and fall less
    // steeply: 50 instead of 187.5 in the first half second, before the small upward speed in
    // `start`.
    for (int i = 0; i < 4 + 2 * qualityLevel; ++i) {
        Vector3 place = flung(looks.burst.radioPosList, time * 50, start - 200 * time * time);
        put(looks.spark, time, place, 0.4 + random() * 0.5);
    }
}

} // namespace qm
