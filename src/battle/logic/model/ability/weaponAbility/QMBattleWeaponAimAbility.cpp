/*
 * Steps a weapon's zoom up one level per key press and suspends it around shots and reloads. Every
 * change of level goes through `aim`, which sets the first-person camera's field of view, the
 * scope and the holder's slowdown, and which does nothing while `_readyToAimTimer` runs. A sniper
 * rifle's attack or a reload sets that timer through `pause`; `updateTimer` then returns to the
 * level kept in `_lastSniperStat`. The steady updates also switch the crosshair and tell the
 * weapon's fire ability whether to scatter its shots.
 */
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponAimAbility.h"

#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponFireAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponReloadAbility.h"
#include "battle/logic/model/buff/QMBattleSpeedBuff.h"
#include "battle/logic/model/camera/QMBattleFirstPersonCamera.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMAimShootingWeaponSound.h"
#include "battle/logic/sound/QMHumanCharacterSound.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Camera.h"

namespace qm {

QMBattleWeaponAimAbility::QMBattleWeaponAimAbility(const Ref<QMBattleWeapon>& weapon) : QMBattleWeaponAbility(weapon) {}
QMBattleWeaponAimAbility::~QMBattleWeaponAimAbility() = default;

void QMBattleWeaponAimAbility::init() {
    QMBattleWeaponAbility::init();
    stats = row<AimAbilityVO>().stats;
    // Level 0 must exist, because `aim` falls back to it. A lone factor of 1 means that the weapon
    // has no zoom.
    if (stats.empty()) stats.push_back(1);
    _isSniper = row<AimAbilityVO>().isSniper;
    _fire = held().getAbilityByName(FIRE).as<QMBattleWeaponFireAbility>();
}

void QMBattleWeaponAimAbility::active() {
    QMBattleWeaponAbility::active();
    _burdenSpeedBuff = make<QMBattleSpeedBuff>(holder());
    _burdenSpeedBuff->rate = held().vo()->aimingMoveCoefficient;
    hero().addEventListener(QMBattleCharacter::STATE_ATTACK, bind(this, &QMBattleWeaponAimAbility::onAttack));
    hero().addEventListener(QMBattleCharacter::STATE_RELOAD, bind(this, &QMBattleWeaponAimAbility::onReload));
}

void QMBattleWeaponAimAbility::deactive() {
    QMBattleWeaponAbility::deactive();
    if (const Ref<QMBattleCharacter> owner = holder()) {
        owner->removeEventListener(QMBattleCharacter::STATE_ATTACK, bind(this, &QMBattleWeaponAimAbility::onAttack));
        owner->removeEventListener(QMBattleCharacter::STATE_RELOAD, bind(this, &QMBattleWeaponAimAbility::onReload));
    }
    stop();
}

// --- Control -----------------------------------------------------------------------------------------------------

bool QMBattleWeaponAimAbility::canAim() const {
    const QMBattleCharacter& owner = hero();
    // `isRunning` stays true from `start` until the key is released, so one press moves one level
    // however often `turn` is called.
    return owner.hp > 0 && _readyToAimTimer <= 0 && !isRunning && owner.state() != QMBattleCharacter::STATE_DEPLOY &&
           owner.state() != QMBattleCharacter::STATE_RELOAD;
}

void QMBattleWeaponAimAbility::turn(bool on, const std::string& action) {
    QMBattleWeaponAbility::turn(on, action);
    if (!isMainAction(action)) return;
    if (!on) isRunning = false; // releasing the key doesn't end the zoom
    else if (canAim()) start();
}

void QMBattleWeaponAimAbility::start() {
    QMBattleWeaponAbility::start();
    isRunning = true;
    // Past the last level `aim` wraps to 0: with three factors in `stats`, presses lead to levels
    // 1, 2, 0, 1.
    aim(_sniperStat + 1);
}

void QMBattleWeaponAimAbility::stop() {
    QMBattleWeaponAbility::stop();
    isRunning = false;
    // Cancels the pending return to the earlier zoom, which `updateTimer` would otherwise make
    // when the pause ends.
    _readyToAimTimer = 0;
    _closeSniperTime = 0;
    aim(0);
}

void QMBattleWeaponAimAbility::onAttack() {
    // `snipeAimRate` is in seconds: 1.5 closes the scope for 1500 ms. Other weapons keep their
    // zoom while firing.
    if (_isSniper) pause(row<AimAbilityVO>().snipeAimRate * 1000);
}

void QMBattleWeaponAimAbility::onReload() {
    if (const auto reload = held().getAbilityByName(RELOAD).as<QMBattleWeaponReloadAbility>())
        pause(reload->reloadTime());
}

void QMBattleWeaponAimAbility::pause(double ms) {
    // Zoom out first, since `aim` refuses changes once the timer is set. For the same reason a
    // second pause during the first leaves `_lastSniperStat` alone, and the level from before both
    // comes back.
    aim(0);
    _readyToAimTimer = ms;
}

// --- The zoom ----------------------------------------------------------------------------------------------------

void QMBattleWeaponAimAbility::aim(int32_t level) {
    const QMBattleCameraController& cameras = *QMBattle::getInstance()->cameraController;
    // Only the character seen in first person may change the view; the weapons of other players
    // must not touch the camera.
    if (_readyToAimTimer > 0 || !holder() || cameras.fpTarget() != holder()) return;
    _lastSniperStat = _sniperStat;
    _sniperStat = level < static_cast<int32_t>(stats.size()) ? level : 0;

    QMBattleCamera& eyes = *cameras.firstpersonCamera;
    // Taken before the change below, as the value from which `updateTimer` widens the view.
    _closeSniperFromFov = eyes.camera()->fov;
    eyes.sFov = stats[static_cast<size_t>(_sniperStat)];
    eyes.camera()->fov = eyes.defaultFov * eyes.sFov;
    // Ends a widening in progress, which would overwrite the new zoom. `showScope` may begin
    // another, so this comes first.
    _closeSniperTime = 0;
    if (_isSniper) showScope(_sniperStat > 0);
    if (!_burdenSpeedBuff) return;
    if (_sniperStat > 0) hero().addBuff(_burdenSpeedBuff);
    else hero().removeBuff(_burdenSpeedBuff);
}

void QMBattleWeaponAimAbility::showScope(bool on) {
    const Ref<QMBattleLocalPlayer>& player = QMBattle::getInstance()->playerController->localPlayer;
    if (!player || !player->localCharacter()) return;
    const auto breath = player->localCharacter()->characterSound.as<QMHumanCharacterSound>();
    held().model()->visible = !on;
    if (on) {
        if (const auto sound = held().soundAs<QMAimShootingWeaponSound>()) sound->playAim(place(), held().model());
        QMUIDataCollector::show<SniperSightShowData>();
        if (breath) breath->playBreathLingeringly();
    } else {
        if (breath) breath->stopPlayingBreath();
        QMUIDataCollector::show<SniperSightHideData>();
        // Going from level 0 to 0, as a shot without the scope does, must not start a widening.
        if (_lastSniperStat > 0) _closeSniperTime = closeSniperTotalTime;
    }
}

// --- Update ------------------------------------------------------------------------------------------------------

void QMBattleWeaponAimAbility::update(double deltaTime) {
    QMBattleWeaponAbility::update(deltaTime);
    // `updateRandom` reads `_isSomeOneNear`, which `updateHero` refreshes, so the order matters.
    updateHero();
    updateRandom();
    updateTimer(deltaTime);
}

/// Without zoom, a sniper rifle has a crosshair only while an enemy is near.
void QMBattleWeaponAimAbility::updateHero() {
    if (!(row<AimAbilityVO>().meleeDistance > 0) || !hero().belongTo() || !QMBattle::getInstance()->modeController)
        return;
    _isSomeOneNear = isEnemyNear();
    if (_isSomeOneNear && _sniperStat == 0) held().showSight(0);
    else held().hideSight();
}

bool QMBattleWeaponAimAbility::isEnemyNear() const {
    const QMBattleMode& mode = *QMBattle::getInstance()->modeController->mode;
    const Ref<IQMBattlePlayer> own = hero().belongTo();
    const double reach = held().vo()->meleeDistance;
    bool near = false;
    // Besides searching, this drops players who are gone or dead from the holder's list, so it
    // visits all entries instead of stopping at the first enemy. Distances are compared squared: a
    // reach of 200 accepts entries below 40000.
    std::erase_if(hero().distancesToOthers, [&](const auto& entry) {
        const Ref<QMBattleNetPlayer> player = entry.first.lock();
        if (!player || !player->character() || player->character()->hp <= 0) return true;
        near = near || (entry.second < reach * reach && !mode.isPartnership(own, player));
        return false;
    });
    return near;
}

void QMBattleWeaponAimAbility::updateRandom() {
    if (const auto fire = _fire.lock()) fire->randomShoot = _isSniper && _sniperStat == 0 && !_isSomeOneNear;
}

void QMBattleWeaponAimAbility::updateTimer(double deltaTime) {
    if (_readyToAimTimer > 0) {
        countDown(_readyToAimTimer, deltaTime);
        // Reached once per pause, on the step that brings the timer to 0.
        if (_readyToAimTimer <= 0) aim(_lastSniperStat);
    }
    if (_closeSniperTime <= 0) return;
    countDown(_closeSniperTime, deltaTime);
    const QMBattleCamera& eyes = *QMBattle::getInstance()->cameraController->currentCamera;
    // Grows from 0 to 1. From 20 in the scope to a default of 80, with 60 of the 120 ms left, it
    // is 0.5 and the field of view 50. `countDown` stops at 0, so the last step ends on the
    // default.
    const double done = 1 - _closeSniperTime / closeSniperTotalTime;
    eyes.camera()->fov = done * (eyes.defaultFov - _closeSniperFromFov) + _closeSniperFromFov;
}

} // namespace qm
