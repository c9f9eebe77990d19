#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The black hole that an electric grenade opens. It grows for some seconds, then collapses.
class ElectricBlackHoleEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit ElectricBlackHoleEffect(int32_t maxTime, const Ref<Node3D>& matchObject3D = {},
                                     const std::optional<Vector3>& attachPosition = {});

private:
    struct Looks;
    void onRemove() override;
    void explosionAndSmokeKeyFrame(double keyTime, double time);
    void electricKeyFrame(double keyTime, double time);
    void blackHoleAndLightKeyFrame(double keyTime, double time);

    double currentHoleTime = 0; // how long it has been open, in seconds
};

} // namespace qm
