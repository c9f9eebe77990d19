#pragma once
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterAbility.h"
#include "battle/logic/model/buff/QMBattleSpeedBuff.h"

namespace qm {

/// A skill of an infected character: used at a key, it works for a while and has to cool down.
class QMBattleCharacterSkillAbility : public QMBattleCharacterAbility {
public:
    using QMBattleCharacterAbility::QMBattleCharacterAbility;

    void turn(bool on, const std::string& action = {}) override;
    void update(double deltaTime) override;

    double timer() const { return _timer; } // ms until it can be used again
    double durationTimer = 0;               // ms that it still works

protected:
    virtual bool canStart() const;
    virtual void use() { start(); }

    void showSkill(const std::string& skillName, double wait = 0.5); // in cooldowns, until the first use
    void beginCooldown();
    void showEffect(bool on) const;
    void tip(const std::string& key, const std::string& value = {}, int32_t ms = 3000) const; // to the local player
    static std::string skillKey(); // the key that the player has bound to skills
    Ref<QMBattleSpeedBuff>
    speedBuff(double rate) const; // lasts as long as the skill; without a duration, until removed

    double cooldown = 0, duration = 0; // ms
};

} // namespace qm
