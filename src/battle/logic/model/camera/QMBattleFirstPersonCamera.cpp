/*
 * Drives the camera from the eyes of the followed character and places the first-person arms and
 * weapon to match. The show methods store offsets or speeds; update first advances the bobbing and
 * the dip after a landing, then applies them to the models and the camera position. Recoil and
 * hits act on the camera's rotation instead: showShake adds their offset and recover takes it away
 * step by step. The target is held weakly, so update does nothing once it is gone.
 */
#include "battle/logic/model/camera/QMBattleFirstPersonCamera.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/GeometryUtil.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Camera.h"

namespace qm {

namespace {

constexpr double PI = std::numbers::pi;
// Used when there is no weapon or the weapon has no rate of its own; 0.006 gives 0.3 degrees in a
// step of 50 ms.
constexpr double BARE_HANDS_RECOVER_RATE = 0.006; // degrees per millisecond

// A character's pitch and yaw, converted from degrees to the radians of the engine's camera.
double pitchOf(const QMBattleCharacter& player) { return GeometryUtil::toRad(player.rotateX); }
// The camera's yaw is half a turn away from the character's: a character yaw of 180 degrees gives
// 0 here.
double yawOf(const QMBattleCharacter& player) { return GeometryUtil::toRad(player.rotateZ) - PI; }

void setVisible(const Ref<Node3D>& model, bool visible) {
    if (model) model->visible = visible;
}

} // namespace

// --- Target ------------------------------------------------------------------------------------------------------

void QMBattleFirstPersonCamera::setTarget(const Ref<QMBattleCharacter>& player) {
    if (const Ref<QMBattleCharacter> before = this->player())
        debugLine("set camera target: before: " + before->belongTo()->name());
    // Must come before the new target is stored, because it gives the old one its body back and
    // clears `_player`. A null `player` therefore leaves the camera without a target, and update
    // then does nothing.
    setFPVisible(false);
    _player = player;
    setFPVisible(true);
    if (player) debugLine("set camera target: after: " + player->belongTo()->name());
}

// Swaps the third-person and first-person models of the target and of the weapon it holds at this
// moment. The parent models are switched on when showing but not switched off when hiding, since
// the whole body must then remain visible.
void QMBattleFirstPersonCamera::setFPVisible(bool visible) {
    const Ref<QMBattleCharacter> player = this->player();
    if (!player) return;
    const Ref<QMBattleWeapon>& weapon = player->currentWeapon;
    const bool hasModel = weapon && weapon->model();
    if (visible) {
        setVisible(player->model, true);
        if (hasModel) weapon->model()->visible = true;
    }
    setVisible(player->tpModel, !visible);
    setVisible(player->fpModel, visible);
    if (hasModel) {
        setVisible(weapon->tpModel, !visible);
        setVisible(weapon->fpModel, visible);
    }
    if (!visible) _player = {};
}

// --- Starting a shake of the view --------------------------------------------------------------------------------

void QMBattleFirstPersonCamera::showRunningFireShake(double deltaRotateX, double deltaRotateZ, bool reachMaxRotX) {
    // The offsets replace the earlier ones instead of adding to them, so the caller passes the
    // whole recoil so far.
    _runningFireShakeDeltaX = deltaRotateX;
    _runningFireShakeDeltaZ = deltaRotateZ;
    _reachMaxFireShakeDeltaX = reachMaxRotX;
    showShake();
}

// Leaves `_isShaking` and the camera as they are, so recover still brings the pitch down and ends
// the shake.
void QMBattleFirstPersonCamera::stopRunningFireShake() {
    _runningFireShakeDeltaX = _runningFireShakeDeltaZ = 0;
    _reachMaxFireShakeDeltaX = false;
}

void QMBattleFirstPersonCamera::showHitShake(double deltaRotateX, double deltaRotateZ) {
    _hitShakeDeltaX = deltaRotateX;
    _hitShakeDeltaZ = deltaRotateZ;
    showShake();
}

void QMBattleFirstPersonCamera::showShake() {
    const Ref<QMBattleCharacter> player = this->player();
    if (!player) return;
    // The base is taken when a shake begins; from then on recover moves it along with the target's
    // view.
    if (!_isShaking) {
        _baseRotationX = pitchOf(*player);
        _baseRotationZ = yawOf(*player);
    }
    _isShaking = true;
    _camera->rotationX = pitchOf(*player) + _runningFireShakeDeltaX + _hitShakeDeltaX;
    _camera->rotationZ = yawOf(*player) + _runningFireShakeDeltaZ + _hitShakeDeltaZ;
}

void QMBattleFirstPersonCamera::showBangShake(double deltaX, double deltaZ) {
    _bangShakeDeltaX = deltaX;
    _bangShakeDeltaZ = deltaZ;
}

// Ignores a power of 0, below 0 or NaN, and a landing during a running dip. The start speed is
// downwards and capped: a power of 50 gives -40, and 100 or more gives -80.
void QMBattleFirstPersonCamera::showFallShake(double power) {
    if (!(power > 0) || _fallShaking) return;
    _fallShaking = true;
    _fallShakeDeltaZ = 0;
    _fallShakeSpeed = -0.8 * std::min(power, 100.0);
}

// --- Update, called in each logic step ---------------------------------------------------------------------------

void QMBattleFirstPersonCamera::update(double deltaTime) {
    const Ref<QMBattleCharacter> player = this->player();
    if (!player || !player->model) return;
    // The offsets must advance before updateFPShake and updatePosition, which both read them;
    // otherwise the picture would lag a step behind.
    updateMoveShake(*player, deltaTime);
    updateFallShake(deltaTime);
    updateFPShake(deltaTime);
    updatePosition(*player);
    updateRotation(*player, deltaTime);
    updateRoll();
}

void QMBattleFirstPersonCamera::updateMoveShake(const QMBattleCharacter& player, double deltaTime) {
    const double way = moveShakeSpeed * deltaTime;
    if (player.isMoving()) {
        // The direction turns one step after the limit is reached, so the offset can overshoot by
        // up to one `way`. With a `deltaTime` of 1 it runs 0, 1, 2, 3, 2 and so on to -3, a cycle
        // of 12 steps.
        if (_moveShakeDeltaZ >= moveShakeLimit) _moveShakeUpside = false;
        if (_moveShakeDeltaZ <= -moveShakeLimit) _moveShakeUpside = true;
        _moveShakeDeltaZ += _moveShakeUpside ? way : -way;
    } else {
        // Returns to 0 without crossing it: 0.4 with a `way` of 1 becomes 0, not -0.6.
        _moveShakeDeltaZ = std::copysign(std::max(0.0, std::abs(_moveShakeDeltaZ) - way), _moveShakeDeltaZ);
    }
}

/// Lets the view dip and spring back after a landing.
void QMBattleFirstPersonCamera::updateFallShake(double deltaTime) {
    if (!_fallShaking) return;
    const double damped = _fallShakeSpeed * fallShakeDeltaScale;
    // The pull is upwards and at least 2, so that a dip whose speed has nearly died still turns
    // round. From a speed of -40 and a `deltaTime` of 1, the pull is 39.8, the offset becomes
    // -20.1 and the speed -0.2; the next pull is 2 and the view starts to rise.
    const double pull = std::max(2.0, damped > 0 ? damped * 0.8 : -damped);
    _fallShakeDeltaZ += deltaTime * (2 * _fallShakeSpeed + deltaTime * pull) / 2;
    _fallShakeSpeed += deltaTime * pull;
    if (_fallShakeDeltaZ < 0) return;
    _fallShaking = false;
    _fallShakeDeltaZ = 0;
}

void QMBattleFirstPersonCamera::updateFPShake(double /*deltaTime*/) {
    const Ref<QMBattleCharacter> player = this->player();
    if (!player || !player->fpModel) return;
    const double eye = player->getEyeHeight(), pitch = GeometryUtil::toRad(-90 - player->rotateX);
    // For a standing target the first two terms cancel out, which leaves -0.95 * `eye` plus the
    // shakes.
    const double up =
        eye - 0.95 * player->getCurrentHeight() - 0.95 * eye + _moveShakeDeltaZ + _fallShakeDeltaZ + _bangShakeDeltaZ;
    // Read from left to right: go to the eye and pitch there, turn by `turnAngle`, then shift
    // within that turned frame. The arms thus swing around the eye and not around their own
    // origin.
    const Transform place = Pose{.x = -1, .y = -1, .z = eye, .rotationX = pitch}.toTransform() *
                            Pose{.rotationY = GeometryUtil::toRad(player->turnAngle)}.toTransform() *
                            Pose{.x = player->turnDiff - _bangShakeDeltaX + 1, .y = 1, .z = up}.toTransform();
    Pose pose = Pose::of(place);
    pose.rotationX = pitch;
    const auto put = [&](const Ref<Node3D>& model) {
        if (model) static_cast<Pose&>(*model) = pose;
    };
    put(player->fpModel);
    const Ref<QMBattleWeapon>& weapon = player->currentWeapon;
    if (!weapon || !weapon->updatePosition) return;
    put(weapon->fpModel);
    if (!weapon->bulletModel()) return;
    // The shells are separate nodes and need the same pose, or they would come apart from the
    // weapon.
    for (const Ref<Node3D>& shell : weapon->bulletModel()->children()) put(shell);
}

void QMBattleFirstPersonCamera::updatePosition(const QMBattleCharacter& player) {
    const Vector3& view = player.direction;
    const Vector3 eye = player.model->position() + Vector3{view.x, view.y, player.getEyeHeight()};
    // (view.y, -view.x) points to the target's right, so a positive `_bangShakeDeltaX` moves the
    // camera to the right.
    _camera->setPosition(eye + Vector3{view.y * _bangShakeDeltaX, -view.x * _bangShakeDeltaX,
                                       _moveShakeDeltaZ + _fallShakeDeltaZ + _bangShakeDeltaZ});
}

void QMBattleFirstPersonCamera::updateRotation(const QMBattleCharacter& player, double deltaTime) {
    if (_isShaking) recover(player, deltaTime);
    // Tested again because recover may just have ended the shake; the camera then takes the
    // target's exact view in the same step.
    if (_isShaking) return;
    _camera->rotationX = pitchOf(player);
    _camera->rotationZ = yawOf(player);
}

/// Follows the target's view, while the offset from recoil and hits shrinks to 0.
void QMBattleFirstPersonCamera::recover(const QMBattleCharacter& player, double deltaTime) {
    // Adds just the target's own turning since the last step, so that the player can aim while the
    // offset remains.
    _camera->rotationZ += yawOf(player) - _baseRotationZ;
    _camera->rotationX += pitchOf(player) - _baseRotationX;
    _baseRotationZ = yawOf(player);
    _baseRotationX = pitchOf(player);

    _shakeBackSpeed = recoverSpeed();
    const double back = _shakeBackSpeed * QMBattle::deltaMilisecond(deltaTime);
    const double up = std::abs(_hitShakeDeltaX + _runningFireShakeDeltaX);
    // The horizontal offset shrinks in proportion to the vertical one, so that both reach 0 together.
    if (up != 0) _camera->rotationZ -= back * (_hitShakeDeltaZ + _runningFireShakeDeltaZ) / up;
    // While the target fires at the recoil limit the pitch is held up; the first step without
    // firing lets it sink.
    if (!player.isFiring) _reachMaxFireShakeDeltaX = false;
    if (!_reachMaxFireShakeDeltaX) _camera->rotationX -= back;

    // Reaching or passing the base ends the shake, so a hit that pushes the view down ends in the
    // next step.
    if (_camera->rotationX > _baseRotationX) return;
    _isShaking = false;
    _hitShakeDeltaX = _hitShakeDeltaZ = _runningFireShakeDeltaX = _runningFireShakeDeltaZ = 0;
}

/// How fast shakes end, in radians per millisecond. Depends on the local player's weapon, whichever player the camera
/// follows.
double QMBattleFirstPersonCamera::recoverSpeed() {
    const Ref<QMBattleLocalPlayer>& local = QMBattle::getInstance()->playerController->localPlayer;
    const Ref<QMBattleCharacter> character = local ? local->character() : Ref<QMBattleCharacter>();
    const Ref<QMBattleWeapon> weapon = character ? character->currentWeapon : Ref<QMBattleWeapon>();
    const double rate = weapon && weapon->vo() ? weapon->vo()->frontSightRecoverRate : NAN;
    // NaN stands for a missing rate; a rate of 0 counts as a real value.
    return GeometryUtil::toRad(std::isnan(rate) ? BARE_HANDS_RECOVER_RATE : rate);
}

void QMBattleFirstPersonCamera::updateRoll() {
    constexpr double smooth = 0.05; // how much the view rolls in each step, as a share of 180 degrees
    // Rolls by 9 degrees in each step whatever its duration, so about 20 steps make the half turn.
    // Going back upright happens at once.
    _lastRotationY = !_upsideDown ? 0 : _lastRotationY < PI ? _lastRotationY + smooth * PI : PI;
    _camera->rotationY = _lastRotationY;
}

} // namespace qm
