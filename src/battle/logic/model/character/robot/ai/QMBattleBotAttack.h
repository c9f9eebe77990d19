#pragma once
#include "battle/logic/model/character/robot/ai/QMBattleBotSight.h"
#include "battle/logic/model/character/robot/ai/QMBattleBotTask.h"

#include <optional>
#include <string>

namespace qm {

/// Whom a robot aims at.
struct QMBattleBotAim {
    std::string type; // "local" or "net"
    std::string id;   // battle id
    double tx = 0, ty = 0, tz = 0;
    int32_t hp = 0;
    bool invincible = false;
    std::string hw; // the part hit, "" for a miss
};

/// Fires at an enemy in bursts until the weapon is empty or nobody is in view.
class QMBattleBotAttack : public QMBattleBotTask {
public:
    void init(QMBattleRobotCharacter& bot) override;
    void start();
    void update(double deltaTime) override;
    void quit() override;
    void turnToDir(double desDir);

    // --- Chances to hit, by band of distance (-1 beyond all) and distance ----------------------------------------
    static double baotouRateCal(int32_t index, double dis); // the head
    static double bodyRateCal(int32_t index, double dis);
    static int32_t disToIndexA(double dis); // bands of the head
    static int32_t disToIndexB(double dis); // ... of the body

private:
    using Seen = QMBattleBotSight::Seen;
    void burst(double deltaTime);
    void rollReload(double deltaTime);
    void attackAim(double apRdNum);
    Ref<IQMBattlePlayer> target() const;
    Seen reaim(double& direction);
    void shoot(double apRdNum, const Seen& seen);
    std::string drawHit(const Seen& seen) const;
    bool findAttackAim();

    QMBattleBotSight _sight;

    std::optional<QMBattleBotAim> _attachAim;
    double _disToEnemy = 0;
    double _fireTime = 12;         // ticks of a cycle in which it fires
    double _watchTimeTest = -1;    // ticks left of the cycle
    double _apRdNum = 0;           // where this cycle's misses go
    double _fireTimer = 0;         // ms until it may have to reload
    double _weaponFireTimer = 300; // ticks until it takes another weapon
    QMBattleBotTurn _turn;
};

} // namespace qm
