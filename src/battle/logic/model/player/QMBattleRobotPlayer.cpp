/*
 * Runs a robot on top of the net player's logic, with its own character and its own spawns. While
 * the robot is dead, each update leads to `tryReborn`, which waits, picks a path and builds the
 * spawn record that `reborn` takes. Hits go through the base class unless the robot is invincible.
 */
#include "battle/logic/model/player/QMBattleRobotPlayer.h"

#include "battle/logic/model/character/robot/QMBattleRobotCharacter.h"
#include "battle/logic/QMBattle.h"
#include "config/MapWayPointConfig.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "platform/services/Random.h"
#include "zgamenet/logicServerData/Battle.h"

namespace qm {

QMBattleRobotPlayer::QMBattleRobotPlayer(std::string xid, std::string bid, std::string accountID)
    : QMBattleNetPlayer(std::move(xid), std::move(bid), std::move(accountID)) {}
QMBattleRobotPlayer::~QMBattleRobotPlayer() = default;

void QMBattleRobotPlayer::init(const Ref<PlayerBattleVO>& record) {
    QMBattleNetPlayer::init(record);
    _robotIndex = record->index;
    _character = make<QMBattleRobotCharacter>(Ref(this));
    _character->init(record);
    _character->type = 0; // neither human nor infected before its first life
}

Ref<QMBattleRobotCharacter> QMBattleRobotPlayer::robotCharacter() const {
    return _character.as<QMBattleRobotCharacter>();
}

void QMBattleRobotPlayer::setLiansha(int32_t count) {
    _liansha = count;
    resetLianshaTimer();
}

void QMBattleRobotPlayer::update(double deltaTime) {
    QMBattleNetPlayer::update(deltaTime);
    if (!_character) return;
    // The timer stays below zero after running out, so the streak is held at 1 until the timer is
    // set again.
    if (_lianshaTimer < 0) _liansha = 1;
    else _lianshaTimer -= deltaTime;
    _character->update(deltaTime); // a second update, because robots' speeds and timers are made for two per step
    if (_character->hp <= 0) tryReborn(deltaTime);
}

void QMBattleRobotPlayer::tryReborn(double deltaTime) {
    // Counts only while the robot is dead. From 100 with a `deltaTime` of 40 it goes to 60, 20 and
    // -20, and the fourth call spawns.
    if (_rebornCountdown >= 0) {
        _rebornCountdown -= deltaTime;
        return;
    }
    chooseWay();
    // The countdown is still below zero, so the next step tries again with another random path.
    if (!property.bornPlace) return;
    const Ref<PackageVO> package = _playerBattleVo->packages.getValue("1");
    Ref<PlayerReborn> record = make<PlayerReborn>();
    record->bid = toInt32(_bid);
    record->x = toInt32(property.bornPlace->x);
    record->y = toInt32(property.bornPlace->y);
    record->z = toInt32(property.bornPlace->z);
    record->pk = 1;
    record->wp = package && package->primaryWeapon ? package->primaryWeapon->id : 0;
    record->hp = 100;
    reborn(record);
    _rebornCountdown = 100;
}

void QMBattleRobotPlayer::chooseWay() {
    // Each robot has its own block of paths. If `PATH_GROUP_NUM` were 5, robot 2 with a random
    // value of 0.5 would get 2 * 5 + 2 = 12.
    property.pathIndex = _robotIndex * PATH_GROUP_NUM + toInt32(Random::random() * PATH_GROUP_NUM);
    const auto& places = MapWayPointConfig::instance().bornPosition;
    const size_t path = static_cast<size_t>(property.pathIndex);
    property.bornPlace = path < places.size() ? places[path] : std::optional<Vector3>();
}

void QMBattleRobotPlayer::hitByPlayer(const Ref<HitOne>& hit, const std::string& attacker) {
    // Invincibility stops the damage and the death, but the robot still notices its attacker.
    if (!isInvincible()) QMBattleNetPlayer::hitByPlayer(hit, attacker);
    robotCharacter()->feelAEnemy(attacker);
}

} // namespace qm
