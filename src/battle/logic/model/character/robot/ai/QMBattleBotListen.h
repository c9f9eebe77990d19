#pragma once
#include "battle/logic/model/character/robot/ai/QMBattleBotTask.h"

namespace qm {

/// A robot's hearing: reports each enemy that moves nearby.
class QMBattleBotListen : public QMBattleBotTask {
public:
    void init(QMBattleRobotCharacter& bot) override;
    void update(double deltaTime) override;
    void toListenNearby();

    double range = 90000; // squared distance
    double delayTime() const { return _delayTime; }
    void setDelayTime(double ticks) { _delayTime = _delayTimeRest = ticks; }

private:
    double _delayTime = 20, _delayTimeRest = 20; // ticks (50 ms) between checks; `_delayTimeRest`: until the next one
};

} // namespace qm
