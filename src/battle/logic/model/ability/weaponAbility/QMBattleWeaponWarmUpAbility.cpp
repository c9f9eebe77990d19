/*
 * Makes a weapon spin up before it may fire. Either this ability's own action or the fire trigger
 * starts the warm-up; update then advances the state, the timer and the fire ability in this
 * order, and ableToFire follows _done. Once the weapon spins, a held trigger is passed on to the
 * fire ability on each update, while the ability's own action keeps the weapon spinning without a
 * shot.
 */
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponWarmUpAbility.h"

#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponFireAbility.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"

namespace qm {

QMBattleWeaponWarmUpAbility::~QMBattleWeaponWarmUpAbility() = default;

void QMBattleWeaponWarmUpAbility::init() {
    QMBattleWeaponAbility::init();
    _fire = held().getAbilityByName(FIRE).as<QMBattleWeaponFireAbility>();
}

void QMBattleWeaponWarmUpAbility::deactive() {
    QMBattleWeaponAbility::deactive();
    _fireAction = false;
    stop();
}

bool QMBattleWeaponWarmUpAbility::canStartWarmUp() const {
    return hero().hp > 0 && hero().canChangeStateTo(QMBattleCharacter::STATE_WARMUP);
}

void QMBattleWeaponWarmUpAbility::turn(bool on, const std::string& action) {
    QMBattleWeaponAbility::turn(on, action);
    const Ref<QMBattleWeaponFireAbility> fire = _fire.lock();
    const bool trigger = fire && fire->isMainAction(action);
    if (!trigger && !isMainAction(action)) return;
    if (trigger) _fireAction = on;
    if (on) {
        if (canStartWarmUp()) start();
    } else {
        isRunning = false;
        _done = false;
    }
}

void QMBattleWeaponWarmUpAbility::update(double deltaTime) {
    updateState();
    updateTimer(deltaTime);
    updateFire();
}

// _timer isn't reset, so a press while the weapon is still spinning down resumes from the time
// already gained.
void QMBattleWeaponWarmUpAbility::start() {
    QMBattleWeaponAbility::start();
    isRunning = true;
    _state = STATE_PREPARE;
    hero().setState(QMBattleCharacter::STATE_WARMUP);
    playHands("yure", PREPARE_DURATION / 1000, false);
    hero().setWeaponUsed();
}

void QMBattleWeaponWarmUpAbility::stop() {
    QMBattleWeaponAbility::stop();
    leaveState(QMBattleCharacter::STATE_WARMUP);
    isRunning = false;
    _state = STATE_IDLE;
    _timer = 0;
    _done = false;
    if (const auto fire = _fire.lock()) fire->ableToFire = true;
}

void QMBattleWeaponWarmUpAbility::updateState() {
    if (_timer < PREPARE_DURATION) return;
    if (_state == STATE_PREPARE) {
        _state = STATE_SPIN;
        playHands("zhuan", PREPARE_DURATION / 1000, false, true);
    }
    // This is no else branch: the update that ends the preparation also sets _done. The cap on
    // _timer keeps the run-down after a release from growing with the time spent spinning.
    if (_state == STATE_SPIN) {
        _done = true;
        _timer = PREPARE_DURATION;
    }
}

void QMBattleWeaponWarmUpAbility::updateTimer(double deltaTime) {
    if (isRunning && _state != STATE_IDLE) {
        _timer += QMBattle::deltaMilisecondFloat(deltaTime);
    } else if (!isRunning && _timer > 0) {
        // After a release the gained time runs down first, and the warm-up state is left only when
        // nothing remains of it.
        countDown(_timer, deltaTime);
        if (_timer <= 0) stop();
    }
}

void QMBattleWeaponWarmUpAbility::updateFire() {
    const Ref<QMBattleWeaponFireAbility> fire = _fire.lock();
    if (!fire) return;
    fire->ableToFire = _done;
    if (_done && _fireAction) fire->turn(true, fire->mainAction);
}

} // namespace qm
