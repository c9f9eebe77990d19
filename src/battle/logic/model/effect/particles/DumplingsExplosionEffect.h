#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The dumpling grenade.
class DumplingsExplosionEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit DumplingsExplosionEffect(const Ref<Node3D>& matchObject3D = {},
                                      const std::optional<Vector3>& attachPosition = {});
};

} // namespace qm
