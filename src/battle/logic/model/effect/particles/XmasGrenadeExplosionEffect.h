/*
 * Can be created with or without a node or position to attach to, after artResourceInit has run on
 * the worker.
 */
#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The festive grenade.
class XmasGrenadeExplosionEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit XmasGrenadeExplosionEffect(const Ref<Node3D>& matchObject3D = {},
                                        const std::optional<Vector3>& attachPosition = {});
};

} // namespace qm
