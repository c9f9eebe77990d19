// The movement in one sub-step of an update: what keys, jumps and gravity ask for, and how much of it the map and other
// characters allow.
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleMonsterController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterMoveAbility.h"
#include "battle/logic/model/camera/QMBattleFirstPersonCamera.h"
#include "battle/logic/model/character/monster/QMBattleMonsterCharacter.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleMonster.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/calculator/SelfHit.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMCharacterSound.h"
#include "battle/logic/util/GeometryUtil.h"
#include "constants/BattleConstants.h"
#include "mvc/vo/challenge/MonsterVO.h"
#include "mvc/vo/room/RoomSetVO.h"

namespace qm {

namespace {
const Vector3 UP{0, 0, 1};

double squared(double x) { return x * x; }

/// The part of a vector that is perpendicular to a unit vector.
Vector3 beside(const Vector3& v, const Vector3& unit) { return v - unit * v.dot(unit); }

/// Returns the achieved movement along an axis, or 0 if it wasn't requested or goes the opposite way.
double withWish(double achieved, double wished) { return wished == 0 || achieved * wished < 0 ? 0 : achieved; }
} // namespace

// --- Requested movement ------------------------------------------------------------------------------------------

void QMBattleCharacterMoveAbility::calcDisplacement(double deltaTime, Vector3& displacement) {
    const QMBattleCharacter& owner = character();
    _curNormalDir = _curNormalDir.normalised();
    Vector3 forward = beside(owner.direction, _curNormalDir);
    if (!owner.onWall) forward = forward.normalised(); // so that looking up or down doesn't slow the character
    const Vector3 right = beside(Vector3{owner.direction.y, -owner.direction.x, 0}.normalised(), _curNormalDir);

    displacement = {};
    isMoving = false;
    if (freeze) {
    } else if (owner.pullByForce) {
        bePulled(deltaTime, displacement);
    } else if (!_dropsOff) {
        moveWay(FORWARD, forward, deltaTime, displacement);
        moveWay(BACKWARD, -forward, deltaTime, displacement);
        moveWay(LEFTWARD, -right, deltaTime, displacement);
        moveWay(RIGHTWARD, right, deltaTime, displacement);
    }

    if (isJumping) rise(deltaTime, displacement);
    else if (owner.onWall) displacement += _curNormalDir * -std::abs(_fallSpeed * deltaTime);
    else displacement.z = _fallSpeed * deltaTime;
}

void QMBattleCharacterMoveAbility::bePulled(double deltaTime, Vector3& displacement) {
    const QMBattleCharacter& owner = character();
    const Vector3 left = owner.pullTarget - owner.model->position();
    const double way = owner.pullSpeed * deltaTime;
    if (std::abs(left.x) > 10) displacement.x = way * owner.pullDir.x;
    if (std::abs(left.y) > 10) displacement.y = way * owner.pullDir.y;
    isMoving = true;
}

void QMBattleCharacterMoveAbility::moveWay(Way way, const Vector3& along, double deltaTime, Vector3& displacement) {
    const WayState& state = _ways[way];
    const double diagonal = diagonalFactor(way);
    const double control = isJumping || _jumpToFall ? carryJump(way, diagonal, deltaTime, displacement) : 1;
    if (!state.key && state.smooth <= 0) return;
    displacement += along * (character().speed() * deltaTime * state.smooth * diagonal * control);
    isMoving = true;
}

/// The factor that keeps diagonal movement from being faster than straight movement.
double QMBattleCharacterMoveAbility::diagonalFactor(Way way) const {
    const bool alongX = way == LEFTWARD || way == RIGHTWARD;
    const bool across =
        alongX ? _ways[FORWARD].key != _ways[BACKWARD].key : _ways[LEFTWARD].key != _ways[RIGHTWARD].key;
    const WayState& state = _ways[way];
    return state.key && !_ways[opposite(way)].key && state.smooth > 0.707 && across ? 0.707 / state.smooth : 1;
}

/// If the character moved in the direction `way` at take-off, continues that movement until the opposite key is
/// pressed, and returns 0. Otherwise returns the share of its normal speed that the key for `way` gives it in the air.
double QMBattleCharacterMoveAbility::carryJump(Way way, double diagonal, double deltaTime, Vector3& displacement) {
    WayState& state = _ways[way];
    const bool carries =
        way == LEFTWARD ? state.jumpMoving && state.jumpSmooth > 0 : state.jumpMoving || state.jumpSmooth > 0;
    if (!carries) return 0.7;
    if (_ways[opposite(way)].key) {
        state.jumpMoving = false;
        state.jumpSmooth = 0;
    } else {
        const double speed = _jumpMoveSpeed * diagonal * state.jumpSmooth * (state.key ? 1 : 0.7);
        displacement += takeOffDirection(way) * (speed * deltaTime);
    }
    return 0;
}

void QMBattleCharacterMoveAbility::endCarry() {
    for (WayState& way : _ways) way.jumpMoving = false, way.jumpSmooth = 0;
}

Vector3 QMBattleCharacterMoveAbility::takeOffDirection(Way way) const {
    switch (way) {
    case FORWARD: return _jumpDir;
    case BACKWARD: return -_jumpDir;
    case LEFTWARD: return {-_jumpDir.y, _jumpDir.x, 0};
    default: return {_jumpDir.y, -_jumpDir.x, 0};
    }
}

void QMBattleCharacterMoveAbility::rise(double deltaTime, Vector3& displacement) {
    if (_jumpTimer <= 0) {
        isJumping = false;
        _jumpToFall = true;
        displacement.z = _fallSpeed * deltaTime;
        return;
    }
    const int32_t ms = QMBattle::deltaMilisecond(deltaTime);
    const double left = _jumpTimer / character().hangTime * (_jumpTimer <= ms ? 0.5 : 1);
    _jumpToDir = _jumpToDir.normalised();
    displacement += _jumpToDir * (_jumpMaxSpeed * left * ms * _jumpTimer * 0.005);
}

// --- Resulting movement ------------------------------------------------------------------------------------------

double QMBattleCharacterMoveAbility::halfHeight() const {
    return isSquatingDown ? character().sizeSquatHeight / 2 : standingHalfHeight();
}
double QMBattleCharacterMoveAbility::standingHalfHeight() const { return character().sizeHeight / 2 + 2; }

bool QMBattleCharacterMoveAbility::moveCalculate(Vector3 displacement, double deltaTime) {
    const QMBattleCharacter& owner = character();
    QMWorld& world = *QMBattle::getInstance()->world;
    const Vector3 before = owner.model->position();
    const double radiusZ = halfHeight();
    const Vector3 centre = before + Vector3{0, 0, radiusZ};

    bool moving = isMoving;
    if (std::abs(displacement.x) < 0.05 && std::abs(displacement.y) < 0.05) {
        displacement.x = displacement.y = 0;
        moving = false;
    }
    Vector3 destination = centre + displacement;
    if (displacement.length() > 0.01) calcDesWithChas(centre, radiusZ, displacement, destination);

    if (!_collObjKnown) {
        // The movement of all sub-steps of this update together; a fifth is added, because falls accelerate.
        const Vector3 whole = displacement * (1.2 * _updateTime / deltaTime);
        _collObjVec = world.getCollision(centre, whole, owner.sizeLength + 20, owner.sizeWidth + 20, radiusZ + 5);
        _collObjKnown = true;
    }
    const bool wide = radiusZ >= owner.sizeLength;
    const double radius = wide ? owner.sizeWidth : radiusZ;
    _body = {radius, radius, radiusZ};
    world.getCollider(radius, radius, radiusZ)->calculateDestination(centre, displacement, _collObjVec, destination);
    if (isLiftedTooLong(deltaTime, centre, moving && !isJumping ? destination : centre)) destination = centre;
    Vector3 achieved = destination - centre;
    if (wide) slideWide(displacement, radius, radiusZ, achieved);
    destination = {centre.x + achieved.x, centre.y + achieved.y, destination.z};

    const double least = 0.1 * squared(std::min(deltaTime * 3, 1.0)); // squared length below which a move is ignored
    if (achieved.dot(achieved) < least && dropOff(centre, displacement, destination)) {
        achieved = destination - centre;
        moving = false;
    }
    if (achieved.dot(achieved) < least) {
        _dropsOff = false;
        if (_jumpToFall) endCarry();
        if (_canFall) _canFall = !canStand(centre); // the character may have reached ground meanwhile
        // A character that no longer moves may still count as falling, because it rests slightly above the ground.
        // `land` ends the fall here, because this branch returns before the usual call of `land` below.
        if ((owner.isFalling || _jumpToFall) && displacement.z < 0 && !_canFall)
            land(achieved, displacement, deltaTime);
        currentMoveSpeed = {};
        playSteps({}, deltaTime, false);
        return false;
    }
    if (canClimb) climb(centre, displacement, radius, radiusZ);
    _canFall = !canStand(centre);
    land(achieved, displacement, deltaTime);
    // Characters that stand still don't slide down slopes.
    if (_stays && GeometryUtil::horizontalLength(achieved) > 0.01) destination = centre;
    moveTo(destination - Vector3{0, 0, radiusZ}, deltaTime);
    playSteps(achieved, deltaTime, moving);
    return true;
}

/// Whether a walking character has climbed for more than 250 ms on a surface that is too steep to stand on. Near the
/// place of its last `dropOff`, any such climb is too long; otherwise it would climb and drop again and again.
bool QMBattleCharacterMoveAbility::isLiftedTooLong(double deltaTime, const Vector3& from, const Vector3& to) {
    if (!isMoving && !_dropsOff) _droppedAt.reset();
    const bool rises = to.z > from.z && !character().onWall;
    const bool again = rises && _droppedAt &&
                       GeometryUtil::horizontalDistance2(*_droppedAt, from) < squared(2 * character().sizeWidth) &&
                       !canStand(to);
    if (!rises || !(_canFall || again)) {
        _avoidClimbingCnt = 0;
        return false;
    }
    _avoidClimbingCnt += deltaTime;
    return again || _avoidClimbingCnt > 5;
}

/// Drops a character that is stuck on an edge in mid-air, by ignoring the keys that press it against the edge.
bool QMBattleCharacterMoveAbility::dropOff(const Vector3& centre, Vector3& displacement, Vector3& destination) {
    if (isJumping || character().onWall || (displacement.x == 0 && displacement.y == 0)) return false;
    if (!sinks(centre, _collObjVec)) return false;
    displacement.x = displacement.y = 0;
    const Ref<EllipsoidCollider>& collider = QMBattle::getInstance()->world->getCollider(_body.x, _body.y, _body.z);
    collider->calculateDestination(centre, displacement, _collObjVec, destination);
    _droppedAt = centre;
    return _dropsOff = true;
}

/// Whether nothing carries the body, so that a small move down succeeds.
bool QMBattleCharacterMoveAbility::sinks(const Vector3& centre, const std::vector<Ref<Node3D>>& objects) const {
    const Ref<EllipsoidCollider>& collider = QMBattle::getInstance()->world->getCollider(_body.x, _body.y, _body.z);
    Vector3 low;
    collider->calculateDestination(centre, {0, 0, -1}, objects, low);
    if (low.z > centre.z) { // a steep surface has pushed the body up, but the body may still slide down along it
        const Vector3 out = low;
        collider->calculateDestination(out, {0, 0, -3 * (1 + out.z - centre.z)}, objects, low);
    }
    return low.z < centre.z - 0.3;
}

/// Corrects the distance that a body slides along a wall: collisions make it longer than requested or far too short.
void QMBattleCharacterMoveAbility::slideWide(const Vector3& displacement, double radius, double radiusZ,
                                             Vector3& achieved) const {
    const double got = GeometryUtil::horizontalLength(achieved), wished = GeometryUtil::horizontalLength(displacement);
    double factor = 1;
    if (got > wished && achieved.z >= -0.2) {
        achieved.x = withWish(achieved.x, displacement.x) == 0 ? 0 : displacement.x;
        achieved.y = withWish(achieved.y, displacement.y) == 0 ? 0 : displacement.y;
        return;
    }
    if (got < 0.2) factor = 0;
    else if (wished - got > 1)
        factor = std::min(wished - got > radiusZ - radius ? (radiusZ - radius + got) / got : wished / got, 2.0);
    else return;
    achieved.x = withWish(achieved.x, displacement.x) * factor;
    achieved.y = withWish(achieved.y, displacement.y) * factor;
}

void QMBattleCharacterMoveAbility::climb(const Vector3& centre, const Vector3& displacement, double radius,
                                         double radiusZ) {
    if (character().type == CharacterConstants::TYPE_HUMAN)
        climbWall("ladder_00_t", centre, displacement, radius, radiusZ, _collObjVec, true);
    else if (character().isEvil()) climbWall("wall", centre, displacement, radius, radiusZ, _collObjVec, false);
}

/// Whether the character can stand here: the ground below is level enough, or it is steep but keeps the body from
/// sinking, for example between two rocks.
bool QMBattleCharacterMoveAbility::canStand(const Vector3& centre) const {
    QMWorld& world = *QMBattle::getInstance()->world;
    const Vector3 down{0, 0, -100};
    const auto& below = world.getCollision(centre, down, _body.x, _body.x, _body.x);
    const Ref<EllipsoidCollider>& collider = world.getCollider(_body.x, _body.x, _body.x);
    Vector3 point, plane;
    double nearest = INFINITY, slope = 0;
    for (const Ref<Node3D>& object : below) {
        if (!collider->getCollision(centre, down, point, plane, object)) continue;
        const double distance = GeometryUtil::distance2(centre, point);
        if (distance >= nearest) continue;
        nearest = distance;
        slope = plane.z;
    }
    if (nearest == INFINITY) return false;
    constexpr double steep = 0.3; // surfaces whose normal has a smaller `z` are too steep to stand on
    return slope >= steep || !sinks(centre, below);
}

void QMBattleCharacterMoveAbility::moveTo(const Vector3& place, double deltaTime) {
    Node3D& model = *character().model;
    const double perSpeedTime = 30 / QMBattle::deltaMilisecondFloat(deltaTime);
    const auto onlyKey = [this](Way way) {
        for (int other = FORWARD; other <= RIGHTWARD; ++other)
            if (_ways[other].key != (other == way)) return false;
        return true;
    };
    currentMoveSpeed = {(place.x - model.x) * perSpeedTime, (place.y - model.y) * perSpeedTime, 0,
                        onlyKey(FORWARD)    ? 1.0
                        : onlyKey(BACKWARD) ? -1.0
                                            : 0.0};
    model.setPosition(place);
}

// --- Ground ------------------------------------------------------------------------------------------------------

void QMBattleCharacterMoveAbility::land(const Vector3& achieved, const Vector3& displacement, double deltaTime) {
    QMBattleCharacter& owner = character();
    _stays = _fallsFreely = false;
    if (_curNormalDir != UP) {
        _fallSpeed = _OriginFallSpeed;
        _jumpToFall = _dropsOff = false;
        return;
    }
    const bool supported = achieved.z >= 0 || achieved.z > 0.7 * displacement.z;
    if (!supported) {
        owner.isFalling = true;
        if (isJumping) return;
        _fallsFreely = true;
        _fallSpeed = displacement.z / deltaTime + _DeltaFallSpeed * deltaTime;
        return;
    }
    // Takes the faster of the last two velocities, because the ground may have cut the last movement short.
    if (owner.isFalling) hitGround(-50 * std::min({_motion_velocity.z, _motion_pre_velocity.z, 0.0}));
    owner.isFalling = _dropsOff = false;
    if (_jumpToFall) {
        _jumpToFall = false;
        _jumpMoveSpeed = 0;
        _jumpDir = {};
    }
    _fallSpeed = _OriginFallSpeed + (achieved.z <= 0 ? achieved.z / deltaTime : 0);
    _stays = !isMoving && !isJumping && !_canFall;
}

/// Handles the end of a fall. `impact`: speed of the fall in world units per tick of 50 ms.
void QMBattleCharacterMoveAbility::hitGround(double impact) {
    const QMBattleCharacter& owner = character();
    if (impact > 20) {
        const auto& cameras = QMBattle::getInstance()->cameraController;
        if (auto eyes = cameras->currentCamera.as<QMBattleFirstPersonCamera>())
            eyes->showFallShake(std::min(impact, 100.0));
        owner.characterSound->playLand(owner.model->position(), owner.model);
    }
    const double safe = std::sqrt(owner.anquangaodu * 10);
    const double damage = (impact - safe) * owner.fallHarmCoefficient * 10;
    if (damage >= 1 && takeFallDamage && owner.hp > 0)
        sendHit(*selfHit(bid(), KillTypeConstants::TYPE_FALLDEAD, toInt32(damage)));
}

void QMBattleCharacterMoveAbility::playSteps(const Vector3& achieved, double deltaTime, bool moving) {
    const QMBattleCharacter& owner = character();
    const double walk = owner.runSpeed * owner.squatMoveCoefficient * deltaTime;
    if (moving && !owner.isMovingSlowly && !isJumping && !owner.isFalling && !isSquatingDown &&
        GeometryUtil::horizontalLength(achieved) > walk)
        owner.characterSound->playStep(owner.model->position(), owner.model);
    else if (!_fallsFreely || _fallSpeed < -20) owner.characterSound->pauseStep();
}

// --- Other characters --------------------------------------------------------------------------------------------

void QMBattleCharacterMoveAbility::calcDistancesToOthers() {
    QMBattleCharacter& owner = character();
    const Vector3 place = owner.model->position();
    for (const auto& [address, player] : QMBattle::getInstance()->playerController->netPlayers) {
        const Ref<QMBattleCharacter> other = player->character();
        if (other && other->model)
            owner.distancesToOthers[player] = GeometryUtil::distance2(place, other->model->position());
    }
}

void QMBattleCharacterMoveAbility::calcDesWithChas(const Vector3& characterCoords, double radiusZ, Vector3& delta,
                                                   Vector3& destination) {
    const QMBattleCharacter& owner = character();
    const QMBattle& battle = *QMBattle::getInstance();
    const bool monsters = QMBattle::battleType() == QMBattle::BATTLE_SURVIVAL;
    const bool infected = RoomSetVO::isInfection(QMBattle::battleType());

    const auto pushPlayers = [&](bool evil) {
        for (const auto& [address, player] : battle.playerController->netPlayers) {
            const Ref<QMBattleCharacter> other = player->character();
            if (!other || other->hp <= 0 || !other->model || other->isEvil() != evil) continue;
            const double turn = other->model->rotationZ;
            push({.place = other->model->position() + Vector3{std::sin(turn) * 25, -std::cos(turn) * 25, 0},
                  .reach = owner.sizeLength + other->sizeLength - 50,
                  .squats = other->isSquatingDown()},
                 characterCoords, radiusZ, delta, destination);
        }
    };
    pushPlayers(false);
    if (infected) pushPlayers(true);
    if (!monsters) return;
    for (const auto& [bid, monster] : battle.monsterController->Monsters) {
        if (!monster || monster->hp() <= 0 || !monster->character() || !monster->character()->model) continue;
        push({.place = monster->character()->model->position(),
              .reach = owner.sizeLength + monster->vo()->radius - 50,
              .squats = false},
             characterCoords, radiusZ, delta, destination);
    }
}

void QMBattleCharacterMoveAbility::push(const Other& other, const Vector3& from, double radiusZ, Vector3& delta,
                                        Vector3& destination) const {
    const double reach2 = squared(std::max(other.reach, 0.0));
    const double after = GeometryUtil::horizontalDistance2(other.place, destination);
    const double before = GeometryUtil::horizontalDistance2(other.place, from);
    if (after >= reach2) return;

    const auto go = [&](const Vector3& place) {
        destination = place;
        delta = place - from;
    };
    const auto stopInFront = [&] {
        const double way = GeometryUtil::horizontalLength(delta);
        const double factor = way > 0 ? (std::sqrt(before) - other.reach) / way * 0.98 : 0;
        delta.x *= factor, delta.y *= factor;
        destination = from + delta;
    };

    const double above = other.place.z - destination.z; // height of the other's feet above this character's centre
    if (above > 0) {
        if (above >= radiusZ) return; // the other character is on a higher floor
        if (before >= reach2) return stopInFront();
        const bool leaves = above > radiusZ - 10 ? delta.z < 1 : after > before;
        if (!leaves) go(from);
        return;
    }

    const double top = (other.squats ? character().sizeSquatHeight : character().sizeHeight) + radiusZ;
    if (-above >= top) return;
    if (before >= reach2 + (other.squats ? 0 : 200)) return stopInFront();
    if ((isJumping && -above > top - 10) || from.z - other.place.z > top - 10)
        return go({destination.x, destination.y, other.place.z + top}); // this character stands on the other one
    if (after >= before) return;
    if (isJumping) return go({from.x, from.y, destination.z});
    if (other.squats) return go(from);
    // Slides around the other character.
    const Vector3 move = destination - from;
    Vector3 towards = other.place - from;
    towards.z = move.z;
    const Vector3 rest = from + beside(move, towards.normalised());
    go({rest.x, rest.y, destination.z});
}

} // namespace qm
