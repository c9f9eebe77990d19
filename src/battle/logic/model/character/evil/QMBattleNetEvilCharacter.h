#pragma once
#include "battle/logic/model/character/QMBattleNetCharacter.h"

namespace qm {

class QMBattleNameplateHealth;
class SkillNetBase;
class SkillNetSpurt;

/// A remote infected character: no weapons, but a body of its own.
class QMBattleNetEvilCharacter : public QMBattleNetCharacter {
public:
    explicit QMBattleNetEvilCharacter(const Ref<QMBattleNetPlayer>& player);
    ~QMBattleNetEvilCharacter() override;

    void die(const std::string& animType) override;
    void reborn(const Vector3& pos, double rotateZ, int32_t weaponID, int32_t hp, int32_t armor) override;
    void born();
    void startInvincibility() override;
    void endInvincibility() override;
    void initHp(int32_t hp);
    void initArmor(int32_t armor);
    void evilAbilityUpgrade(int32_t level, int32_t maxHp, int32_t hp) override;
    void changeSide() override;
    void initNameplate();
    void disposeModel() override;
    void disposeWeapons() override {}

    const Ref<SkillNetBase>& skill() const { return _skill; }
    bool isUsingSkill = false;

private:
    Ref<SkillNetBase> _skill;
    Ref<SkillNetSpurt> _generalSkill;
    Ref<QMBattleNameplateHealth> _nameplate;
};

} // namespace qm
