#pragma once
#include "battle/logic/model/character/robot/ai/QMBattleBotSight.h"
#include "battle/logic/model/character/robot/ai/QMBattleBotTask.h"

namespace qm {

/// A robot's sight: reports the first enemy in view.
class QMBattleBotWatch : public QMBattleBotTask {
public:
    void init(QMBattleRobotCharacter& bot) override;
    void update(double deltaTime) override;
    void checkInView();

    double delayTime() const { return _delayTime; }
    void setDelayTime(double ticks) { _delayTime = _delayTimeRest = ticks; }

private:
    double _delayTime = 10, _delayTimeRest = 10; // ticks (50 ms) between checks; `_delayTimeRest`: until the next one
    QMBattleBotSight _sight;
};

} // namespace qm
