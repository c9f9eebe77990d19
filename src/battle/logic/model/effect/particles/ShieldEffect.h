#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// A shield around a character, until it is stopped.
class ShieldEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit ShieldEffect(const Ref<Node3D>& matchObject3D = {}, const std::optional<Vector3>& attachPosition = {});

private:
    struct Looks;
    void shieldKeyFrame(double keyTime, double time);
};

} // namespace qm
