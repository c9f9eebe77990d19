#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// A head shot.
class BloodSplashEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit BloodSplashEffect(const Ref<Node3D>& matchObject3D = {},
                               const std::optional<Vector3>& attachPosition = {});
    static bool isOpen(); // whether blood is wished for
};

} // namespace qm
