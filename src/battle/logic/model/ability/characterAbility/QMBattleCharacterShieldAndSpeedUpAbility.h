#pragma once
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterSkillAbility.h"

namespace qm {

class QMBattleShieldBuff;
class ShieldEffect;

/// Holds off a share of the damage and is faster for a while. Others see a shield around the character.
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
