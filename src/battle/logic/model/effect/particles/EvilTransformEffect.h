#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// A human turns into an evil.
class EvilTransformEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit EvilTransformEffect(const Ref<Node3D>& matchObject3D = {},
                                 const std::optional<Vector3>& attachPosition = {});
};

} // namespace qm
