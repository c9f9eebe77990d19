/*
 * Runs repeated melee swings for a character without a weapon. turn begins the first swing; update
 * lands one strike in it and, once its time is up, begins the next if the input is still on, or
 * stops. Targets are searched for only on the machine of the attacking player. Two countdowns in
 * milliseconds drive this: _timer for the swing and meleeTimer for the pause after a strike.
 */
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterMeleeAbility.h"

#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/net/NetView.h"
#include "battle/logic/model/weapon/calculator/MeleeStrike.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMEvilCharacterSound.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/commodity/WeaponCoefficientVO.h"
#include "platform/scene/Node3D.h"
#include "zgamenet/zgame/executor/io/rpc/RPC.h"

namespace qm {

double QMBattleCharacterMeleeAbility::damage() const { return row<MeleeAbilityVO>().meleeStab; }
double QMBattleCharacterMeleeAbility::lossRate() const { return coefficients().lossRate; }
double QMBattleCharacterMeleeAbility::headShotBonus() const { return coefficients().headShotBonus; }
double QMBattleCharacterMeleeAbility::upBodyShotBonus() const { return coefficients().upBodyShotBonus; }
double QMBattleCharacterMeleeAbility::lowBodyShotBonus() const { return coefficients().lowBodyShotBonus; }
const WeaponCoefficientVO& QMBattleCharacterMeleeAbility::coefficients() const {
    return *row<MeleeAbilityVO>().weaponCoefficients;
}

void QMBattleCharacterMeleeAbility::init() {
    QMBattleCharacterAbility::init();
    const MeleeAbilityVO& melee = row<MeleeAbilityVO>();
    anim = melee.anim;
    animTime = melee.meleeStabInterval;
    attackRange = melee.meleeAttackDistance;
    length = melee.meleeStabLength;
    width = melee.meleeStabWidth;
    height = melee.meleeStabHeight;
    // Replaces the default share of 0.1: a swing of 800 ms is now followed by a pause of 160 ms,
    // counted from the strike.
    meleeTime = 0.2;
}

void QMBattleCharacterMeleeAbility::turn(bool on, const std::string& action) {
    QMBattleCharacterAbility::turn(on, action);
    // Switching off only clears isTurnOn, so update can finish the current swing. The action is
    // tested again because isTurnOn may still be true when another ability's action arrives.
    if (isMainAction(action) && isTurnOn && canStart()) start();
}

bool QMBattleCharacterMeleeAbility::canStart() const {
    return character().hp > 0 && character().canChangeStateTo(QMBattleCharacter::STATE_ATTACK);
}

void QMBattleCharacterMeleeAbility::start() {
    QMBattleCharacterAbility::start();
    isRunning = true;
    updateAnimator();
    character().setState(QMBattleCharacter::STATE_ATTACK);
}

void QMBattleCharacterMeleeAbility::stop() {
    QMBattleCharacterAbility::stop();
    isRunning = false;
    _timer = 0;
    // Another state may have replaced the attack in the meantime, and idle must not overwrite it.
    if (character().state() == QMBattleCharacter::STATE_ATTACK) character().startIdle();
}

void QMBattleCharacterMeleeAbility::deactive() {
    QMBattleCharacterAbility::deactive();
    stop();
}

/// Begins a swing.
void QMBattleCharacterMeleeAbility::updateAnimator() {
    hasMelee = false;
    hitArray.clear();
    // When update repeats a swing the timer stands at 0, so an animTime of 0.8 sets it to 800.
    _timer += animTime * 1000;
    playBody(anim, animTime, true);
    const Ref<Node3D>& model = character().model;
    const auto sound = character().characterSound.as<QMEvilCharacterSound>();
    // Characters with another kind of sound object still swing, but silently.
    if (!sound) return;
    if (name == MELEE) sound->playAttack(model->position(), model);
    else sound->playHeavyAttack(model->position(), model);
}

void QMBattleCharacterMeleeAbility::update(double deltaTime) {
    const double swing = animTime * 1000;
    // With rightTime at 0.5, a swing of 800 ms strikes once 400 ms or less remain. hasMelee limits
    // this to one strike per swing.
    if (isRunning && _timer <= rightTime * swing && !hasMelee && meleeTimer <= 0 && character().hp > 0) {
        if (isLocal()) MeleeStrike{{length, width, height}, attackRange}.strike(character(), *this, hitArray);
        hasMelee = true;
        meleeTimer += swing * meleeTime;
    }
    // Tested after the strike and before the countdown. If one long step takes the timer from 500
    // to 0, the next update still strikes before it begins a new swing.
    if (isRunning && _timer <= 0) {
        if (isTurnOn) updateAnimator();
        else stop();
    }
    const double ms = QMBattle::deltaMilisecondFloat(deltaTime);
    _timer = std::max(_timer - ms, 0.0);
    meleeTimer = std::max(meleeTimer - ms, 0.0);
}

void QMBattleCharacterMeleeAbility::addEffect(const Vector3& startPos, const Vector3& endPos, const Vector3& plane) {
    // Only the local player's character passes the effect on; for others it is just drawn, so it
    // isn't sent round again.
    if (isLocal()) {
        const auto call = newCall<CharacterDamageEffectRPC>(AbilityRPC::FUNCTION_ADD_EFFECT);
        call->startPos = startPos;
        call->endPos = endPos;
        call->plane = plane;
        NetView::instance().call(call);
    }
    QMBattle::getInstance()->effectController->addCutEffect(endPos, plane);
}

} // namespace qm
