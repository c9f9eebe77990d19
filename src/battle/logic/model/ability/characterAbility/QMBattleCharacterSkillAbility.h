#pragma once
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterAbility.h"

namespace qm {

/// A skill of an infected character: used at a key, it works for a while and then has to cool down.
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

    /// Half a cooldown passes before the first use. The HUD shows it to whom it follows.
    void showSkill(const std::string& skillName);
    void beginCooldown(bool shown);
    void coolDown(double ms);
    void tip(const std::string& key, const std::string& value = {}, double ms = -1) const;
    static std::string skillKey(); // as the player set it

    double cooldown = 0; // ms
    double duration = 0; // ms
};

} // namespace qm
