#pragma once
#include "battle/logic/model/character/robot/ai/QMBattleBotPath.h"

namespace qm {

/// Advances: follows the path's waypoints in their order, and looks for enemies.
class QMBattleBotPathAttack : public QMBattleBotPath {
public:
    void restart() override;
    void recoverLastState(int32_t cur, int32_t tar, double disToTarget) override;

protected:
    int32_t successor(int32_t point) const override;
    double turnAway(int32_t point) const override;
    void adjustActionStatus() override;
};

} // namespace qm
