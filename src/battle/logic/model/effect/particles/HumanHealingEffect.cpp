/*
 * Releases one particle at each of 20 successive steps and moves it up and around the character,
 * using `rising` for the motion and a look that artResourceInit must have made.
 */
#include "battle/logic/model/effect/particles/HumanHealingEffect.h"

#include "platform/core/PerWorker.h"

namespace qm {

struct HumanHealingEffect::Looks {
    Prototype redCross;
};

void HumanHealingEffect::artResourceInit() { perWorker<Looks>() = {twinkling(33, {1, 0, 0})}; }

HumanHealingEffect::HumanHealingEffect(double /*radius*/, const Ref<Node3D>& matchObject3D,
                                       const std::optional<Vector3>& attachPosition)
    : KeyframedEffect(matchObject3D, attachPosition) {
    local = true; // so that the rising particles follow the character
    for (int step = 0; step < 20; ++step) keyAt(step, &HumanHealingEffect::motionKeyFrame);
    setLife(19 + 19);
}

void HumanHealingEffect::motionKeyFrame(double, double time) {
    // At 5 radians per second, a particle turns about 3.2 radians, half a circle, in its 19 steps.
    Vector3 place = rising(time, 5 * time); // circles the character
    put(perWorker<Looks>().redCross, time, place, 0.6 + 0.4 * random());
}

} // namespace qm
