/*
 * Runs a robot's attack as a cycle of pauses and bursts, with timers that decide when to change
 * weapon or reload. Each `update` either continues a turn or advances these timers. Within a
 * burst, `attackAim` checks the target afresh, then turns, shoots, throws a grenade or looks for
 * another enemy. Hits are drawn at random by distance and go to the robot controller as proposals.
 * `start` must run before an attack's updates, and `quit` reports its end to the robot.
 */
#include "battle/logic/model/character/robot/ai/QMBattleBotAttack.h"

#include "battle/logic/battle/QMRobotBattle.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleRobotController.h"
#include "battle/logic/model/character/robot/QMBattleRobotCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleRobotPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/GeometryUtil.h"
#include "platform/scene/Node3D.h"
#include "platform/services/Random.h"
#include "zgamenet/logicServerData/Hit.h"

namespace qm {

static constexpr double AttackAngle = 30; // the robot fires at enemies up to this many degrees from its view
// The robot attacks in cycles of `FireDelayTime` ticks (50 ms): it pauses, then fires for `FireTime` ticks at close
// range, or for fewer ticks at longer range.
static constexpr double FireDelayTime = 16, FireTime = 14;
static constexpr double FireTimeDistanceStep = 1.5; // the robot fires this many ticks less in each farther range
static constexpr double FireReloadDelay = 5000;     // ms between two random decisions whether to reload
static constexpr double WeaponDelay = 300;          // ticks of 50 ms between two changes of weapon
// `HitRate` is the chance that an update within a burst aims and acts at all, not that a shot
// hits; `drawHit` settles that.
static constexpr double HitRate = 0.3, SquatRate = 0.3, ReloadRate = 0.2;

// --- Course of the attack ----------------------------------------------------------------------------------------

void QMBattleBotAttack::init(QMBattleRobotCharacter& bot) {
    QMBattleBotTask::init(bot);
    _attachAim.reset();
    _turn.stop();
}

void QMBattleBotAttack::start() {
    _bot->watchSwitch = _bot->feelSwitch = _bot->listenSwitch = false;
    _bot->setMoveForward(false);
    _bot->setMoveBackward(false);
    _bot->status.isSquatingDown = Random::random() < SquatRate;
    _fireTimer = FireReloadDelay;
    _turn.stop();
    // With no time left, the first `burst` only draws a number and begins a full cycle, so an
    // attack opens with the pause.
    _watchTimeTest = -1;
}

void QMBattleBotAttack::quit() {
    _bot->watchSwitch = _bot->feelSwitch = _bot->listenSwitch = true;
    _bot->status.isFiring = false;
    _bot->setCurrentTaskComplete(true);
}

void QMBattleBotAttack::turnToDir(double desDir) { _turn.plan(_bot->status.rotZ, desDir); }

void QMBattleBotAttack::update(double deltaTime) {
    // The weapon, burst and reload timers stand still during a turn, so turning doesn't use up a
    // burst.
    if (_turn.isTurning()) {
        _turn.update(deltaTime, _bot->status.rotZ);
        return;
    }
    if (_weaponFireTimer >= 0) {
        _weaponFireTimer -= deltaTime;
    } else {
        _bot->changeNextWeapon();
        _weaponFireTimer = WeaponDelay;
    }
    burst(deltaTime);
    rollReload(deltaTime);
}

// `_watchTimeTest` counts down from 16; the robot waits while it is above `_fireTime` and may
// shoot after that. A `_fireTime` of 14 gives 2 ticks of pause and 14 of fire.
void QMBattleBotAttack::burst(double deltaTime) {
    if (_watchTimeTest > _fireTime) {
        _watchTimeTest -= deltaTime;
        _bot->status.isFiring = false;
    } else if (_watchTimeTest > 0) {
        _watchTimeTest -= deltaTime;
        if (Random::random() < HitRate) attackAim(_apRdNum);
    } else {
        _apRdNum = Random::random();
        _watchTimeTest = FireDelayTime;
    }
}

void QMBattleBotAttack::rollReload(double deltaTime) {
    if (_fireTimer > 0) {
        _fireTimer -= QMBattle::deltaMilisecondFloat(deltaTime);
    } else if (Random::random() < ReloadRate) {
        _bot->status.isReloading = true;
        quit();
    } else {
        _fireTimer = FireReloadDelay;
    }
}

// --- Choosing a target and aiming --------------------------------------------------------------------------------

void QMBattleBotAttack::attackAim(double apRdNum) {
    QMBattleBotStatus& status = _bot->status;
    // Both `reaim` and `findAttackAim` look through `_sight`, so it must be moved to the robot's
    // present place first.
    _sight.place(status);
    double direction = 0;
    const Seen seen = reaim(direction);
    if (!seen) {
        // The old target must go first, because `findAttackAim` reports success by whether
        // `_attachAim` is set. A new target is not shot at before a later call.
        _attachAim.reset();
        if (!findAttackAim()) quit();
    } else if (std::abs(status.rotZ - direction) > AttackAngle) {
        turnToDir(direction);
        status.isFiring = false;
    } else if (_bot->canFire() && !_bot->readyToThrow()) {
        status.isFiring = true;
        status.rotZ = direction;
        shoot(apRdNum, seen);
    } else if (_bot->readyToThrow()) {
        _bot->rengLei();
    } else {
        _bot->isFiring = false;
        _bot->rotateZ = direction;
    }
}

/// The player at whom the robot aims; null if dead or no longer an enemy.
Ref<IQMBattlePlayer> QMBattleBotAttack::target() const {
    if (!_attachAim) return {};
    const Ref<IQMBattlePlayer> player = QMBattle::getInstance()->playerController->getPlayerByBid(_attachAim->id);
    const Ref<QMBattleCharacter> character = player ? player->character() : nullptr;
    // `reaim` reads the model's position without a check of its own, so a character without a
    // model must not count as a target.
    const bool foe = character && character->model && character->hp > 0 && player->team() != _bot->player()->team();
    return foe ? player : nullptr;
}

// Sets `direction` and `_disToEnemy` even if the enemy is hidden, but refreshes the aim only if it
// is in sight. Without a valid target, `direction` keeps the caller's value.
QMBattleBotSight::Seen QMBattleBotAttack::reaim(double& direction) {
    const Ref<IQMBattlePlayer> player = target();
    if (!player) return {};
    const Ref<QMBattleCharacter> character = player->character();
    const Vector3 feet = character->model->position(), place{_bot->status.posX, _bot->status.posY};
    direction = QMBattleBotSight::headingTo(place, feet);
    _disToEnemy = GeometryUtil::horizontalDistance(place, feet);
    const Seen seen = _sight.look(feet + QMBattleBotSight::CHEST);
    if (seen) {
        _attachAim->tx = feet.x, _attachAim->ty = feet.y, _attachAim->tz = feet.z;
        _attachAim->hp = character->hp;
        _attachAim->invincible = player->isInvincible();
    }
    return seen;
}

bool QMBattleBotAttack::findAttackAim() {
    QMBattleBotSight::eachEnemy(_bot->player()->team(), [&](const Ref<IQMBattlePlayer>& enemy, const Vector3& feet) {
        const Ref<QMBattleCharacter> character = enemy->character();
        if (character->hp <= 0 || !_sight.look(feet + QMBattleBotSight::CHEST)) return false;
        const bool local = enemy == QMBattle::getInstance()->playerController->localPlayer;
        _attachAim = {local ? "local" : "net", enemy->bid(), feet.x, feet.y, feet.z, character->hp};
        return true;
    });
    return _attachAim.has_value();
}

// --- Shots -------------------------------------------------------------------------------------------------------

void QMBattleBotAttack::shoot(double apRdNum, const Seen& seen) {
    const int32_t band = disToIndexA(_disToEnemy);
    // Ranges 0 to 3 give 14, 12.5, 11 and 9.5 ticks. The new length counts at once: if 13 ticks
    // are left when it drops to 9.5, the robot pauses again until 9.5 are left.
    _fireTime = band < 0 ? FireTimeDistanceStep : FireTime - FireTimeDistanceStep * band;
    _attachAim->hw = drawHit(seen);
    const bool hit = !_attachAim->hw.empty();
    if (hit && !_attachAim->invincible) {
        auto proposal = make<BulletHit>();
        proposal->fID = toInt32(_bot->player()->bid());
        _bot->calculateHit(*_attachAim, *proposal);
        QMRobotBattle::getInstance()->robotController->handleSetHitPropose(proposal);
    }
    _bot->trajectoryEffect(*_attachAim, hit, apRdNum);
}

// One draw serves both tests, so a visible head turns some body hits into head hits without
// raising the total chance. At distance 400 and level 1 the limits are 0.075 and 0.35: a draw of
// 0.05 hits the head, 0.2 the body, and 0.5 misses.
std::string QMBattleBotAttack::drawHit(const Seen& seen) const {
    const double level = QMRobotBattle::getInstance()->robotController->getLevelParam(), drawn = Random::random();
    if (seen.head && drawn < baotouRateCal(disToIndexA(_disToEnemy), _disToEnemy) * level) return "tou";
    if (drawn < bodyRateCal(disToIndexB(_disToEnemy), _disToEnemy) * level) return "shangbanshen";
    return "";
}

namespace {
/// A range of distances, up to `distance`. Within it, the chance to hit is `falling` * (actual distance) + `base`.
struct Band {
    double distance, falling, base;
};
constexpr Band headBands[] = {{300, 0, 0}, {500, -0.00025, 0.175}, {1000, -0.00008, 0.09}, {3000, -0.0000045, 0.0145}};
constexpr Band bodyBands[] = {{200, -0.001, 0.6}, {500, -0.0005, 0.55}, {1000, -0.0002, 0.4}, {3000, -0.00005, 0.25}};

// Limits are exclusive: for the head, 300 already belongs to range 1, and 3000 gives -1, for which
// `rateOf` returns 0.
int32_t bandOf(const Band (&bands)[4], double distance) {
    for (int32_t i = 0; i < 4; ++i)
        if (distance < bands[i].distance) return i;
    return -1;
}
double rateOf(const Band (&bands)[4], int32_t index, double distance) {
    return index < 0 || index > 3 ? 0 : bands[index].falling * distance + bands[index].base;
}
} // namespace

// The two numberings differ, so an index fits only its own rate function: distance 250 is range 0
// for the head but 1 for the body.
int32_t QMBattleBotAttack::disToIndexA(double dis) { return bandOf(headBands, dis); }
int32_t QMBattleBotAttack::disToIndexB(double dis) { return bandOf(bodyBands, dis); }
double QMBattleBotAttack::baotouRateCal(int32_t index, double dis) { return rateOf(headBands, index, dis); }
double QMBattleBotAttack::bodyRateCal(int32_t index, double dis) { return rateOf(bodyBands, index, dis); }

} // namespace qm
