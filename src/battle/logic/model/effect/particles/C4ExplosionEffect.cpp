/*
 * Builds an explosion from fire and smoke at the start and four later showers of fragments and
 * sparks. artResourceInit() stores the looks and the ring of positions from which the key frames
 * pick directions. Places are computed anew from `time` and not stored, so a particle keeps its
 * path only while the random draws repeat in the same order.
 */
#include "battle/logic/model/effect/particles/C4ExplosionEffect.h"

#include "platform/core/PerWorker.h"

namespace qm {

struct C4ExplosionEffect::Looks {
    Ring radioPosList;
    Prototype smoke, fire, glow, spark, fragment, explosion;
};

void C4ExplosionEffect::artResourceInit() {
    perWorker<Looks>() = {
        ring(50, 25, 15, 0, 1),
        prototype(
            768, cells(0, 8, 10, true), BLENDED,
            {{0, 0.4, WHITE, 0}, {2, 0.7, WHITE, 0.1}, {4, 0.9, WHITE, 0.2}, {6, 1, WHITE, 0.3}, {64, 1.8, WHITE, 0}}),
        prototype(1024, cells(56, 8, 12, true), ADDITIVE,
                  {{0, 0.4, WHITE, 0}, {3, 0.85, WHITE, 0.85}, {12, 1, WHITE, 0.6}, {48, 1.5, BLACK, 0}}),
        prototype(1024, cells(34), ADDITIVE, {{0, 0.6, WHITE, 0.4}, {4, 1, WHITE, 0.45}, {24, 1, WHITE, 0}}),
        prototype(24, cells(35), ADDITIVE, {{0, 1, WHITE, 1}, {18, 0.4, {1, 1, 0.5}, 0.5}}),
        prototype(32, cells(41), BLENDED, {{0, 0.6, {0.5, 0.35, 0.15}, 1}, {15, 0.2, {0.15, 0.15, 0.15}, 0.8}}),
        prototype(1536, cells(80, 8, 18), ADDITIVE,
                  {{0, 1, WHITE, 1}, {4, 1, WHITE, 1}, {8, 1, WHITE, 0.75}, {24, 1, WHITE, 0}}),
    };
}

C4ExplosionEffect::C4ExplosionEffect(const Ref<Node3D>& matchObject3D, const std::optional<Vector3>& attachPosition)
    : KeyframedEffect(matchObject3D, attachPosition) {
    keyAt(0, &C4ExplosionEffect::fireAndSmokeDiffusionKeyFrame);
    for (int step : {5, 8, 13, 20}) keyAt(step, &C4ExplosionEffect::fragmentAndSparkKeyFrame);
    setLife(20 + 64);
}

void C4ExplosionEffect::fireAndSmokeDiffusionKeyFrame(double, double time) {
    const Looks& looks = perWorker<Looks>();
    constexpr double zOffset = 256;
    // Rises ever more slowly: 256 at the start, 906 after 1 s, with the top after 1000 / 700 =
    // 1.43 s.
    const Vector3 column{0, 0, zOffset + 1000 * time - 350 * time * time};
    for (int i = 0; i < qualityLevel + 3; ++i) {
        putAnyFrame(looks.smoke, time, anyOf(looks.radioPosList) * (time * 3) + column);
        putAnyFrame(looks.fire, time, anyOf(looks.radioPosList) * (time * 5) + column);
        // Only x and y of the direction count, so this smoke spreads flat while the column rises.
        Vector3 low = anyOf(looks.radioPosList) * (time * 4);
        put(looks.smoke, time, {low.x, low.y, zOffset}, 0.8);
    }
    put(looks.glow, time, {0, 0, zOffset}, 0.75);
    put(looks.explosion, time, {0, 0, zOffset * 1.5});
}

void C4ExplosionEffect::fragmentAndSparkKeyFrame(double keyTime, double time) {
    const Looks& looks = perWorker<Looks>();
    // Later showers start higher: the key at step 5, 0.167 s, adds 5 units, the one at step 20
    // adds 20.
    double start = time + 30 * keyTime;
    for (int i = 0; i < 8 + 3 * qualityLevel; ++i) {
        Vector3 place = anyOf(looks.radioPosList) * (time * 120) + Vector3{0, 0, start - 600 * time * time + 30};
        put(looks.fragment, time, place, 0.6 + random() * 0.8);
    }
    for (int i = 0; i < 4 + 2 * qualityLevel; ++i) {
        // The fall is a third of the fragments', 200 against 600, so the sparks stay in the air
        // above them.
        Vector3 place = anyOf(looks.radioPosList) * (time * 140) + Vector3{0, 0, start - 200 * time * time + 50};
        put(looks.spark, time, place, 0.4 + random() * 0.5);
    }
}

} // namespace qm
