#pragma once
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterSkillAbility.h"

namespace qm {

class QMBattleSpeedBuff;

/// A frenzy: faster for a while.
class QMBattleCharacterCrazyAbility : public QMBattleCharacterSkillAbility {
public:
    explicit QMBattleCharacterCrazyAbility(const Ref<QMBattleCharacter>& character);
    ~QMBattleCharacterCrazyAbility() override;

    void init() override;
    void start() override;
    void stop() override;

private:
    Ref<QMBattleSpeedBuff> _speedBuff;
};

} // namespace qm
