/*
 * Gives the character a shield and a speed boost at once. init() builds both buffs a single time,
 * and start() adds these same objects at each use and sets durationTimer, whose end makes the base
 * class's update() call stop(). A followed character gets the effect on the HUD, another one a
 * ShieldEffect in the world.
 */
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterShieldAndSpeedUpAbility.h"

#include "battle/logic/model/buff/QMBattleShieldBuff.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/effect/particles/ShieldEffect.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "mvc/vo/ability/AbilityVO.h"

namespace qm {

QMBattleCharacterShieldAndSpeedUpAbility::QMBattleCharacterShieldAndSpeedUpAbility(
    const Ref<QMBattleCharacter>& character)
    : QMBattleCharacterSkillAbility(character) {}
QMBattleCharacterShieldAndSpeedUpAbility::~QMBattleCharacterShieldAndSpeedUpAbility() = default;

void QMBattleCharacterShieldAndSpeedUpAbility::init() {
    QMBattleCharacterSkillAbility::init();
    const ShieldAndSpeedUpAbilityVO& skill = row<ShieldAndSpeedUpAbilityVO>();
    // Seconds become milliseconds, so 5 gives 5000. This must come before speedBuff(), which
    // copies `duration` into the buff.
    duration = skill.duration * 1000;
    cooldown = skill.cooldown * 1000;
    _speedBuff = speedBuff(skill.speedRate);
    _shieldBuff = make<QMBattleShieldBuff>(Ref(&character()));
    _shieldBuff->rate = skill.shieldRate;
    _shieldBuff->duration = duration;
    showSkill("Shield");
}

/// Checks the cooldown of remote players' characters again, because their clients might ignore it. Tolerates one second
/// for network delays.
void QMBattleCharacterShieldAndSpeedUpAbility::start() {
    // The first use passes whatever `_timer` says, since showSkill() starts it at half the
    // cooldown. After that, a remote start with 1500 ms left is dropped and one with 800 ms left
    // is accepted.
    if (std::exchange(_wasUsed, true) && _timer > 1000 && !isLocal()) return;
    QMBattleCharacterSkillAbility::start();
    character().addBuff(_speedBuff);
    character().addBuff(_shieldBuff);
    beginCooldown();
    durationTimer = duration;
    if (isFollowed()) {
        showEffect(true);
        tip("shenghua_evil_tishi10", skillKey());
        return;
    }
    // Ends an effect that is still showing before its reference is replaced.
    stopEffect();
    _effect = make<ShieldEffect>(character().model);
    QMBattle::getInstance()->world->addParticleEffect(_effect);
}

void QMBattleCharacterShieldAndSpeedUpAbility::stop() {
    QMBattleCharacterSkillAbility::stop();
    if (isFollowed()) showEffect(false);
    stopEffect();
}

// May run repeatedly, as start(), stop(), deactive() and dispose() all lead here.
void QMBattleCharacterShieldAndSpeedUpAbility::stopEffect() {
    if (_effect) _effect->stop();
    _effect = nullptr;
}

void QMBattleCharacterShieldAndSpeedUpAbility::deactive() {
    QMBattleCharacterSkillAbility::deactive();
    stop();
}

void QMBattleCharacterShieldAndSpeedUpAbility::dispose() {
    stop();
    QMBattleCharacterSkillAbility::dispose();
}

} // namespace qm
