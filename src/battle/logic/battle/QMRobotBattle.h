#pragma once
#include "battle/logic/QMBattle.h"

namespace qm {

class QMBattleRobotController;

/// A new player's battle against robots, played without a game server.
class QMRobotBattle : public QMBattle {
public:
    static Ref<QMRobotBattle> getInstance() { return instanceOf<QMRobotBattle>(); }
    static Ref<QMRobotBattle> creatNewInstance();

    QMRobotBattle();
    ~QMRobotBattle() override;
    void init(const Ref<RoomVO>& room, const HashMap<Ref<PlayerBattleVO>>& players,
              const Ref<ToolConfig>& userToolData) override;
    void quit() override;

    Ref<QMBattleRobotController> robotController;
};

} // namespace qm
