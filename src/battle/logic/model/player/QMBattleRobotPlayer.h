#pragma once
#include "battle/logic/model/character/robot/ai/QMBattleBotPalyerProperty.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"

#include <cmath>

namespace qm {

class QMBattleRobotCharacter;

/// A robot in an offline battle: a remote player whose status units (records of its state) come from its own character.
/// Without a server, it also respawns by itself.
class QMBattleRobotPlayer : public QMBattleNetPlayer {
public:
    static constexpr int32_t PATH_GROUP_NUM = 3; // number of paths for each robot; each life uses a random one

    QMBattleRobotPlayer(std::string xid, std::string bid, std::string accountID);
    ~QMBattleRobotPlayer() override;
    void init(const Ref<PlayerBattleVO>& record) override;
    void update(double deltaTime) override;
    void hitByPlayer(const Ref<HitOne>& hit, const std::string& attacker) override;
    void tryReborn(double deltaTime);

    Ref<QMBattleRobotCharacter> robotCharacter() const;

    int32_t liansha() const { return _liansha; } // kills in a row
    void setLiansha(int32_t count);
    void resetLianshaTimer() { _lianshaTimer = 100; }

    QMBattleBotPalyerProperty property; // start position, path and sight of its character

private:
    void chooseWay();

    int32_t _robotIndex = 0;
    int32_t _liansha = 1;
    double _lianshaTimer = NAN; // units of 50 ms until the kill streak ends; NaN: no kill yet
    double _rebornCountdown = -1;
};

} // namespace qm
