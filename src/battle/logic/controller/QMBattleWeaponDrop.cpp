// Computes where a dropped weapon comes to rest, and asks the server to drop it there.
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponMissileAbility.h"
#include "battle/logic/model/camera/QMBattleCamera.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/QMBattleBomb.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "hub/QMDebugText.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Skin.h"
#include "zgamenet/logicServerData/Hit.h"

namespace qm {

// Used for all three radii of the collider, so the weapon is swept as a sphere whatever its model
// looks like.
static constexpr double RADIUS = 20;    // of a weapon in flight
static constexpr double FALL = 2000;    // how far below a weapon a floor is searched for
static constexpr double SQUATTING = 60; // makes up for the lowered model of a squatting player who drops a weapon

static const Ref<QMBattleLocalPlayer>& localPlayer() { return QMBattle::getInstance()->playerController->localPlayer; }

// Only shooting weapons and the C4 can be dropped. An empty hand or a weapon without a `vo` is
// refused here, so the callers may read `vo()->id` afterwards.
static bool canBeDropped(const Ref<QMBattleWeapon>& weapon) {
    if (!weapon || !weapon->vo()) return false;
    int32_t id = weapon->vo()->id;
    return WeaponVO::isShootingWeapon(id) || WeaponVO::isC4(id);
}

// A mesh with "ground" in its name is a floor wherever it is hit, even on its side. Other meshes
// count by the slope at the hit: with a unit normal, 0.95 allows about 18 degrees.
static bool isFloor(const Node3D& mesh, const Vector3& plane) {
    return mesh.name.find("ground") != std::string::npos || plane.z > 0.95;
}

/// Calls `met(mesh, point, plane)` for everything that a weapon meets on its way.
static void sweep(const Vector3& from, const Vector3& way, const auto& met) {
    QMWorld& world = *QMBattle::getInstance()->world;
    const Ref<EllipsoidCollider>& collider = world.getCollider(RADIUS, RADIUS, RADIUS);
    // The world gives the candidates and the collider then tests each one. The hits come in no
    // promised order, so a caller has to compare distances itself.
    for (const Ref<Node3D>& mesh : world.getCollision(from, way)) {
        Vector3 point, plane;
        if (collider->getCollision(from, way, point, plane, mesh)) met(*mesh, point, plane);
    }
}

/// The floor below `from`, or `otherwise` if there is none.
static Vector3 freeFall(const Vector3& from, const Vector3& otherwise) {
    Vector3 floor = otherwise;
    // Starts above any depth that the sweep of 2000 can reach, so the first floor found is
    // accepted.
    double least = FALL * 2;
    sweep(from, {0, 0, -FALL}, [&](const Node3D& mesh, const Vector3& point, const Vector3& plane) {
        // Everything that isn't a floor is ignored, so the weapon falls past walls. Of several
        // floors below each other the uppermost wins, because it has the smallest drop.
        if (!isFloor(mesh, plane) || from.z - point.z >= least) return;
        least = from.z - point.z;
        floor = point;
    });
    return floor;
}

/// Where a weapon lands that is thrown in the view's direction: the steeper the view, the shorter the throw. Walls and
/// floors stop the weapon.
static Vector3 thrown(const Vector3& origin, bool squatting, bool plant) {
    Vector3 way;
    QMBattle::getInstance()->cameraController->currentCamera->getDirection(way);
    constexpr double LEAST = QMBattleWeaponController::MIN_DISCARD_DISTANCE;
    // A level view gives 200 + 200 = 400, a view 60 degrees down gives 300, and a nearly vertical
    // one little more than 200. This has to be computed before `way.z` is cleared, since the slope
    // is lost after that.
    double length = LEAST + LEAST * GeometryUtil::horizontalLength(way) / way.length();
    way.z = 0;
    // A planted bomb moves by only 1, so it stays at the player's feet whatever the view.
    way = way.normalised() * (plant ? 1 : length);

    constexpr double HEIGHT = QMBattleWeaponController::DROPDOWN_DISTANCE;
    // For a squatting player `origin` already contains the 60 from `originOf`, so the sweep starts
    // 85 above the model's position, against 50 for a standing one.
    const Vector3 start = origin + Vector3{0, 0, squatting ? HEIGHT / 2 : HEIGHT};
    Vector3 target = start + way;
    bool wall = false;
    sweep(start, way, [&](const Node3D& mesh, const Vector3& point, const Vector3& plane) {
        bool floor = isFloor(mesh, plane);
        // Floors are compared by their distance in space, walls only by how far out they are, so
        // the height at which a wall is hit doesn't matter. `target` shrinks to the nearest hit so
        // far, and the last accepted hit decides `wall`.
        auto distance = floor ? GeometryUtil::distance : GeometryUtil::horizontalDistance;
        if (distance(point, origin) >= distance(target, origin)) return;
        target = point;
        wall = !floor;
    });
    if (wall) { // the weapon lands a little in front of the wall
        // Each axis is pulled back by 60 towards the player on its own: 150 becomes 90, -150
        // becomes -90, and 40 stays 40. The limit keeps the weapon from ending up behind the
        // player.
        auto back = [](double offset) { return std::abs(offset) > 60 ? offset - std::copysign(60, offset) : offset; };
        target.x = origin.x + back(target.x - origin.x);
        target.y = origin.y + back(target.y - origin.y);
    }
    // Without a floor below the target, the weapon lies where the player is.
    return freeFall(target, origin);
}

static Vector3 originOf(const QMBattleLocalCharacter& character) {
    return character.model->position() + Vector3{0, 0, character.isSquatingDown() ? SQUATTING : 0};
}

void QMBattleWeaponController::discardWp(bool doPickUp, int32_t pickUpId, bool dead, bool plantC4) {
    const QMBattleLocalCharacter& character = *localPlayer()->localCharacter();
    // A dead player's weapon comes from `getDiscardWeapon()`, not from `currentWeapon`, and the
    // other arguments are ignored.
    if (dead) return discardDead(character.getDiscardWeapon());
    const Ref<QMBattleWeapon>& weapon = character.currentWeapon;
    if (!canBeDropped(weapon)) return;
    Ref<QMBattleWeapon> next = character.getNextWeaponExceptCurrent();
    Vector3 place = thrown(originOf(character), character.isSquatingDown(), plantC4);
    // The request names the weapon to take in hand next, or -1 if there is no other.
    requestDiscard(weapon, place, dropKind(weapon, doPickUp, plantC4), next ? next->vo()->id : -1, pickUpId);
}

// Drops straight down from the place of death, without a throw. Weapons in `kept`, and any weapon
// while `baohuwuqi` isn't 0, are not requested.
void QMBattleWeaponController::discardDead(const Ref<QMBattleWeapon>& weapon) {
    static constexpr int32_t kept[] = {612, 328, 321, 353, 354, 622, 113};
    const QMBattleLocalCharacter& character = *localPlayer()->localCharacter();
    const Vector3 origin = originOf(character), place = freeFall(origin, origin);
    bool isProtected = character.baohuwuqi != 0;
    if (canBeDropped(weapon) && !isProtected && std::ranges::find(kept, weapon->vo()->id) == std::end(kept))
        requestDiscard(weapon, place, ON_DEATH, -1, -1);
    // The bomb is dropped in any case, even if the player had another weapon in hand.
    Ref<QMBattleWeapon> bomb = character.bombWeapon();
    // If the bomb is `weapon` itself, it is left to the check above, so that it isn't requested
    // twice.
    if (QMBattle::battleType() == QMBattle::BATTLE_BOMB && bomb_->isHeldBySelf() && bomb && bomb != weapon)
        requestDiscard(bomb, place, ON_DEATH, -1, -1);
}

// The bomb's kinds go before an exchange: for a held bomb `doPickUp` has no effect. `ON_DEATH`
// never comes from here, as `discardDead` passes it directly.
QMBattleWeaponController::DropKind QMBattleWeaponController::dropKind(const Ref<QMBattleWeapon>& weapon, bool doPickUp,
                                                                      bool plantC4) const {
    bool heldBomb = QMBattle::battleType() == QMBattle::BATTLE_BOMB &&
                    weapon == localPlayer()->localCharacter()->bombWeapon() && bomb_->isHeldBySelf() &&
                    bomb_->state() == QMBattleBomb::STATE_HELD;
    if (heldBomb) return plantC4 ? BOMB_PLANTED : BOMB_DROPPED;
    return doPickUp ? EXCHANGE : PLAIN;
}

void QMBattleWeaponController::requestDiscard(const Ref<QMBattleWeapon>& weapon, const Vector3& place, DropKind kind,
                                              int32_t nextWeapon, int32_t pickUpId) const {
    DiscardWeapon request;
    request.wId = weapon->vo()->id;
    request.nWId = nextWeapon;
    request.x = place.x, request.y = place.y, request.z = place.z + 2;
    // Mind the names: `curBlts` takes the rounds in the clip, `clpBlts` the remaining ones outside
    // it.
    request.curBlts = weapon->clipBulletsNumber;
    request.clpBlts = weapon->remainingBulletsNumber;
    if (auto launcher = weapon->getAbilityByName("missile").as<QMBattleWeaponMissileAbility>())
        request.curgls = launcher->clipBulletsNumber;
    request.doPick = kind;
    request.id = pickUpId;
    request.lc = localPlayer()->lifeCycle();
    // The time is counted from the beginning of the battle, on the server's clock.
    request.t = toInt32(QMGameEngine::getServerTime() - QMBattle::getInstance()->beginTime);
    QMNetDataCollector::instance().addNetData(make<DiscardWpData>(request.encode()));
    QMGameEngine::s().debugText->appendText("request discard weapon: " + weapon->vo()->displayName());
}

} // namespace qm
