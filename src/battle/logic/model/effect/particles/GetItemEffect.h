#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// Shown when an infected character reaches a new level.
class GetItemEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit GetItemEffect(double radius = 80, const Ref<Node3D>& matchObject3D = {},
                           const std::optional<Vector3>& attachPosition = {});

private:
    struct Looks;
    void motionKeyFrame(double keyTime, double time);
};

} // namespace qm
