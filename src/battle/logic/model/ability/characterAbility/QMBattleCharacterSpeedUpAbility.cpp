/*
 * Makes the character faster for a limited time. init() creates one buff, after `duration` is set
 * because speedBuff() copies it, and start() adds that buff at each use. start() also sets
 * durationTimer, whose end makes the base class's update() call stop().
 */
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterSpeedUpAbility.h"

#include "battle/logic/model/character/QMBattleCharacter.h"
#include "mvc/vo/ability/AbilityVO.h"

namespace qm {

void QMBattleCharacterSpeedUpAbility::init() {
    QMBattleCharacterSkillAbility::init();
    const SpeedUpAbilityVO& speedUp = row<SpeedUpAbilityVO>();
    duration = speedUp.duration * 1000;
    cooldown = speedUp.cooldown * 1000;
    _speedBuff = speedBuff(speedUp.rate);
    showSkill("SpeedUp");
}

void QMBattleCharacterSpeedUpAbility::start() {
    QMBattleCharacterSkillAbility::start();
    character().addBuff(_speedBuff);
    beginCooldown();
    durationTimer = duration;
    if (!isFollowed()) return;
    showEffect(true);
    tip("shenghua_evil_tishi11", skillKey());
}

void QMBattleCharacterSpeedUpAbility::stop() {
    QMBattleCharacterSkillAbility::stop();
    // The buff is not removed here, as it carries its own duration.
    if (isFollowed()) showEffect(false);
}

void QMBattleCharacterSpeedUpAbility::deactive() {
    QMBattleCharacterSkillAbility::deactive();
    stop();
}

} // namespace qm
