/*
 * Plays a coloured burst and four waves of glowing, spinning fragments. artResourceInit prepares
 * the prototypes for each worker, the constructor schedules the key frames, and the fragments
 * borrow the burst's ring for their directions. In a wave the fragments come in groups of three:
 * two of the first kind and one of the second that follows the last of them.
 */
#include "battle/logic/model/effect/particles/XmasGrenadeExplosionEffect.h"

#include "platform/core/PerWorker.h"

namespace qm {

struct XmasGrenadeExplosionEffect::Looks {
    Burst burst;
    Prototype fragment1, fragment2;
};

void XmasGrenadeExplosionEffect::artResourceInit() {
    constexpr Colour flash{1, 1, 0.8};
    // Values go to the members of Looks by position, and both fragments have the same type, so
    // their order has to be kept. The additive parts add light to the picture, so they vanish as
    // their alpha or colour goes to zero.
    perWorker<Looks>() = {
        {ring(50, 12, 6, 0.5, 0.5),
         prototype(420, cells(0, 8, 8, true), BLENDED,
                   {{0, 0.4, {0, 0.8, 0.9}, 0},
                    {2, 0.7, {0, 0.8, 0.85}, 0.1},
                    {4, 0.9, {0, 0.8, 0.8}, 0.2},
                    {12, 1, {0, 0.8, 0.75}, 0.3},
                    {48, 1.8, {0, 0.8, 0.7}, 0}}),
         prototype(400, cells(120, 8, 16, true), ADDITIVE,
                   {{0, 0.4, WHITE, 0}, {2, 0.85, WHITE, 0.45}, {4, 1, WHITE, 0.65}, {32, 1, BLACK, 0}}),
         prototype(512, cells(34), ADDITIVE,
                   {{0, 0.6, {0.8, 1, 1}, 0.4}, {2, 1, {0.7, 1, 1}, 0.45}, {12, 1, {0.6, 1, 1}, 0}}),
         prototype(768, cells(88, 8, 8), ADDITIVE,
                   {{0, 1, flash, 1}, {2, 1, flash, 1}, {5, 1, flash, 0.75}, {24, 1, flash, 0}})},
        prototype(64, cells(42), ADDITIVE, {{0, 0.5, WHITE, 0.9}, {16, 0.3, WHITE, 0.2}}),
        prototype(96, cells(44), ADDITIVE, {{0, 0.5, WHITE, 0.9}, {18, 0.3, WHITE, 0.5}}),
    };
}

XmasGrenadeExplosionEffect::XmasGrenadeExplosionEffect(const Ref<Node3D>& matchObject3D,
                                                       const std::optional<Vector3>& attachPosition)
    : ExplosionEffect(matchObject3D, attachPosition) {
    keyAt(0, &XmasGrenadeExplosionEffect::fireAndSmokeDiffusionKeyFrame);
    for (int step : {3, 6, 10, 15}) keyAt(step, &XmasGrenadeExplosionEffect::fragmentKeyFrame);
    // The last wave starts at step 15 and its longer keys take 18 steps, ending at 33. The burst's
    // smoke needs 48, so the life covers both.
    setLife(15 + 48);
}

void XmasGrenadeExplosionEffect::fireAndSmokeDiffusionKeyFrame(double, double time) {
    burst(perWorker<Looks>().burst, time, 5, 5);
}

void XmasGrenadeExplosionEffect::fragmentKeyFrame(double keyTime, double time) {
    const Looks& looks = perWorker<Looks>();
    // Later waves start higher: a keyTime of 0.5 gives 150 + 60 = 210. From there a fragment
    // climbs until time is 0.075 and then falls ever faster.
    double lift = 90 * time - 600 * time * time + 300 * keyTime + 60;
    // A qualityLevel of 2 gives 6 groups, which is 18 fragments per wave.
    for (int i = 0; i < 4 + qualityLevel; ++i) {
        // Declared outside the inner loop because the third fragment reuses the direction and size
        // that the second one left here.
        Vector3 way;
        double size = 1;
        // The two fragments spin in opposite directions, while the third picks its side at random.
        for (double turn : {3.0, -3.0}) {
            way = anyOf(looks.burst.radioPosList);
            Vector3 place = flung(way, time * 35, lift);
            size = 0.8 + random() * 0.6;
            put(looks.fragment1, time, place, size, turn * time);
        }
        // The third fragment flies in the same direction as the second, but falls more slowly.
        Vector3 place = flung(way, time * 35, keyTime * 50 - 100 * time * time + 128);
        put(looks.fragment2, time, place, size, random() < 0.5 ? 3 * time : -3 * time);
    }
}

} // namespace qm
