#pragma once
#include "battle/logic/model/character/QMBattleNetCharacter.h"

namespace qm {

class SkillNetBase;
class SkillNetSpurt;

/// A remote infected character with its own body and without weapons. Battles don't use this class: when a player is
/// infected, `changeRole` gives the player's `QMBattleNetCharacter` another body.
class QMBattleNetEvilCharacter : public QMBattleNetCharacter {
public:
    explicit QMBattleNetEvilCharacter(const Ref<IQMBattlePlayer>& belongTo);
    ~QMBattleNetEvilCharacter() override;

    // --- Lives ---------------------------------------------------------------------------------------------------
    void born(); // called after a human has turned into this character
    void reborn(const Vector3& pos, double rotateZ, int32_t weaponID, int32_t hp, int32_t armor) override;
    void die(const std::string& animType) override;
    void initHp(int32_t hp) { maxHp = this->hp = hp; }
    void initArmor(int32_t armor) { maxArmor = armor, this->armor = armor; }
    void evilAbilityUpgrade(int32_t, int32_t, int32_t) override {}
    void changeSide() override;

    void initNameplate();
    // The skins are direct children of `model` here, not of `tpModel` as in other characters.
    void startInvincibility() override { wear(model, invincibleMaterial); }
    void endInvincibility() override { wear(model, tpMaterial); }

    const Ref<SkillNetBase>& skill() const { return _skill; }
    bool isUsingSkill = false;

protected:
    void disposeModel() override;
    void disposeWeapons() override {}

private:
    Ref<SkillNetBase> _skill;
    Ref<SkillNetSpurt> _generalSkill;
};

} // namespace qm
