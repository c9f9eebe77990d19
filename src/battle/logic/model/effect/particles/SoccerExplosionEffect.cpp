/*
 * Shows a burst with a ball above it and throws four kinds of ball pieces in three waves. The
 * prototypes are built once per worker by artResourceInit, and the key frame methods look them up
 * when they run.
 */
#include "battle/logic/model/effect/particles/SoccerExplosionEffect.h"

#include "platform/core/PerWorker.h"

#include <array>

namespace qm {

struct SoccerExplosionEffect::Looks {
    Burst burst;
    // The order matters, because fragmentKeyFrame turns the first piece the other way from the
    // remaining three.
    std::array<Prototype, 4> pieces;
    Prototype ball;
};

void SoccerExplosionEffect::artResourceInit() {
    // The four pieces differ only in their texture cell and share the same fading keys.
    auto piece = [](int cell) {
        return prototype(48, cells(cell), BLENDED, {{0, 1, WHITE, 0.8}, {14, 1, WHITE, 1}, {16, 0.8, WHITE, 0.5}});
    };
    perWorker<Looks>() = {
        greenBurst(),
        {piece(68), piece(71), piece(72), piece(73)},
        prototype(128, cells(69), BLENDED,
                  {{0, 0, WHITE, 0.6},
                   {3, 1.5, WHITE, 0.6},
                   {4, 1, WHITE, 0.6},
                   {15, 1, WHITE, 0.9},
                   {40, 1, WHITE, 0.95},
                   {48, 1, WHITE, 0}}),
    };
}

SoccerExplosionEffect::SoccerExplosionEffect(const Ref<Node3D>& matchObject3D,
                                             const std::optional<Vector3>& attachPosition)
    : ExplosionEffect(matchObject3D, attachPosition) {
    keyAt(0, &SoccerExplosionEffect::fireAndSmokeDiffusionKeyFrame);
    // The last wave starts at step 9 and its keys end 16 steps later, at 25, well within the life
    // of 48.
    for (int step : {3, 6, 9}) keyAt(step, &SoccerExplosionEffect::fragmentKeyFrame);
    setLife(48); // steps of 1/30 second, until the ball has faded
}

void SoccerExplosionEffect::fireAndSmokeDiffusionKeyFrame(double, double time) {
    burst(perWorker<Looks>().burst, time, 5, 5);
    put(perWorker<Looks>().ball, time, {0, 0, badgeHeight(time)});
}

void SoccerExplosionEffect::fragmentKeyFrame(double keyTime, double time) {
    const Looks& looks = perWorker<Looks>();
    // Each round throws one of every piece, so a qualityLevel of 1 gives 8 * 4 = 32 pieces per
    // wave.
    for (int i = 0; i < 6 + 2 * qualityLevel; ++i)
        for (const Prototype& piece : looks.pieces)
            spinning(looks.burst.radioPosList, piece, keyTime, time, piece == looks.pieces[0] ? 6 : -6);
}

} // namespace qm
