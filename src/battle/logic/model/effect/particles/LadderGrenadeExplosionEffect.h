#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The grenade of a tier of the ladder, 0 to 5.
class LadderGrenadeExplosionEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit LadderGrenadeExplosionEffect(int32_t tier, const Ref<Node3D>& matchObject3D = {},
                                          const std::optional<Vector3>& attachPosition = {});
};

} // namespace qm
