/*
 * Runs by itself once created, with motionKeyFrame serving all its keyframes; artResourceInit has
 * to run before an effect is shown.
 */
#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// Shown when a human regains health.
class HumanHealingEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit HumanHealingEffect(double radius = 80, const Ref<Node3D>& matchObject3D = {},
                                const std::optional<Vector3>& attachPosition = {});

private:
    struct Looks;
    void motionKeyFrame(double keyTime, double time);
};

} // namespace qm
