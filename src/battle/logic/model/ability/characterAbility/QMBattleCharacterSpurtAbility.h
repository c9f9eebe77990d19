#pragma once
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterSkillAbility.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponHitWhatContent.h"

namespace qm {

/// A dash that ends with a blow, in front of the first enemy or obstacle.
class QMBattleCharacterSpurtAbility : public QMBattleCharacterSkillAbility {
public:
    using QMBattleCharacterSkillAbility::QMBattleCharacterSkillAbility;

    void init() override;
    void start() override;
    void stop() override;
    void deactive() override;
    void update(double deltaTime) override;

    /// Shortens the dash to the part up to the first obstacle or character.
    void predictPath(Vector3& way) const;
    void setupHitProposeEvil(const HitRecords& hits, int32_t attackType = 0);

protected:
    bool canStart() const override;

private:
    static constexpr double STRIKE_TIME = 1200; // ms

    void strike();
    void proposeHits();

    Ref<QMBattleSpeedBuff> _speedBuff;
    double _spurtTimer = 0; // remaining time of the dash, in units of 50 ms
    double _strikeTimer = 0;
};

} // namespace qm
