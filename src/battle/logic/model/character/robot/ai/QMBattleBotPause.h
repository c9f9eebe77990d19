#pragma once
#include "battle/logic/model/character/robot/ai/QMBattleBotTask.h"

namespace qm {

/// Lets the robot stand still for a while.
class QMBattleBotPause : public QMBattleBotTask {
public:
    void init(QMBattleRobotCharacter& bot) override;
    void pause(double ticks);
    void update(double deltaTime) override;
    void quit() override;

private:
    double _pauseTime = -1;
};

} // namespace qm
