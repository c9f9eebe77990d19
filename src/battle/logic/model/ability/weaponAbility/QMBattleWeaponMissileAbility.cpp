/*
 * Turns a held trigger into missile launches at a fixed rate. A pull goes through turn to start,
 * which fires the first shot unless delayIfEarly holds it back; later shots come from update,
 * which fires again or ends the run when _timer has run out. Each shot plays its clips, sets the
 * timers, and launches a missile that carries the weapon, its holder and the damage. The shot
 * count of the run and the rounds in the clip decide together whether another shot may follow.
 */
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponMissileAbility.h"

#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/model/ability/characterAbility/QMBattlePveAbility.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/effect/QMBattleTrajectoryEffect.h"
#include "battle/logic/model/object/QMBattleMissile.h"
#include "battle/logic/model/weapon/calculator/Launch.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/QMLogicThread.h"
#include "battle/logic/sound/QMShootingWeaponSound.h"
#include "battle/protocol/QMThreadProxy.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/commodity/WeaponCoefficientVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Skin.h"

namespace qm {

const FireAbilityVO& QMBattleWeaponMissileAbility::fireRow() const { return row<FireAbilityVO>(); }

double QMBattleWeaponMissileAbility::firingRate() const {
    return fireRow().firingRate * hero().pveAbility->getFiringRate();
}
double QMBattleWeaponMissileAbility::damage() const { return fireRow().harmfulness; }
double QMBattleWeaponMissileAbility::attenuation() const { return fireRow().attenuation; }
double QMBattleWeaponMissileAbility::attackingDomain() const { return fireRow().attackingDomain; }
double QMBattleWeaponMissileAbility::lossRate() const { return fireRow().weaponCoefficients->lossRate; }
double QMBattleWeaponMissileAbility::headShotBonus() const { return fireRow().weaponCoefficients->headShotBonus; }
double QMBattleWeaponMissileAbility::upBodyShotBonus() const { return fireRow().weaponCoefficients->upBodyShotBonus; }
double QMBattleWeaponMissileAbility::lowBodyShotBonus() const { return fireRow().weaponCoefficients->lowBodyShotBonus; }

// --- Life cycle --------------------------------------------------------------------------------------------------

void QMBattleWeaponMissileAbility::init() {
    QMBattleWeaponAbility::init();
    _canRunningFire = fireRow().canRunningFire;
    _fireTurn = WeaponVO::isDoubleWeapon(held().vo()->id) ? 1 : 0;
    for (const Ref<Skin>& fire : {held().fpFireModel, held().fpLeftFireModel})
        if (fire) fire->visible = false;
    clipBulletsNumber = clipCapacity = remainingBulletsNumber = 1;
}

void QMBattleWeaponMissileAbility::reset() {
    QMBattleWeaponAbility::reset();
    clipBulletsNumber = 1;
}

void QMBattleWeaponMissileAbility::deactive() {
    QMBattleWeaponAbility::deactive();
    stop();
    forgetCalls();
}

// A pull that can't start a shot gives the empty click only if the clip is empty. A dead holder
// with a round left, or a state that forbids attacking, gives no sound.
void QMBattleWeaponMissileAbility::turn(bool on, const std::string& action) {
    QMBattleWeaponAbility::turn(on, action);
    if (!isMainAction(action) || !isTurnOn) return;
    if (canStartFire()) start();
    else if (clipBulletsNumber <= 0)
        if (const auto sound = held().soundAs<QMShootingWeaponSound>()) sound->playEmpty(place(), held().model());
}

void QMBattleWeaponMissileAbility::start() {
    QMBattleWeaponAbility::start();
    if (delayIfEarly()) return;
    _fireCnt = 0; // `stop` also does this, but a remote player's call of `stop` may be missing
    isRunning = true;
    hero().setState(QMBattleCharacter::STATE_ATTACK);
    hero().setWeaponUsed();
    fire();
}

void QMBattleWeaponMissileAbility::stop() {
    QMBattleWeaponAbility::stop();
    isRunning = false;
    _fireCnt = 0;
    leaveState(QMBattleCharacter::STATE_ATTACK);
}

// A released trigger doesn't end the run at once: stop waits here until _timer has run out. The
// timers also count down outside a run, since stop leaves them as they are.
void QMBattleWeaponMissileAbility::update(double deltaTime) {
    QMBattleWeaponAbility::update(deltaTime);
    if (_timer <= 0 && isRunning) {
        if (isTurnOn && canFire()) fire();
        else stop();
    }
    fireLate();
    countDown(_timer, deltaTime);
    countDown(_fireTimer, deltaTime);
}

// --- Fire --------------------------------------------------------------------------------------------------------

bool QMBattleWeaponMissileAbility::canFire() const {
    // Without _canRunningFire only a count of 0 passes, so the update after the first shot's
    // interval finds a count of 1 and ends the run.
    return hero().hp > 0 && ableToFire && clipBulletsNumber > 0 && (_canRunningFire || _fireCnt == 0);
}

bool QMBattleWeaponMissileAbility::canStartFire() const {
    return canFire() && hero().canChangeStateTo(QMBattleCharacter::STATE_ATTACK);
}

void QMBattleWeaponMissileAbility::fire() {
    shotWaits = false;
    playShot();
    // The count doesn't include this shot yet, so 0 means the first of a run. A rate of 2 shots a
    // second gives an interval of 500 ms and a muzzle flash of 50 ms.
    if (_canRunningFire || _fireCnt == 0) {
        const double interval = 1000 / firingRate();
        _timer += interval;
        _fireTimer = interval / 10;
    }
    ++_fireCnt;
    launch();
}

void QMBattleWeaponMissileAbility::playShot() {
    const double seconds = held().vo()->animFireTime;
    // The left hand's shot plays only its own hand clip and returns before the body clip and the
    // sound. For a pair, _fireTurn goes 1, 2, 1 from shot to shot.
    if (_fireTurn == 2) {
        playHands("teshukaiqiang", seconds, true, false, 0.01);
        _fireTurn = 1;
        return;
    }
    playHands("kaiqiang", seconds, true, false, 0.01);
    playBody("kaiqiang", seconds, true);
    if (const auto sound = held().soundAs<QMShootingWeaponSound>()) sound->playFire(place(), held().model());
    if (_fireTurn == 1) _fireTurn = 2;
}

void QMBattleWeaponMissileAbility::launch() {
    const WeaponVO& gun = *held().vo();
    // This shot is already counted. With the capacity of 1 from init, a second shot in the same
    // run makes the count 2, which is logged and set back to 1.
    if (_fireCnt > clipCapacity) {
        _fireCnt = clipCapacity;
        if (const Ref<QMLogicThread>& logicThread = QMThreadProxy::instance().logicThread())
            logicThread->createLogErrorMessage("fire cnt greater than clip capacity! weapon: " + toText(gun.id));
    }
    const Launch flight = Launch::from(hero(), 150, 160);
    const Ref<QMBattleMissile> missile = QMBattle::getInstance()->weaponController->popMissile(0);
    missile->weapon = weapon();
    missile->belongTo = holder();
    missile->damage = damage();
    missile->active(flight.place, flight.direction * flight.speed, 3000);
    // An ammoNumber of -1 leaves the clip as it is. Otherwise the single round is used up, canFire
    // fails, and the run ends when _timer has run out; reset puts the round back.
    if (gun.ammoNumber != -1) --clipBulletsNumber;
}

void QMBattleWeaponMissileAbility::addEffect(const Vector3& startPos, const Vector3& endPos, const Vector3& plane) {
    callEffect(startPos, endPos, plane);
    QMBattleTrajectoryEffect::instance().show(startPos, endPos, 300, true, endPos, plane, isLocal() ? 2000 : 1000);
}

} // namespace qm
