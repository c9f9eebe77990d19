/*
 * Shows a green burst at step 0 and, at steps 3, 6 and 9, throws spinning pieces from the burst's
 * ring; both draw on the looks that artResourceInit() has stored.
 */
#include "battle/logic/model/effect/particles/DumplingsExplosionEffect.h"

#include "platform/core/PerWorker.h"

namespace qm {

struct DumplingsExplosionEffect::Looks {
    Burst burst;
    Prototype piece;
};

void DumplingsExplosionEffect::artResourceInit() {
    perWorker<Looks>() = {
        greenBurst(),
        prototype(48, cells(46), BLENDED, {{0, 1, WHITE, 0.8}, {14, 1, WHITE, 1}, {16, 0.8, WHITE, 0.5}}),
    };
}

DumplingsExplosionEffect::DumplingsExplosionEffect(const Ref<Node3D>& matchObject3D,
                                                   const std::optional<Vector3>& attachPosition)
    : ExplosionEffect(matchObject3D, attachPosition) {
    keyAt(0, &DumplingsExplosionEffect::fireAndSmokeDiffusionKeyFrame);
    for (int step : {3, 6, 9}) keyAt(step, &DumplingsExplosionEffect::fragmentKeyFrame);
    setLife(9 + 48);
}

void DumplingsExplosionEffect::fireAndSmokeDiffusionKeyFrame(double, double time) {
    burst(perWorker<Looks>().burst, time, 5, 5);
}

void DumplingsExplosionEffect::fragmentKeyFrame(double keyTime, double time) {
    const Looks& looks = perWorker<Looks>();
    // Each round throws a pair that turns in opposite directions, so a quality level of 1 gives 8
    // rounds and 16 pieces per key.
    for (int i = 0; i < 6 + 2 * qualityLevel; ++i)
        for (double turn : {6.0, -6.0}) spinning(looks.burst.radioPosList, looks.piece, keyTime, time, turn);
}

} // namespace qm
