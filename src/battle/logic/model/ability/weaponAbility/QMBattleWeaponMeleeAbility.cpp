/*
 * Swings a melee weapon in cycles that repeat while the key is held. `start` enters the attack
 * state and begins a cycle; `swing`, called on each update, lands the cycle's one hit when
 * `_timer` has fallen far enough, and at its end begins another cycle or stops. The slash and the
 * stab share this code and differ by `name` and table row, and a stab may cut a running slash
 * short. Only the local holder's client looks for targets.
 */
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponMeleeAbility.h"

#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/weapon/calculator/MeleeStrike.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMDaggerSound.h"
#include "battle/logic/training/QMTrainRecord.h"
#include "hub/QMDebugText.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/commodity/WeaponCoefficientVO.h"
#include "mvc/vo/commodity/WeaponVO.h"

namespace qm {

const MeleeAbilityVO& QMBattleWeaponMeleeAbility::meleeRow() const { return row<MeleeAbilityVO>(); }
// In ms, while the row has seconds: 0.8 gives 800.
double QMBattleWeaponMeleeAbility::swingTime() const { return meleeRow().meleeStabInterval * 1000; }

double QMBattleWeaponMeleeAbility::damage() const { return meleeRow().meleeStab; }
double QMBattleWeaponMeleeAbility::lossRate() const { return meleeRow().weaponCoefficients->lossRate; }
double QMBattleWeaponMeleeAbility::headShotBonus() const { return meleeRow().weaponCoefficients->headShotBonus; }
double QMBattleWeaponMeleeAbility::upBodyShotBonus() const { return meleeRow().weaponCoefficients->upBodyShotBonus; }
double QMBattleWeaponMeleeAbility::lowBodyShotBonus() const { return meleeRow().weaponCoefficients->lowBodyShotBonus; }

void QMBattleWeaponMeleeAbility::turn(bool on, const std::string& action) {
    QMBattleWeaponAbility::turn(on, action);
    // Starts at once instead of waiting for the next update, which would do the same for a key
    // still held.
    if (isMainAction(action) && isTurnOn && canStart()) start();
}

void QMBattleWeaponMeleeAbility::update(double deltaTime) {
    if (isTurnOn && canStart()) start();
    swing();
    countDown(_timer, deltaTime);
    countDown(_hitTimer, deltaTime);
}

/// Returns the slash that this ability may interrupt: the one in progress if this ability is the stab, otherwise null.
Ref<QMBattleWeaponAbility> QMBattleWeaponMeleeAbility::runningSlash() const {
    if (name != SPECIAL_MELEE) return {};
    Ref<QMBattleWeaponAbility> slash = held().getAbilityByName(MELEE);
    return slash && slash->isRunning ? slash : Ref<QMBattleWeaponAbility>();
}

bool QMBattleWeaponMeleeAbility::canStart() const {
    // A stab may start although the holder is already attacking, provided that the attack is this
    // weapon's slash.
    return hero().hp > 0 && (hero().canChangeStateTo(QMBattleCharacter::STATE_ATTACK) || runningSlash());
}

void QMBattleWeaponMeleeAbility::start() {
    QMBattleWeaponAbility::start();
    // Has to come before `setState` below: the slash's `stop` makes an attacking holder idle and
    // would otherwise end the stab's own state.
    if (const auto slash = runningSlash()) slash->stop();
    QMGameEngine::s().debugText->appendText("start melee.");
    isRunning = true;
    startCycle();
    hero().setState(QMBattleCharacter::STATE_ATTACK);
    hero().setWeaponUsed();
}

void QMBattleWeaponMeleeAbility::stop() {
    QMBattleWeaponAbility::stop();
    QMGameEngine::s().debugText->appendText("stop melee.");
    isRunning = false;
    // `_hitTimer` keeps running, so stopping and starting again doesn't bring the next hit
    // forward.
    _timer = 0;
    leaveState(QMBattleCharacter::STATE_ATTACK);
}

void QMBattleWeaponMeleeAbility::deactive() { stop(); }

void QMBattleWeaponMeleeAbility::startCycle() {
    _hasHit = false;
    _hitNames.clear();
    // `_timer` is normally 0 here. If `start` comes again during a swing, the time left is added
    // to the new one.
    _timer += swingTime();
    const MeleeAbilityVO& melee = meleeRow();
    playHands(melee.anim, melee.meleeStabInterval, true, false, 0);
    playBody(melee.anim, melee.meleeStabInterval, true);
    QMGameEngine::s().debugText->appendText("_" + held().vo()->tpAnim + " anim: " + melee.anim +
                                            " _animTime: " + toText(melee.meleeStabInterval));
    if (const auto sound = held().soundAs<QMDaggerSound>()) {
        if (name == MELEE) sound->playSlash(place(), held().model());
        else sound->playStab(place(), held().model());
    }
}

void QMBattleWeaponMeleeAbility::swing() {
    if (!isRunning) return;
    // `_timer` counts down, so `HIT_POINT` is the share of the swing still left at the hit. While
    // `_hitTimer` runs, the hit waits; if the swing ends first, it is lost.
    if (_timer <= HIT_POINT * swingTime() && !_hasHit && _hitTimer <= 0 && hero().hp > 0) {
        if (isLocal()) hit();
        // Set for other players' swings too, so that their timers run the same way without
        // searching for targets.
        _hasHit = true;
        _hitTimer += PAUSE * swingTime();
    }
    if (_timer > 0) return;
    // Goes on without `start`, so neither `canStart` nor the change of state is repeated between
    // cycles.
    if (isTurnOn) startCycle();
    else stop();
}

void QMBattleWeaponMeleeAbility::hit() {
    const MeleeAbilityVO& melee = meleeRow();
    // The factor 1.0 turns whole numbers into doubles, since braces don't accept a narrowing
    // conversion.
    const Vector3 radii{1.0 * melee.meleeStabLength, 1.0 * melee.meleeStabWidth, 1.0 * melee.meleeStabHeight};
    MeleeStrike{radii, 1.0 * melee.meleeAttackDistance}.strike(hero(), *this, _hitNames);
}

void QMBattleWeaponMeleeAbility::addEffect(const Vector3& startPos, const Vector3& endPos, const Vector3& plane) {
    callEffect(startPos, endPos, plane);
    // The cut mark needs only the end point and the plane; `startPos` just goes to the other
    // players.
    QMBattle::getInstance()->effectController->addCutEffect(endPos, plane);
    if (const Ref<QMTrainRecord>& record = QMTrainRecord::current()) record->setCutPosition(endPos);
}

} // namespace qm
