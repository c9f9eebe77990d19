/*
 * Lets a grenade explosion be created at a node or position, once artResourceInit has prepared its
 * pictures on that worker.
 */
#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The moon grenade.
class MoonExplosionEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit MoonExplosionEffect(const Ref<Node3D>& matchObject3D = {},
                                 const std::optional<Vector3>& attachPosition = {});
};

} // namespace qm
