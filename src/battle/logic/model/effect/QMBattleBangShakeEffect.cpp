/*
 * Swings the camera in a shrinking circle after an explosion. `active` sets the strength and
 * restarts the time; `update` derives a displacement from both and hands it to the first-person or
 * hover camera. With no shake running it passes zeros, so no displacement is left behind.
 */
#include "battle/logic/model/effect/QMBattleBangShakeEffect.h"

#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/model/camera/QMBattleFirstPersonCamera.h"
#include "battle/logic/model/camera/QMBattleHoverCamera.h"
#include "battle/logic/QMBattle.h"

#include <numbers>

namespace qm {

void QMBattleBangShakeEffect::active(double distance) {
    if (distance > 2500) return;
    // 0.15 at no distance, 0.055 at 2000. An explosion out of range leaves a running shake as it
    // is; one in range replaces it.
    power_ = std::exp(-distance / 2000) * 0.15;
    time_ = 0;
}

void QMBattleBangShakeEffect::update(double deltaTime) {
    side_ = height_ = 0;
    if (power_ > 0) {
        time_ += deltaTime;
        double strength = power_ * std::exp(-time_ * bangShakeDamp);
        // Ends the shake once the strength is below 0.025: from 0.15 that takes ln(6) / 0.2, about
        // 9 units of time.
        if (strength * 2 < bangShakeVanishThreshold) {
            power_ = time_ = 0;
        } else {
            double turn = time_ * 2 * std::numbers::pi / bangShakePeriod;
            side_ = strength * std::sin(turn) * bangShakePowerScale;
            height_ = strength * std::cos(turn) * bangShakePowerScale;
        }
    }
    Ref<QMBattleCamera> camera = QMBattle::getInstance()->cameraController->currentCamera;
    if (auto eyes = camera.as<QMBattleFirstPersonCamera>()) eyes->showBangShake(side_, height_);
    else if (auto hover = camera.as<QMBattleHoverCamera>()) hover->showBangShake(side_, height_);
}

} // namespace qm
