#pragma once
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterSkillAbility.h"

namespace qm {

class QMBattleShieldBuff;
class ShieldEffect;

/// Absorbs a share of the damage and makes the character faster for a while. Others see a shield around it.
class QMBattleCharacterShieldAndSpeedUpAbility : public QMBattleCharacterSkillAbility {
public:
    explicit QMBattleCharacterShieldAndSpeedUpAbility(const Ref<QMBattleCharacter>& character);
    ~QMBattleCharacterShieldAndSpeedUpAbility() override;

    void init() override;
    void start() override;
    void stop() override;
    void deactive() override;
    void dispose() override;

protected:
    void use() override { request(); }

private:
    void stopEffect();

    bool _wasUsed = false;
    Ref<QMBattleSpeedBuff> _speedBuff;
    Ref<QMBattleShieldBuff> _shieldBuff;
    Ref<ShieldEffect> _effect;
};

} // namespace qm
