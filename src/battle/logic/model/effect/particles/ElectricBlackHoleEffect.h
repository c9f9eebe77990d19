#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The electric grenade pulls for some seconds, then collapses.
class ElectricBlackHoleEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit ElectricBlackHoleEffect(int32_t maxTime, const Ref<Node3D>& matchObject3D = {},
                                     const std::optional<Vector3>& attachPosition = {});
};

} // namespace qm
