/*
 * Runs a reload as a small state machine that update drives through checkReload. A weapon whose
 * clip is changed as a whole has just the LOADING step and gets its rounds at the end. One that
 * takes single shells goes through OPENING, a LOADING step for each shell, and CLOSING, and each
 * step lasts for reloadTime. The trigger is watched as well, because a pull can cut the shell
 * loading short and fire once the gun is closed.
 */
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponReloadAbility.h"

#include "battle/logic/model/ability/characterAbility/QMBattlePveAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponFireAbility.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMShotgunWeaponSound.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "zgamenet/zgame/executor/io/rpc/RPC.h"

namespace qm {

QMBattleWeaponReloadAbility::~QMBattleWeaponReloadAbility() = default;

void QMBattleWeaponReloadAbility::init() {
    QMBattleWeaponAbility::init();
    _fire = held().getAbilityByName(FIRE).as<QMBattleWeaponFireAbility>();
    const int32_t weapon = held().vo()->id;
    _canAddOneBullet = WeaponVO::isShotgun(weapon) && !WeaponVO::isQiChui(weapon);
}

void QMBattleWeaponReloadAbility::deactive() {
    QMBattleWeaponAbility::deactive();
    // Cleared before stop, which would otherwise pull the trigger of a weapon that is being put
    // away.
    _autoFire = false;
    stop();
}

// The row holds seconds: 2.5 with a reload rate of 0.8 gives 2000 ms. Without a holder or its
// pveAbility the factor is 1.
double QMBattleWeaponReloadAbility::reloadTime() const {
    const Ref<QMBattleCharacter> owner = holder();
    return row<ReloadAbilityVO>().reloadTime * 1000 *
           (owner && owner->pveAbility ? owner->pveAbility->getReloadRate() : 1);
}

bool QMBattleWeaponReloadAbility::canReload() const {
    return hero().hp > 0 && held().clipBulletsNumber < held().clipCapacity && held().remainingBulletsNumber > 0;
}

bool QMBattleWeaponReloadAbility::canStartReload() const {
    return canReload() && hero().canChangeStateTo(QMBattleCharacter::STATE_RELOAD);
}

// --- Control -----------------------------------------------------------------------------------------------------

void QMBattleWeaponReloadAbility::turn(bool on, const std::string& action) {
    QMBattleWeaponAbility::turn(on, action);
    if (on && isMainAction(action)) {
        if (canStartReload()) start();
        else if (!canReload()) stop();
    }
    const Ref<QMBattleWeaponFireAbility> fire = _fire.lock();
    if (fire && !action.empty() && fire->isMainAction(action)) turnFire(on);
}

/// Handles the trigger: pulling it ends the loading of single shells.
void QMBattleWeaponReloadAbility::turnFire(bool on) {
    // Releasing the trigger before the gun has closed clears _autoFire, so a short tap ends the
    // loading without a shot. With an empty clip a pull is ignored and the loading goes on, since
    // there is nothing to fire yet.
    const bool loadsShells = _canAddOneBullet && isRunning && _status != CLOSING;
    if (!on || !loadsShells) {
        _autoFire = false;
    } else if (held().clipBulletsNumber > 0) {
        postReload();
        _autoFire = true;
    }
}

void QMBattleWeaponReloadAbility::update(double deltaTime) {
    QMBattleWeaponAbility::update(deltaTime);
    if (isTurnOn && canStartReload()) start();
    if (isRunning) checkReload();
    if (autoReload && held().clipBulletsNumber <= 0 && canReload()) turn(true, mainAction);
    // Timers aren't clamped at 0, because the time below 0 counts towards the loading of the next shell.
    for (double* timer : {&_preTimer, &_timer, &_postTimer})
        if (*timer > 0) *timer -= QMBattle::deltaMilisecondFloat(deltaTime);
}

void QMBattleWeaponReloadAbility::start() {
    QMBattleWeaponAbility::start();
    isRunning = true;
    hero().setState(QMBattleCharacter::STATE_RELOAD);
    const double seconds = reloadTime() / 1000;
    _status = _canAddOneBullet ? OPENING : LOADING;
    (_canAddOneBullet ? _preTimer : _timer) = reloadTime();
    playHands(_canAddOneBullet ? "kaishihuanzidan" : "huanzidan", seconds, false);
    playBody("huanzidan", seconds);
    if (const auto sound = held().soundAs<QMShootingWeaponSound>()) sound->playReload(place(), held().model());
}

void QMBattleWeaponReloadAbility::stop() {
    QMBattleWeaponAbility::stop();
    _preTimer = _timer = _postTimer = 0;
    // A remote player's call of `stop` may arrive a moment before the reload ends here, so the clip is filled now.
    if (std::exchange(_status, IDLE) == LOADING && !_canAddOneBullet && !isLocal()) fillClip();
    isRunning = false;
    if (const auto sound = held().soundAs<QMShootingWeaponSound>()) sound->stopReload();
    leaveState(QMBattleCharacter::STATE_RELOAD);
    // The remembered trigger pull is passed on last, when the timers are cleared and the reload
    // state has been left.
    const Ref<QMBattleWeaponFireAbility> fire = _fire.lock();
    if (std::exchange(_autoFire, false) && fire) fire->turn(true, fire->mainAction);
}

// --- Loading -----------------------------------------------------------------------------------------------------

void QMBattleWeaponReloadAbility::checkReload() {
    if (_status == OPENING && _preTimer <= 0) reload();
    else if (_status == LOADING && _timer <= 0) _canAddOneBullet ? addOneBullet() : completeReload();
    else if (_status == CLOSING && _postTimer <= 0) stop();
}

// Called after the opening and after each shell, so the loop ends here. With a capacity of 8, 6
// shells in the clip and 5 in reserve, two shells are loaded and the whole reload takes four steps
// of reloadTime.
void QMBattleWeaponReloadAbility::reload() {
    if (!canReload()) return postReload();
    _status = LOADING;
    // Adds to the overshoot: if _timer ended at -20 and a shell takes 500 ms, the next one is due
    // in 480 ms.
    _timer += reloadTime();
    const double seconds = reloadTime() / 1000;
    playHands("xunhuanhuanzidan", seconds, true);
    playBody("huanzidan", seconds, true);
    if (const auto sound = held().soundAs<QMShotgunWeaponSound>()) sound->playPump(place(), held().model());
}

void QMBattleWeaponReloadAbility::takeRounds(int32_t rounds) {
    QMBattleWeapon& gun = held();
    gun.clipBulletsNumber += rounds;
    if (isLocal() && QMBattle::battleType() != QMBattle::BATTLE_TRAIN) gun.remainingBulletsNumber -= rounds;
    gun.showBullets(gun.clipBulletsNumber, gun.remainingBulletsNumber);
}

void QMBattleWeaponReloadAbility::addOneBullet() {
    takeRounds(1);
    reload();
}

// For a remote player, stop has already filled the clip, so fillClip then moves 0 rounds. For the
// local player only this call fills it, so a reload that is stopped early gives no rounds.
void QMBattleWeaponReloadAbility::completeReload() {
    stop();
    fillClip();
}

void QMBattleWeaponReloadAbility::fillClip() {
    // With a capacity of 30, 12 rounds in the clip and 10 in reserve, 10 rounds move and the clip
    // holds 22.
    takeRounds(std::min(held().clipCapacity - held().clipBulletsNumber, held().remainingBulletsNumber));
}

void QMBattleWeaponReloadAbility::postReload() {
    callReload(AbilityRPC::FUNCTION_POST_RELOAD);
    // The shell in progress is dropped, because checkReload adds shells only while LOADING.
    _status = CLOSING;
    _preTimer = _timer = 0;
    _postTimer = reloadTime();
    playHands("jieshuhuanzidan", reloadTime() / 1000, false);
}

} // namespace qm
