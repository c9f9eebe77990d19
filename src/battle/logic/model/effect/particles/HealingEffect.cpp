/*
 * Emits red crosses one by one from random ring points and lets them rise with growing speed while
 * they pulse and fade. The constructor spaces the keyframes evenly over lifeTime, and
 * artResourceInit must have made the ring and the prototype before motionKeyFrame uses them.
 */
#include "battle/logic/model/effect/particles/HealingEffect.h"

#include "platform/core/PerWorker.h"

namespace qm {

struct HealingEffect::Looks {
    Ring sPosList;
    Prototype redCross;
};

void HealingEffect::artResourceInit() {
    constexpr Colour red{1, 0, 0};
    perWorker<Looks>() = {
        ring(30, 30, 25),
        prototype(18, cells(33), ADDITIVE,
                  {{1, 1, red, 1},
                   {3, 1.1, red, 1},
                   {5, 1.2, red, 1},
                   {7, 1.1, red, 1},
                   {9, 1, red, 1},
                   {11, 0.9, red, 1},
                   {13, 1, red, 0.85},
                   {15, 0.9, red, 0.66},
                   {17, 1, red, 0.44},
                   {19, 1.1, red, 0.2},
                   {21, 1.2, red, -0.05}}),
    };
}

HealingEffect::HealingEffect(double lifeTime, const Ref<Node3D>& matchObject3D,
                             const std::optional<Vector3>& attachPosition)
    : KeyframedEffect(matchObject3D, attachPosition) {
    int last = 0;
    // lifeTime is in seconds. Crosses come every 6, 4 or 2 steps at quality 0, 1 or 2; one second
    // at quality 1 gives steps 0 to 28 and a life of 49 steps.
    for (int step = 0; step < lifeTime * 30; step += (3 - qualityLevel) * 2)
        keyAt(last = step, &HealingEffect::motionKeyFrame);
    setLife(last + 21);
}

void HealingEffect::motionKeyFrame(double, double time) {
    const Looks& looks = perWorker<Looks>();
    put(looks.redCross, time, anyOf(looks.sPosList) + Vector3{0, 0, 80 * time * time});
}

} // namespace qm
