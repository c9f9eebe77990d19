#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The silver snake.
class SilverSnakeExplosionEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit SilverSnakeExplosionEffect(const Ref<Node3D>& matchObject3D = {},
                                        const std::optional<Vector3>& attachPosition = {});
};

} // namespace qm
