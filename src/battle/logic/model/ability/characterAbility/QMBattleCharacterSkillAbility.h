#pragma once
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterAbility.h"
#include "battle/logic/model/buff/QMBattleSpeedBuff.h"

namespace qm {

/// A skill of an infected character: started by a key, it lasts for a while and then must cool down.
class QMBattleCharacterSkillAbility : public QMBattleCharacterAbility {
public:
    using QMBattleCharacterAbility::QMBattleCharacterAbility;

    void turn(bool on, const std::string& action = {}) override;
    void update(double deltaTime) override;

    double timer() const { return _timer; } // ms until it can be used again
    double durationTimer = 0;               // remaining ms of its effect

protected:
    virtual bool canStart() const;
    virtual void use() { start(); }

    /// Shows the skill on the HUD. `wait`: time until its first use, as a share of the cooldown, 0 to 1.
    void showSkill(const std::string& skillName, double wait = 0.5);
    void beginCooldown();
    void showEffect(bool on) const;
    void tip(const std::string& key, const std::string& value = {}, int32_t ms = 3000) const; // shows a message
    /// The key that the player has bound to skills.
    static std::string skillKey();
    /// Creates a buff that lasts for the skill's `duration`. If that is 0, the buff lasts until it is removed.
    Ref<QMBattleSpeedBuff> speedBuff(double rate) const;

    double cooldown = 0, duration = 0; // ms
};

} // namespace qm
