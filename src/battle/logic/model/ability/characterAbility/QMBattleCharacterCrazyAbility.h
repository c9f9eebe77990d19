#pragma once
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterSkillAbility.h"

namespace qm {

/// A frenzy: makes an infected character faster for a while.
class QMBattleCharacterCrazyAbility : public QMBattleCharacterSkillAbility {
public:
    using QMBattleCharacterSkillAbility::QMBattleCharacterSkillAbility;

    void init() override;
    void start() override;
    void stop() override;
    void deactive() override;

private:
    Ref<QMBattleSpeedBuff> _speedBuff;
};

} // namespace qm
