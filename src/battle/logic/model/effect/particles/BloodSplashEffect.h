#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

#include <array>

namespace qm {

/// A head shot.
class BloodSplashEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit BloodSplashEffect(const Ref<Node3D>& matchObject3D = {},
                               const std::optional<Vector3>& attachPosition = {});
    void blood2Ground();  // leaves stains below the jets
    static bool isOpen(); // whether blood is wished for

private:
    struct Looks;
    void blood1KeyFrame(double keyTime, double time);
    void drops(int jet, const Vector3& way, double reach, double time, int count, double size, double more);

    std::array<Vector3, 3> testPos; // where the jets were last
    bool stained_ = false;
};

} // namespace qm
