/*
 * Gives a character a speed buff for a limited time. init reads the times and builds the buff,
 * start adds it and sets the duration timer, and stop removes it.
 */
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterCrazyAbility.h"

#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/sound/QMEvilCharacterSound.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "platform/scene/Node3D.h"

namespace qm {

void QMBattleCharacterCrazyAbility::init() {
    QMBattleCharacterSkillAbility::init();
    const CrazyAbilityVO& crazy = row<CrazyAbilityVO>();
    // Both times are scaled by 1000, so a SkillDuration of 5 gives a duration of 5000.
    duration = crazy.SkillDuration * 1000;
    cooldown = crazy.skillCoolDown * 1000;
    _speedBuff = speedBuff(crazy.speedUp);
    showSkill(CRAZY, 0);
}

void QMBattleCharacterCrazyAbility::start() {
    QMBattleCharacterSkillAbility::start();
    character().addBuff(_speedBuff);
    durationTimer = duration;
    beginCooldown();
    tip("shenghua_evil_tishi5", {}, toInt32(duration));
    const Ref<Node3D>& model = character().model;
    character().characterSound->playSkill(model->position(), model);
}

void QMBattleCharacterCrazyAbility::stop() {
    QMBattleCharacterSkillAbility::stop();
    character().removeBuff(_speedBuff);
    tip("shenghua_evil_tishi4", {}, 1000);
}

void QMBattleCharacterCrazyAbility::deactive() {
    QMBattleCharacterSkillAbility::deactive();
    if (durationTimer <= 0) return;
    // Cleared before stop, so that a second deactive returns above and doesn't remove the buff or
    // show the closing tip again.
    durationTimer = 0;
    stop();
}

} // namespace qm
