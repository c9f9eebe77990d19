#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The trail of the projectile that infected characters spit.
class BioGrenadeTraceEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit BioGrenadeTraceEffect(double lifeTime = 5, const Ref<Node3D>& matchObject3D = {},
                                   const std::optional<Vector3>& attachPosition = {});

private:
    struct Looks;
    void motionKeyFrame(double keyTime, double time);
};

} // namespace qm
