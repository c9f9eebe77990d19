#pragma once
#include "battle/logic/model/character/QMBattleNetCharacter.h"
#include "battle/logic/model/character/robot/ai/QMBattleBotAttack.h"
#include "battle/logic/model/character/robot/ai/QMBattleBotListen.h"
#include "battle/logic/model/character/robot/ai/QMBattleBotPathAttack.h"
#include "battle/logic/model/character/robot/ai/QMBattleBotPathBack.h"
#include "battle/logic/model/character/robot/ai/QMBattleBotPause.h"
#include "battle/logic/model/character/robot/ai/QMBattleBotStatus.h"
#include "battle/logic/model/character/robot/ai/QMBattleBotTurnDir.h"
#include "battle/logic/model/character/robot/ai/QMBattleBotWatch.h"

namespace qm {

class QMBattleRobotPlayer;
struct BulletHit;

/// A robot's character. It sees, hears and feels enemies, and works through a stack of tasks. Like a remote player's
/// client, it writes status units (records of its state), which its player then plays back.
class QMBattleRobotCharacter : public QMBattleNetCharacter {
public:
    explicit QMBattleRobotCharacter(const Ref<IQMBattlePlayer>& player);
    ~QMBattleRobotCharacter() override;

    void init(const Ref<PlayerBattleVO>& playerBattleVO) override;
    void reborn(const Vector3& pos, double rotateZ, int32_t weaponID, int32_t hp, int32_t armor) override;
    void update(double deltaTime) override;
    Ref<QMBattleRobotPlayer> player() const;

    // --- Senses; directions are headings as in `QMBattleBotStatus` -----------------------------------------------
    void seeAEnemy(double dirEnemy);
    void hearAEnemy(double dirEnemy);
    void feelAEnemy(const std::string& fromXAddr); // called after a hit; `fromXAddr`: address of the shooter
    bool watchSwitch = false, listenSwitch = false, feelSwitch = false;
    bool beijizhong = false; // whether it is being hit

    // --- Used by the robot's tasks -------------------------------------------------------------------------------
    QMBattleBotStatus status;
    bool canFire() const { return _canFire; }
    void setCurrentTaskComplete(bool complete) { _currentTaskComplete = complete; }
    void setMoveForward(bool on) { _moveForward = on; }
    void setMoveBackward(bool on) { _moveBackward = on; }
    QMBattleBotPathAttack& botPath() { return _pathAttack; }
    /// Returns the position that the robot reaches in this update if no waypoint stops it. Also updates `direction` and
    /// `isMoving`.
    Vector3 calcTargetPos(double deltaTime);
    void calculateHit(const QMBattleBotAim& hitWhat, BulletHit& normalHitPropose);
    void trajectoryEffect(const QMBattleBotAim& hitWhat, bool hit, double apRdNum);
    void rengLei(); // throws its grenade
    void changeNextWeapon();
    bool readyToThrow() const;
    void reloadComplete();

private:
    static constexpr int32_t STATE_SYNC_FREQ = 50; // ms

    void initTasks();
    void think(double deltaTime);
    void reload(double deltaTime);
    void chooseTask();
    void walkOn();
    void updateSquat(double deltaTime);
    void syncStatus();
    void sendStatusUnit(int32_t now);
    void playShot();
    Ref<PackageVO> secondPackage() const;

    QMBattleBotWatch _watch;
    QMBattleBotListen _listen;
    QMBattleBotPathAttack _pathAttack;
    QMBattleBotPathBack _pathBack;
    QMBattleBotPause _pause;
    QMBattleBotTurnDir _turnDir;
    QMBattleBotAttack _attack;

    enum class Task { pathAttack, pathBack, pause, turntodir, attack };
    QMBattleBotTask& taskOf(Task task);
    void interrupt(std::initializer_list<Task> tasks);
    std::vector<Task> _taskStack; // remaining tasks; the next one is at the end
    Task _currentTask = Task::pathAttack, _prePathTask = Task::pathAttack;
    bool _currentTaskComplete = false;

    bool _canFire = true;
    bool _moveForward = false, _moveBackward = false;
    double _squatDownLength = 0;
    // The next two timers run at double speed, because `update` is called twice in each logic step.
    double _huanzidanStatusTimer = 0; // remaining ms of the reload
    double _startTaskDelay = 25;      // ticks of 50 ms before the robot begins to act
    int32_t _lastSuSyncTime = 0;      // battle time of the last status unit, in ms
    double _nextShotTime = 0;         // battle time from which another shot may be shown, in ms
};

} // namespace qm
