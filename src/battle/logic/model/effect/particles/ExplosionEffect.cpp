/*
 * Computes explosion particles as plain formulas of the time since their keyframe, so no positions
 * are stored between frames. Derived effects supply the looks and call these helpers from their
 * keyframe scripts. The number and order of random draws must not depend on the time, or pieces
 * would jump between frames.
 */
#include "battle/logic/model/effect/particles/ExplosionEffect.h"

namespace qm {

ExplosionEffect::Burst ExplosionEffect::greenBurst() {
    constexpr Colour green{0, 0.8, 0.5}, flash{1, 1, 0.8};
    return {ring(50, 8, 5, 0.625, 0.625),
            prototype(420, cells(0, 8, 8, true), BLENDED,
                      {{0, 0.4, {0, 0.8, 0.5}, 0},
                       {2, 0.7, {0, 0.75, 0.4}, 0.1},
                       {4, 0.9, {0, 0.7, 0.3}, 0.2},
                       {12, 1, {0, 0.65, 0.2}, 0.3},
                       {48, 1.8, {0, 0.6, 0.1}, 0}}),
            prototype(400, cells(120, 8, 16, true), ADDITIVE,
                      {{0, 0.4, green, 0}, {2, 0.85, green, 0.45}, {4, 1, green, 0.65}, {24, 1, BLACK, 0}}),
            prototype(512, cells(34), ADDITIVE,
                      {{0, 0.6, {0.8, 1, 1}, 0.4}, {2, 1, {0.7, 1, 1}, 0.45}, {12, 1, {0.6, 1, 1}, 0}}),
            prototype(768, cells(88, 8, 8), ADDITIVE,
                      {{0, 1, flash, 1}, {2, 1, flash, 1}, {5, 1, flash, 0.75}, {24, 1, flash, 0}})};
}

void ExplosionEffect::burst(const Burst& look, double time, double smokeSpread, double fireSpread) {
    const Vector3 middle{0, 0, zOffset};
    // Three to five pairs, by quality. Scaling by time starts them at the middle: with a spread of
    // 4, a ring point 20 from the centre gives 80 after one second.
    for (int i = 0; i < qualityLevel + 3; ++i) {
        putAnyFrame(look.smoke, time, anyOf(look.radioPosList) * (time * smokeSpread) + middle);
        putAnyFrame(look.fire, time, anyOf(look.radioPosList) * (time * fireSpread) + middle);
    }
    put(look.glow, time, middle, 0.75);
    put(look.explosion, time, middle + Vector3{0, 0, 50});
}

Vector3 ExplosionEffect::flung(Vector3 way, double spread, double lift) {
    // A height of 10 becomes -1 to -2. The second draw happens only in this branch, but a piece
    // takes the same branch in each frame because the first number repeats.
    if (random() < 0.5) way.z *= -(0.1 + random() * 0.1);
    return way * spread + Vector3{0, 0, lift};
}

void ExplosionEffect::fragmentPair(const Ring& ring, const Prototype& kind, double keyTime, double time) {
    // A keyframe at step 2 starts at 60 + 20 = 80; the piece peaks about 3.4 higher after 0.075 s
    // and then falls.
    double lift = 90 * time - 600 * time * time + 300 * keyTime + 60;
    for (double turn : {3.0, -3.0}) {
        Vector3 place = flung(ring, time * 35, lift);
        put(kind, time, place, 0.8 + random() * 0.6, turn * time);
    }
}

void ExplosionEffect::spinning(const Ring& ring, const Prototype& kind, double keyTime, double time, double turn) {
    Vector3 place = flung(ring, time * 50, 60 * time - 600 * time * time + 300 * keyTime + 50);
    put(kind, time, place, 0.6 + random() * 0.6, turn * time);
}

} // namespace qm
