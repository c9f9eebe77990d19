#pragma once
#include "battle/logic/model/character/robot/ai/QMBattleBotSight.h"
#include "battle/logic/model/character/robot/ai/QMBattleBotTask.h"

#include <optional>
#include <string>

namespace qm {

/// The target of a robot.
struct QMBattleBotAim {
    std::string type; // "local" or "net"
    std::string id;   // broadcast id
    double tx = 0, ty = 0, tz = 0;
    int32_t hp = 0;
    bool invincible = false;
    std::string hw; // the part of the body that was hit; "" for a miss
};

/// Fires at an enemy in bursts until the robot must reload or sees nobody.
class QMBattleBotAttack : public QMBattleBotTask {
public:
    void init(QMBattleRobotCharacter& bot) override;
    void start();
    void update(double deltaTime) override;
    void quit() override;
    void turnToDir(double desDir);

    // --- Chances to hit; `index`: number of the distance range, -1 beyond the last one ---------------------------
    static double baotouRateCal(int32_t index, double dis); // the chance to hit the head
    static double bodyRateCal(int32_t index, double dis);
    static int32_t disToIndexA(double dis); // number of the distance range, for hits on the head
    static int32_t disToIndexB(double dis); // number of the distance range, for hits on the body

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
    // The timers run at double speed, because robots are updated twice in each logic step.
    double _fireTime = 12;         // length of a burst, in ticks of 50 ms
    double _watchTimeTest = -1;    // ticks until the current or next burst ends
    double _apRdNum = 0;           // random number: on which side of the enemy a missed shot passes
    double _fireTimer = 0;         // ms until the next random decision whether to reload
    double _weaponFireTimer = 300; // ticks until the robot changes its weapon
    QMBattleBotTurn _turn;
};

} // namespace qm
