/*
 * An explosion made from looks that artResourceInit() has to store before the first effect plays.
 */
#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The cola grenade.
class ColaExplosionEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit ColaExplosionEffect(const Ref<Node3D>& matchObject3D = {},
                                 const std::optional<Vector3>& attachPosition = {});
};

} // namespace qm
