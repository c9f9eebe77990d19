#pragma once
#include "battle/logic/model/camera/QMBattleCamera.h"

namespace qm {

class QMBattleCharacter;

/// Shows a character's view, with its arms in place of its body. The view bobs while the character moves, and shakes
/// from recoil, hits, explosions and landings. Angles in radians.
class QMBattleFirstPersonCamera : public QMBattleCamera {
public:
    // --- Target: the character whose view is shown ---------------------------------------------------------------
    void setTarget(const Ref<QMBattleCharacter>& player);
    /// `visible`: true shows only the target's arms; false shows its whole body again and clears the target.
    void setFPVisible(bool visible);
    Ref<QMBattleCharacter> player() const { return _player.lock(); }

    // --- Shakes of the view --------------------------------------------------------------------------------------
    void showRunningFireShake(double deltaRotateX, double deltaRotateZ, bool reachMaxRotX);
    void stopRunningFireShake();
    void showHitShake(double deltaRotateX, double deltaRotateZ);
    void showBangShake(double deltaX, double deltaZ); // the offset stays until the next call
    void showFallShake(double power);

    void update(double deltaTime) override;
    void updateFPShake(double deltaTime);

    void setUpsideDown(bool value) { _upsideDown = value; }
    bool getUpsideDown() const { return _upsideDown; }

    // --- Current state of the shakes -----------------------------------------------------------------------------
    static constexpr double moveShakeLimit = 3, moveShakeSpeed = 1, fallShakeDeltaScale = 0.995;
    double moveShakeDeltaZ() const { return _moveShakeDeltaZ; }
    bool moveShakeUpside() const { return _moveShakeUpside; }
    bool fallShaking() const { return _fallShaking; }
    double fallShakeSpeed() const { return _fallShakeSpeed; }
    double fallShakeDeltaZ() const { return _fallShakeDeltaZ; }

private:
    void showShake();
    void updateMoveShake(const QMBattleCharacter& player, double deltaTime);
    void updateFallShake(double deltaTime);
    void updatePosition(const QMBattleCharacter& player);
    void updateRotation(const QMBattleCharacter& player, double deltaTime);
    void recover(const QMBattleCharacter& player, double deltaTime);
    void updateRoll();
    static double recoverSpeed();

    WeakRef<QMBattleCharacter> _player;

    // --- Offsets that recoil and hits add to the target's view; they shrink back to 0 ----------------------------
    bool _isShaking = false;
    double _baseRotationX = 0, _baseRotationZ = 0; // the target's pitch (X) and yaw (Z) without shakes
    double _runningFireShakeDeltaX = 0, _runningFireShakeDeltaZ = 0;
    bool _reachMaxFireShakeDeltaX = false; // whether recoil is at its limit; the view then stays up while firing
    double _hitShakeDeltaX = 0, _hitShakeDeltaZ = 0;
    double _shakeBackSpeed = 0.00013962634015954637; // radians per millisecond

    bool _upsideDown = false;
    double _lastRotationY = 0;

    bool _fallShaking = false;
    double _fallShakeDeltaZ = 0, _fallShakeSpeed = 0;
    double _moveShakeDeltaZ = 0;
    bool _moveShakeUpside = true;
    double _bangShakeDeltaX = 0, _bangShakeDeltaZ = 0;
};

} // namespace qm
