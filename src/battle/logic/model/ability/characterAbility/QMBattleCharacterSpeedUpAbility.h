/*
 * Declares a skill that speeds its character up for a while, with one buff that init() creates and
 * start() adds again at each use.
 */
#pragma once
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterSkillAbility.h"

namespace qm {

class QMBattleSpeedBuff;

class QMBattleCharacterSpeedUpAbility : public QMBattleCharacterSkillAbility {
public:
    explicit QMBattleCharacterSpeedUpAbility(const Ref<QMBattleCharacter>& character);
    ~QMBattleCharacterSpeedUpAbility() override;

    void init() override;
    void start() override;
    void stop() override;
    void deactive() override;

private:
    Ref<QMBattleSpeedBuff> _speedBuff;
};

} // namespace qm
