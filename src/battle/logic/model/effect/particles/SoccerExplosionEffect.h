/*
 * Needs only its static art setup before use, as both constructor arguments may be left out.
 */
#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The soccer ball.
class SoccerExplosionEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit SoccerExplosionEffect(const Ref<Node3D>& matchObject3D = {},
                                   const std::optional<Vector3>& attachPosition = {});
};

} // namespace qm
