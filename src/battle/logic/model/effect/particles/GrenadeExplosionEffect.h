#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// An ordinary grenade.
class GrenadeExplosionEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit GrenadeExplosionEffect(const Ref<Node3D>& matchObject3D = {},
                                    const std::optional<Vector3>& attachPosition = {});
};

} // namespace qm
