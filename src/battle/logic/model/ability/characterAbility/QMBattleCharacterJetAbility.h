/*
 * Declares a skill whose use only sends a request to the server, while start does the actual
 * throw.
 */
#pragma once
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterSkillAbility.h"

namespace qm {

struct EvilJetB;
class QMBattleEvilJetWeapon;

/// Makes an infected character spit a projectile that bursts.
class QMBattleCharacterJetAbility : public QMBattleCharacterSkillAbility {
public:
    explicit QMBattleCharacterJetAbility(const Ref<QMBattleCharacter>& character);
    ~QMBattleCharacterJetAbility() override;

    void init() override;
    void start() override;
    void update(double deltaTime) override;
    void dispose() override;
    void jet(const Ref<EvilJetB>& /*data*/) {}

    // Null before init and after dispose; canStart refuses while it is null.
    Ref<QMBattleEvilJetWeapon> weapon;

protected:
    bool canStart() const override;
    void use() override { request(); }
};

} // namespace qm
