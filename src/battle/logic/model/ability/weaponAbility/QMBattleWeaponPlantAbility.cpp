/*
 * Puts the player into the attack state and plays a five-second hand clip once; the state lasts
 * until stop is called, because nothing here counts the time.
 */
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponPlantAbility.h"

#include "battle/logic/model/character/QMBattleCharacter.h"

namespace qm {

void QMBattleWeaponPlantAbility::init() {
    QMBattleWeaponAbility::init();
    _anim = "kaiqiang";
    _time = 5;
}

void QMBattleWeaponPlantAbility::start() {
    QMBattleWeaponAbility::start();
    hero().setState(QMBattleCharacter::STATE_ATTACK);
    playHands(_anim, _time, false);
}

void QMBattleWeaponPlantAbility::stop() {
    QMBattleWeaponAbility::stop();
    leaveState(QMBattleCharacter::STATE_ATTACK);
}

} // namespace qm
