#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The burst of a jet projectile, which leaves a poison marsh below.
class SplashExplosionEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit SplashExplosionEffect(const Ref<Node3D>& matchObject3D = {},
                                   const std::optional<Vector3>& attachPosition = {});

private:
    struct Looks;
    void onAdded() override;
    void splashKeyFrame(double keyTime, double time);
    void dropsKeyFrame(double keyTime, double time);
    void smokeKeyFrame(double keyTime, double time);
};

} // namespace qm
