/*
 * Shows a fiery burst at step 0 and throws foam-coloured pieces at steps 3, 6 and 9. The key
 * frames read the looks that artResourceInit() has stored, so it must run first. The pieces leave
 * from the same ring of positions as the burst.
 */
#include "battle/logic/model/effect/particles/ColaExplosionEffect.h"

#include "platform/core/PerWorker.h"

namespace qm {

struct ColaExplosionEffect::Looks {
    Burst burst;
    Prototype fragment;
};

void ColaExplosionEffect::artResourceInit() {
    constexpr Colour flash{1, 0.6, 0.3}, foam{0.85, 0.95, 1};
    perWorker<Looks>() = {
        {ring(50, 15, 10, 0.625, 0.625),
         prototype(420, cells(0, 8, 12, true), BLENDED,
                   {{0, 0.4, {0.55, 0.2, 0}, 0},
                    {2, 0.7, {0.5, 0.15, 0}, 0.2},
                    {4, 0.9, {0.55, 0.1, 0}, 0.3},
                    {6, 1, {0.5, 0.05, 0}, 0.4},
                    {48, 1.8, BLACK, 0}}),
         prototype(400, cells(56, 8, 12, true), ADDITIVE,
                   {{0, 0.4, {0.8, 0.6, 0.3}, 0},
                    {3, 0.85, {0.8, 0.5, 0.2}, 0.85},
                    {6, 1, {0.8, 0.4, 0.1}, 1},
                    {18, 1.2, BLACK, 0}}),
         prototype(512, cells(34), ADDITIVE, {{0, 0.6, WHITE, 0.4}, {3, 1, WHITE, 0.45}, {10, 1, WHITE, 0}}),
         prototype(768, cells(80, 8, 24), ADDITIVE,
                   {{0, 1, flash, 1}, {2, 1, flash, 1}, {5, 1, flash, 0.75}, {15, 1, flash, 0}})},
        prototype(32, cells(45), BLENDED, {{0, 1, foam, 1}, {18, 1, foam, 1}, {24, 1, foam, 0.2}}),
    };
}

// The life of 9 + 48 = 57 steps is the last key plus the longest track, the smoke's 48 steps.
ColaExplosionEffect::ColaExplosionEffect(const Ref<Node3D>& matchObject3D, const std::optional<Vector3>& attachPosition)
    : ExplosionEffect(matchObject3D, attachPosition) {
    keyAt(0, &ColaExplosionEffect::fireAndSmokeDiffusionKeyFrame);
    for (int step : {3, 6, 9}) keyAt(step, &ColaExplosionEffect::fragmentKeyFrame);
    setLife(9 + 48);
}

void ColaExplosionEffect::fireAndSmokeDiffusionKeyFrame(double, double time) {
    burst(perWorker<Looks>().burst, time, 4, 10);
}

void ColaExplosionEffect::fragmentKeyFrame(double keyTime, double time) {
    const Looks& looks = perWorker<Looks>();
    // Later pieces start higher: at a `time` of 0, the key at step 3, 0.1 s, gives 30 + 50 + 15 =
    // 95, and the one at step 9 gives 195.
    double lift = time - 600 * time * time + 30 + 500 * keyTime + 15;
    for (int i = 0; i < 16 + 3 * qualityLevel; ++i) {
        Vector3 place = flung(looks.burst.radioPosList, time * 30, lift);
        // Drawn in its own statement: within the call below, this and the last argument could take
        // their random numbers in either order.
        double size = 0.9 + random() * 0.2;
        put(looks.fragment, time, place, size, random() * 3.14);
    }
}

} // namespace qm
