/*
 * Sends up a larger and a smaller particle at each of 20 successive steps, placed by `rising` and
 * drawn with a look that artResourceInit must have made.
 */
#include "battle/logic/model/effect/particles/GetItemEffect.h"

#include "platform/core/PerWorker.h"

namespace qm {

struct GetItemEffect::Looks {
    Prototype energyBall;
};

void GetItemEffect::artResourceInit() { perWorker<Looks>() = {twinkling(32, {1, 1, 0.5})}; }

GetItemEffect::GetItemEffect(double /*radius*/, const Ref<Node3D>& matchObject3D,
                             const std::optional<Vector3>& attachPosition)
    : KeyframedEffect(matchObject3D, attachPosition) {
    local = true; // so that the rising particles follow the character
    for (int step = 0; step < 20; ++step) keyAt(step, &GetItemEffect::motionKeyFrame);
    // The last keyframe is step 19, and `twinkling` animates for 19 steps.
    setLife(19 + 19);
}

void GetItemEffect::motionKeyFrame(double, double time) {
    for (double size : {0.5, 0.15}) {
        // Drawn before the size to fix the order of the random numbers, as C++ leaves the
        // evaluation order of arguments open.
        Vector3 place = rising(time);
        put(perWorker<Looks>().energyBall, time, place, size + 0.3 * random());
    }
}

} // namespace qm
