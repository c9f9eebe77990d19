/*
 * Shows a faint burst with a moon and its brief halo above, then falling fragments and finally
 * stars that drift apart. The fragments take their directions from the burst's ring, while the
 * stars are scattered over a square that widens with time. artResourceInit must have made the
 * looks before the scripts read them, and the scripts rely on random numbers that repeat in each
 * frame.
 */
#include "battle/logic/model/effect/particles/MoonExplosionEffect.h"

#include "platform/core/PerWorker.h"

namespace qm {

struct MoonExplosionEffect::Looks {
    Burst burst;
    // `fragment2Prototype`: stars. `moonChangEPrototype`: the moon. `moon`: its halo.
    Prototype fragment1Prototype, fragment2Prototype, moonChangEPrototype, moon;
};

void MoonExplosionEffect::artResourceInit() {
    constexpr Colour pale{1.4, 1.5, 1.35}, flash{1, 1, 0.8};
    perWorker<Looks>() = {
        {ring(50, 6, 6, 1, 1),
         prototype(
             420, cells(0, 8, 8, true), BLENDED,
             {{0, 0.4, pale, 0}, {2, 0.7, pale, 0.2}, {4, 0.9, pale, 0.5}, {12, 1, pale, 0.3}, {32, 1.8, pale, 0.1}}),
         prototype(400, cells(56, 8, 16, true), ADDITIVE,
                   {{0, 0.4, WHITE, 0}, {2, 0.85, WHITE, 0.15}, {4, 1, WHITE, 0.2}, {16, 1, BLACK, 0}}),
         prototype(512, cells(34), ADDITIVE, {{0, 0.6, WHITE, 0.1}, {2, 1, WHITE, 0.15}, {8, 1, WHITE, 0}}),
         prototype(768, cells(80, 8, 8), ADDITIVE,
                   {{0, 1, flash, 0.3}, {2, 1, flash, 0.3}, {5, 1, flash, 0.25}, {24, 1, flash, 0}})},
        prototype(24, cells(43), ADDITIVE, {{0, 1, WHITE, 0.9}, {12, 1.1, WHITE, 0.6}, {18, 1.1, WHITE, 0}}),
        prototype(24, cells(47), ADDITIVE, {{0, 1, WHITE, 0.9}, {12, 1.1, WHITE, 0.5}, {24, 1.1, WHITE, 0}}),
        prototype(256, cells(244, 1, 1, false, 16), BLENDED,
                  {{0, 1, WHITE, 0}, {3, 1, WHITE, 1}, {10, 1, WHITE, 1}, {50, 1, WHITE, 1}, {60, 1, WHITE, 0}}),
        prototype(256, cells(39), ADDITIVE, {{0, 0.8, WHITE, 1}, {5, 1.5, WHITE, 0.4}}),
    };
}

MoonExplosionEffect::MoonExplosionEffect(const Ref<Node3D>& matchObject3D, const std::optional<Vector3>& attachPosition)
    : ExplosionEffect(matchObject3D, attachPosition) {
    keyAt(0, &MoonExplosionEffect::fireAndSmokeDiffusionKeyFrame);
    for (int step : {3, 6}) keyAt(step, &MoonExplosionEffect::fragmentKeyFrame);
    for (int step : {15, 20, 25}) keyAt(step, &MoonExplosionEffect::starKeyFrame);
    // The moon needs 60 steps from step 0 and the last stars 24 from step 25, so both finish
    // within these 85 steps.
    setLife(25 + 60);
}

void MoonExplosionEffect::fireAndSmokeDiffusionKeyFrame(double, double time) {
    const Looks& looks = perWorker<Looks>();
    burst(looks.burst, time, 5, 5);
    put(looks.moonChangEPrototype, time, {0, 0, 176});
    put(looks.moon, time, {0, 0, 177});
}

void MoonExplosionEffect::fragmentKeyFrame(double keyTime, double time) {
    const Looks& looks = perWorker<Looks>();
    // The same curve as in `fragmentPair`, but based on 75: the volley at step 6 starts at 60 + 75
    // = 135.
    double lift = 90 * time - 600 * time * time + 300 * keyTime + 75;
    for (int i = 0; i < 16 + 4 * qualityLevel; ++i) {
        Vector3 way = anyOf(looks.burst.radioPosList);
        // Ring points are at least as high as they are far out; this makes about a fifth of the
        // pieces fly almost flat instead.
        if (random() < 0.2) way.z *= 0.05;
        double size = 0.6 + 0.8 * random();
        // The spin is constant for a piece, between -2.5 and 2.5 radians per second.
        put(looks.fragment1Prototype, time, way * (30 * time) + Vector3{0, 0, lift}, size, (random() - 0.5) * 5 * time);
    }
}

void MoonExplosionEffect::starKeyFrame(double keyTime, double time) {
    // The square is 180 wide at first and 295 after the stars' 24 steps. The three volleys start
    // at heights of 70, 153 and 237.
    double side = 180 * time * time + 180, base = 500 * keyTime - 180;
    for (int i = 0; i < 8 + 2 * qualityLevel; ++i) {
        Vector3 place;
        place.x = (random() - 0.5) * side;
        place.y = (random() - 0.5) * side;
        // At time 0 the stars of a volley share one height; the random factor then gives them
        // different upward speeds.
        place.z = (time * random() + time * time) * 75 + base;
        put(perWorker<Looks>().fragment2Prototype, time, place, 0.6 + 0.8 * random());
    }
}

} // namespace qm
