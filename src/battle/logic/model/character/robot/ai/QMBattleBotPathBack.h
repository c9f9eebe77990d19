#pragma once
#include "battle/logic/model/character/robot/ai/QMBattleBotPath.h"

namespace qm {

/// Retreats along a path: passes its waypoints in reverse order, walking backwards instead of turning round.
class QMBattleBotPathBack : public QMBattleBotPath {
public:
    void restart() override;
    void recoverLastState(int32_t cur, int32_t tar, double disToTarget) override;

protected:
    int32_t successor(int32_t point) const override;
    double turnAway(int32_t point) const override;
    void adjustActionStatus() override;
};

} // namespace qm
