/*
 * Wraps a `QMBattleBotTurn` as a robot task: `init` clears it, `turnToDir` plans it and `update`
 * carries it out.
 */
#pragma once
#include "battle/logic/model/character/robot/ai/QMBattleBotTask.h"

namespace qm {

/// Turns on the spot.
class QMBattleBotTurnDir : public QMBattleBotTask {
public:
    void init(QMBattleRobotCharacter& bot) override;
    void turnToDir(double desDir);
    void update(double deltaTime) override;
    void quit() override;

private:
    QMBattleBotTurn _turn;
};

} // namespace qm
