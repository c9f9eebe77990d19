/*
 * Lets a computer-controlled player act. Its decisions change `status`, which `syncStatus`
 * regularly sends as a status unit for the base class to play back like a remote player's; the
 * model therefore lags behind `status`. In each step the senses run first and may stack new tasks,
 * then `chooseTask` picks one and that task is updated. With nothing else to do the robot walks a
 * path: `pathAttack` while it can fire, `pathBack` while it reloads. The tasks act through the
 * methods at the end, which compute movement and damage, change weapons, throw grenades and show
 * shots.
 */
#include "battle/logic/model/character/robot/QMBattleRobotCharacter.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponFireAbility.h"
#include "battle/logic/model/effect/QMBattleTrajectoryEffect.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleRobotPlayer.h"
#include "battle/logic/model/weapon/calculator/Launch.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/PoolUtil.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/WeaponCoefficientVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "platform/scene/Node3D.h"
#include "platform/services/Random.h"
#include "zgamenet/logicServerData/Hit.h"

namespace qm {

// In degrees, as the angles in `status` are; `sendStatusUnit` turns them into radians.
static constexpr double LEVEL_PITCH = 270;

QMBattleRobotCharacter::QMBattleRobotCharacter(const Ref<IQMBattlePlayer>& player) : QMBattleNetCharacter(player) {}
QMBattleRobotCharacter::~QMBattleRobotCharacter() = default;

Ref<QMBattleRobotPlayer> QMBattleRobotCharacter::player() const { return castTo<QMBattleRobotPlayer>(belongTo()); }

// --- Lives -------------------------------------------------------------------------------------------------------

void QMBattleRobotCharacter::init(const Ref<PlayerBattleVO>& playerBattleVO) {
    QMBattleNetCharacter::init(playerBattleVO);
    initTasks();
}

void QMBattleRobotCharacter::initTasks() {
    _watch.init(*this);
    _listen.init(*this);
    for (Task task : {Task::pathAttack, Task::pathBack, Task::pause, Task::turntodir, Task::attack})
        taskOf(task).init(*this);
    _currentTask = _prePathTask = Task::pathAttack;
    _currentTaskComplete = false;
}

void QMBattleRobotCharacter::reborn(const Vector3& pos, double rotateZ, int32_t weaponID, int32_t hp, int32_t armor) {
    QMBattleNetCharacter::reborn(pos, rotateZ, weaponID, hp, armor);
    rotateX = LEVEL_PITCH;
    // `status` has to match the place of rebirth: otherwise the next status unit would take the
    // robot back to where it died.
    status = {};
    status.posX = pos.x, status.posY = pos.y, status.posZ = pos.z;
    status.rotX = LEVEL_PITCH, status.rotZ = rotateZ;
    _squatDownLength = 0;
    _moveForward = _moveBackward = false;

    const int32_t way = player()->property.pathIndex;
    _pathAttack.reloadPathWayPoint(way);
    _pathBack.reloadPathWayPoint(way);
    _pathAttack.restart();
    _currentTask = _prePathTask = Task::pathAttack;
    _currentTaskComplete = false;
    // `update` counts this down by `deltaTime`, not in ms: with a `deltaTime` of 1 the robot
    // thinks from the 21st step on, when the delay is below 0.
    _startTaskDelay = 20;
}

// --- Update, called in each logic step ---------------------------------------------------------------------------

void QMBattleRobotCharacter::update(double deltaTime) {
    QMBattleNetCharacter::update(deltaTime);
    if (_startTaskDelay >= 0) _startTaskDelay -= deltaTime;
    if (hp > 0 && _startTaskDelay < 0) think(deltaTime);
    // Comes after `think`, so that a decision of this step shows at once.
    isFiring = hp > 0 && status.isFiring;
    updateSquat(deltaTime);
    syncStatus();
}

void QMBattleRobotCharacter::think(double deltaTime) {
    if (watchSwitch) _watch.update(deltaTime);
    if (listenSwitch) _listen.update(deltaTime);
    // Read before `reload`, so in the step that ends the reload the robot still counts as unable
    // to fire.
    _canFire = !status.isReloading;
    if (status.isReloading) reload(deltaTime);
    chooseTask();
    taskOf(_currentTask).update(deltaTime);
}

/// Reloads. The robot drops its tasks and retreats meanwhile.
void QMBattleRobotCharacter::reload(double deltaTime) {
    // The senses have already run in this step, so this also drops tasks that they have just
    // stacked. With an empty stack `chooseTask` goes to `walkOn`, which takes the path back as
    // `_canFire` is false.
    _taskStack.clear();
    _currentTaskComplete = true;
    const double passed = QMBattle::deltaMilisecondFloat(deltaTime);
    if (_huanzidanStatusTimer > passed) {
        _huanzidanStatusTimer -= passed;
    } else if (_huanzidanStatusTimer > 0) {
        reloadComplete();
    } else {
        // A timer of 0 means that the reload is only starting. A reload time of 2 s gives 2000 ms;
        // at 40 ms a step, it completes 50 steps later.
        _huanzidanStatusTimer = currentWeapon ? currentWeapon->vo()->animReloadTime * 1000 : 0;
        if (!(_huanzidanStatusTimer > 0)) reloadComplete(); // no weapon, or one without a reload time
    }
}

void QMBattleRobotCharacter::reloadComplete() {
    status.isReloading = status.isFiring = false;
    _huanzidanStatusTimer = 0;
}

// `status.posZ` already includes the squat, so the old depth is added back before the new one is
// taken off. With a `depth` of 60 and a `deltaTime` of 1, `_squatDownLength` goes to 20, then to
// 40, which is over half and becomes 60; standing up goes 40, 20, 0.
void QMBattleRobotCharacter::updateSquat(double deltaTime) {
    setIsSquatingDown(status.isSquatingDown);
    const double depth = sizeHeight - sizeSquatHeight, step = depth * deltaTime / 3;
    status.posZ += _squatDownLength;
    if (status.isSquatingDown && _squatDownLength < depth) {
        _squatDownLength += step;
        if (_squatDownLength > depth * 0.5) _squatDownLength = depth;
    } else if (!status.isSquatingDown && _squatDownLength > 0) {
        _squatDownLength = std::max(0.0, _squatDownLength - step);
    }
    status.posZ -= _squatDownLength;
}

void QMBattleRobotCharacter::syncStatus() {
    const int32_t now = BaseExecutor::battleTime();
    if (now < _lastSuSyncTime + 1.5 * STATE_SYNC_FREQ) return;
    sendStatusUnit(now);
    _lastSuSyncTime = now;
}

/// Writes the robot's state to a status unit and queues it for playback, as if a remote client had sent it.
void QMBattleRobotCharacter::sendStatusUnit(int32_t now) {
    const Ref<StatusUnit> unit = PoolUtil::instance().createStatusUnit();
    // Positions are sent as whole numbers, but `status` keeps the fractions, so the rounding
    // doesn't add up over the steps.
    unit->setExecutorStatus(StatusUnit::CHAPOSX, toInt32(status.posX));
    unit->setExecutorStatus(StatusUnit::CHAPOSY, toInt32(status.posY));
    unit->setExecutorStatus(StatusUnit::CHAPOSZ, toInt32(status.posZ));
    unit->setExecutorStatus(StatusUnit::CHAROTX, GeometryUtil::toRad(status.rotX));
    unit->setExecutorStatus(StatusUnit::CHAROTZ, GeometryUtil::toRad(status.rotZ));
    unit->setExecutorStatus(StatusUnit::RTTTOSERVER, 0);
    unit->setExecutorStatus(StatusUnit::CHARELOAD, status.isReloading);
    unit->setExecutorStatus(StatusUnit::CHAMOVESLOWLY, status.isMovingSlowly);
    for (const int slot : {StatusUnit::CHAONWALL, StatusUnit::CHAONROOF}) unit->setExecutorStatus(slot, false);
    unit->deltaTime = now;
    player()->setGameStateClosure(unit);
}

// --- Tasks -------------------------------------------------------------------------------------------------------

QMBattleBotTask& QMBattleRobotCharacter::taskOf(Task task) {
    switch (task) {
    case Task::pathAttack: return _pathAttack;
    case Task::pathBack: return _pathBack;
    case Task::pause: return _pause;
    case Task::turntodir: return _turnDir;
    case Task::attack: return _attack;
    }
    throw RangeError("unknown task");
}

// A running path is checked in every step, since the robot may have to turn round for a reload;
// any other running task goes on until it is complete. A complete task gives way to the top of
// `_taskStack` or, if that is empty, to a path.
void QMBattleRobotCharacter::chooseTask() {
    const bool onPath = _currentTask == Task::pathAttack || _currentTask == Task::pathBack;
    if (_currentTaskComplete ? _taskStack.empty() : onPath) return walkOn();
    if (!_currentTaskComplete) return;
    taskOf(_currentTask).quit();
    _currentTask = _taskStack.back();
    _taskStack.pop_back();
    _currentTaskComplete = false;
    // The other stacked tasks got their settings when they were stacked; the attack starts only
    // here, after the turn towards the enemy.
    if (_currentTask == Task::attack) _attack.start();
}

void QMBattleRobotCharacter::walkOn() {
    const Task wanted = _canFire ? Task::pathAttack : Task::pathBack;
    if (_currentTask == wanted) return;
    QMBattleBotPath &path = _canFire ? static_cast<QMBattleBotPath&>(_pathAttack) : _pathBack,
                    &other = _canFire ? static_cast<QMBattleBotPath&>(_pathBack) : _pathAttack;
    // An interrupted path goes on from its own saved state. When the direction changes, the path
    // takes over the points and distance of the other one, along which the robot has just walked.
    if (_prePathTask == wanted) path.recoverLastState2();
    else path.recoverLastState(other.targetPoint(), other.currentPoint(), other.getDisLastMove());
    _currentTask = _prePathTask = wanted;
}

/// Interrupts the current task. Of the new tasks, the last one is done first.
void QMBattleRobotCharacter::interrupt(std::initializer_list<Task> tasks) {
    // The interrupted task isn't stacked; `walkOn` resumes a path once the stack is empty. Older
    // tasks stay below the new ones: with `pause` stacked, adding `{attack, turntodir}` leads to
    // turn, attack, pause.
    _currentTaskComplete = true;
    _taskStack.insert(_taskStack.end(), tasks);
}

void QMBattleRobotCharacter::seeAEnemy(double dirEnemy) {
    interrupt({Task::attack, Task::turntodir});
    _turnDir.turnToDir(dirEnemy);
}

// Turns to the sound and waits there; unlike `seeAEnemy` it stacks no attack.
void QMBattleRobotCharacter::hearAEnemy(double dirEnemy) {
    interrupt({Task::pause, Task::turntodir});
    _turnDir.turnToDir(dirEnemy);
    _pause.pause(20);
}

void QMBattleRobotCharacter::feelAEnemy(const std::string& fromXAddr) {
    if (!feelSwitch) return;
    const QMBattlePlayerController& players = *QMBattle::getInstance()->playerController;
    Ref<IQMBattlePlayer> shooter;
    if (players.isLocalPlayerByXid(fromXAddr)) shooter = players.localPlayer;
    else shooter = players.getNetPlayerByXid(fromXAddr);
    const Ref<QMBattleCharacter> character = shooter ? shooter->character() : nullptr;
    // An unknown shooter, or one without a model, gives no direction to turn to.
    if (!character || !character->model) return;
    interrupt({Task::turntodir});
    _turnDir.turnToDir(QMBattleBotSight::headingTo({status.posX, status.posY}, character->model->position()));
}

// --- Actions that the robot's tasks use --------------------------------------------------------------------------

Vector3 QMBattleRobotCharacter::calcTargetPos(double deltaTime) {
    const double heading = GeometryUtil::toRad(status.rotZ);
    // A heading of 0 points down the y axis, (0, -1); 90 degrees give (1, 0).
    direction = {std::sin(heading), -std::cos(heading), 0};
    double speed = runSpeed;
    if (isSquatingDown()) speed *= squatMoveCoefficient;
    else if (isMovingSlowly) speed *= characterVO->slowMoveCoefficient;
    const double weight = currentWeapon ? currentWeapon->vo()->weight : 0;
    // Only weight above `standardBurden` slows the robot: 30 with a standard of 20 and a `burden`
    // of 100 leaves 90% of the speed.
    if (weight > standardBurden) speed *= 1 - (weight - standardBurden) / burden;
    // The difference of the flags is 1, 0 or -1: forwards, no movement or backwards.
    const double way = speed * 0.5 * deltaTime * (_moveForward - _moveBackward);
    setIsMoving(_moveForward || _moveBackward);
    return Vector3{status.posX, status.posY, status.posZ} + direction * way;
}

/// The package from which the robot takes its weapons: the second one.
Ref<PackageVO> QMBattleRobotCharacter::secondPackage() const {
    return belongTo()->playerBattleInfo()->packages.getValueAtIndex(1);
}

void QMBattleRobotCharacter::changeNextWeapon() {
    const Ref<PackageVO> package = secondPackage();
    if (!package) return;
    const Ref<WeaponVO>& next = Random::random() < 0.5 ? package->secondaryWeapon : package->grenade;
    // If the chosen weapon is missing, the robot keeps the one it has.
    if (next) changeWeapon(next->id);
}

// `rengLei` relies on this: it needs the grenade in hand and the second package.
bool QMBattleRobotCharacter::readyToThrow() const {
    const Ref<PackageVO> package = secondPackage();
    return currentWeapon && package && package->grenade && currentWeapon->vo()->id == package->grenade->id;
}

/// Throws a grenade. There is no server to broadcast the throw, so the message is handled here.
void QMBattleRobotCharacter::rengLei() {
    const WeaponVO& grenade = *currentWeapon->vo();
    Launch launch = Launch::from(*this, grenade.grenadeInitialHeight, grenade.grenadeInitialSpeed + 50);
    launch.round();
    // Starts above the robot itself, not an arm's length ahead of it as `Launch` does.
    launch.place = model->position() + Vector3{0, 0, grenade.grenadeInitialHeight};
    auto message = make<FireInTheHoleReB>();
    message->bid = toInt32(belongTo()->bid());
    launch.write(*message);
    if (const Ref<WeaponVO>& next = secondPackage()->primaryWeapon) message->wp = next->id;
    QMBattle::getInstance()->playerController->handleFireInTheHoleReB(message);
}

// Only proposes a hit by adding it to `normalHitPropose`; the target isn't changed here. Melee
// weapons and those that don't shoot give none.
void QMBattleRobotCharacter::calculateHit(const QMBattleBotAim& hitWhat, BulletHit& normalHitPropose) {
    const Ref<WeaponVO> weapon = currentWeapon ? currentWeapon->vo() : nullptr;
    if (!weapon || WeaponVO::isMeleeWeapon(weapon->id) || !WeaponVO::isShootingWeapon(weapon->id)) return;
    const bool head = hitWhat.hw == "tou", body = hitWhat.hw == "shangbanshen";
    const WeaponCoefficientVO& parts = *weapon->weaponCoefficients;
    const double bonus = head   ? parts.headShotBonus
                         : body ? parts.upBodyShotBonus
                                : parts.lowBodyShotBonus,
                 distance = (Vector3{hitWhat.tx, hitWhat.ty, hitWhat.tz} - model->position()).length();
    // Distance lowers the damage before the bonus applies: 40 - 0.01 * 1000 = 30, and a bonus of 2
    // makes it 60. The next line varies that at random: an `attackingDomain` of 0.5 and a random
    // number of 0.75 give a factor of 1.25, so 75.
    int32_t damage = toInt32((weapon->harmfulness - weapon->attenuation * distance) * bonus);
    damage = toInt32(damage * (1 + (2 * Random::random() - 1) * weapon->attackingDomain));
    damage = toInt32(damage * (1 + damagePromotion / 100));
    // Far away, the attenuation can exceed `harmfulness` and make the damage 0 or negative: no hit
    // then.
    if (damage < 1) return;

    auto hit = make<HitOne>();
    hit->id = toInt32(hitWhat.id);
    hit->hiT = "cha";
    hit->hiW = head ? "head" : body ? "body" : "leg";
    hit->wID = toText(weapon->id);
    hit->ls = player()->liansha();
    hit->dmgHp = damage;
    // Isn't limited to 0: more damage than health gives a negative number.
    hit->hp = hitWhat.hp - damage;
    normalHitPropose.hPR.push(hit);
}

/// Shows a shot, but no more often than the gun can fire. The robot's attacks ignore that limit.
void QMBattleRobotCharacter::playShot() {
    const int32_t now = BaseExecutor::battleTime();
    if (now < _nextShotTime) return;
    // Needs a weapon in hand, which `trajectoryEffect` checks beforehand.
    const Ref<QMBattleWeaponFireAbility> trigger = QMBattleWeaponFireAbility::of(*currentWeapon);
    if (!trigger) return;
    trigger->playShot();
    // At 10 shots a second, the next one can show 100 ms later.
    _nextShotTime = now + 1000 / trigger->firingRate();
}

void QMBattleRobotCharacter::trajectoryEffect(const QMBattleBotAim& hitWhat, bool hit, double apRdNum) {
    if (!currentWeapon || WeaponVO::isMeleeWeapon(currentWeapon->vo()->id)) return;
    playShot();
    // The shot shows whenever the gun's rate allows it, the trajectory in only about half of the
    // calls.
    if (Random::random() <= 0.5) return;
    constexpr double hidden = 400;
    Vector3 end{hitWhat.tx, hitWhat.ty, hitWhat.tz};
    // A miss ends 50 units to one side of the target, chosen by `apRdNum`; a hit is raised by a
    // height that depends on the part hit.
    if (!hit) end += apRdNum < 0.5 ? Vector3{50, 0, 145} : Vector3{-50, 0, 125};
    else if (hitWhat.hw == "tou") end.z += 160;
    else if (hitWhat.hw == "shangbanshen") end.z += 125;
    else end += {50, 0, 125};
    // A squatting robot's shot starts 60 units lower.
    const Vector3 start = model->position() + Vector3{0, 0, isSquatingDown() ? 97.0 : 157.0};
    QMBattleTrajectoryEffect::instance().show(start, end, hidden);
}

} // namespace qm
