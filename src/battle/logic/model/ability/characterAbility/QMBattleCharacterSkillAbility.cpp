/*
 * Keeps the time of a character's skill. turn() begins a use if canStart() agrees, and update()
 * counts both the cooldown and the remaining effect down in milliseconds. A subclass that sets
 * durationTimer in its start() gets its own stop() called when that time is over. Subclasses have
 * to set `cooldown` before they call showSkill() or beginCooldown().
 */
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterSkillAbility.h"

#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/QMBattle.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "config/ToolConfig.h"
#include "util/KeyCode.h"

namespace qm {

void QMBattleCharacterSkillAbility::turn(bool on, const std::string& action) {
    QMBattleCharacterAbility::turn(on, action);
    if (isMainAction(action) && isTurnOn && canStart()) use();
}

bool QMBattleCharacterSkillAbility::canStart() const { return character().hp > 0 && _timer <= 0; }

void QMBattleCharacterSkillAbility::update(double deltaTime) {
    QMBattleCharacterAbility::update(deltaTime);
    const double ms = QMBattle::deltaMilisecondFloat(deltaTime);
    if (_timer > 0) {
        // Clamping to 0 closes the outer condition, so the tip appears once per cooldown.
        _timer = std::max(_timer - ms, 0.0);
        if (_timer <= 0) tip("shenghua_evil_tishi2", skillKey());
    }
    if (durationTimer > 0) {
        durationTimer = std::max(durationTimer - ms, 0.0);
        if (durationTimer <= 0) stop();
    }
}

void QMBattleCharacterSkillAbility::showSkill(const std::string& skillName, double wait) {
    // Set before the check below, so the first wait also holds for characters that are not
    // followed. A cooldown of 20000 with a `wait` of 0.5 gives 10000, and the HUD receives 20 and
    // 10 seconds.
    _timer = cooldown * wait;
    if (!isFollowed()) return;
    QMUIDataCollector::show<AddEvilSkillData>(skillName, toInt32(cooldown / 1000));
    QMUIDataCollector::show<EvilSkillCoolDownData>(toInt32(_timer / 1000));
}

void QMBattleCharacterSkillAbility::beginCooldown() {
    _timer = cooldown;
    if (isFollowed()) QMUIDataCollector::show<EvilSkillCoolDownData>(toInt32(cooldown / 1000));
}

void QMBattleCharacterSkillAbility::showEffect(bool on) const {
    QMUIDataCollector::show<ShowSkillEffectData>(duration / 1000, on);
}

void QMBattleCharacterSkillAbility::tip(const std::string& key, const std::string& value, int32_t ms) const {
    if (isLocal()) QMUIDataCollector::show<VanishTextTipShowData>(key, value, ms);
}

std::string QMBattleCharacterSkillAbility::skillKey() {
    const Ref<ToolConfig>& config = QMBattle::getInstance()->userConfig;
    // Without a config or a key for skills, the tips get an empty string.
    return config && config->skill ? config->skill->value : std::string();
}

Ref<QMBattleSpeedBuff> QMBattleCharacterSkillAbility::speedBuff(double rate) const {
    const auto buff = make<QMBattleSpeedBuff>(Ref(&character()));
    buff->rate = rate;
    if (duration > 0) buff->duration = duration;
    return buff;
}

} // namespace qm
