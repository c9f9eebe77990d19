#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// Fireworks.
class FireworksEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit FireworksEffect(const Ref<Node3D>& matchObject3D = {}, const std::optional<Vector3>& attachPosition = {});
};

} // namespace qm
