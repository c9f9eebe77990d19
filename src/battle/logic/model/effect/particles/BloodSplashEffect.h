#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

#include <array>

namespace qm {

/// The blood of a head shot.
class BloodSplashEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit BloodSplashEffect(const Ref<Node3D>& matchObject3D = {},
                               const std::optional<Vector3>& attachPosition = {});
    void blood2Ground();  // leaves stains below the jets of blood
    static bool isOpen(); // whether the player's settings allow blood

private:
    struct Looks;
    void blood1KeyFrame(double keyTime, double time);
    void drops(int jet, const Vector3& way, double reach, double time, int count, double size, double more);

    std::array<Vector3, 3> testPos; // the last positions of the jets of blood
    bool stained_ = false;
};

} // namespace qm
