/*
 * Works out what a shot or a shotgun blast hits. hitWorld has to run first: it tests the map,
 * shortens the direction and returns the distance of the first solid obstacle. The targets from
 * findTargets are then tested with the shortened direction, by hitTarget for single shots and by
 * hitByPellet for pellets, and both drop targets too far behind the obstacle. The records come
 * from the pool and are sorted by distance at the end; after use they go back through restoreHits.
 */
#include "battle/logic/model/weapon/calculator/QMBattleWeaponShootCalculator.h"

#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattleMonsterController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/character/monster/QMBattleMonsterCharacter.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleMonster.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/PoolUtil.h"
#include "config/PropConfig.h"
#include "mvc/vo/challenge/MonsterVO.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EvilVO.h"

#include <limits>

namespace qm {

namespace {
using Hit = QMBattleWeaponHitWhatContent;
// Stands for a shot that no obstacle stops. The tolerances added to it later are too small to
// change such a large number, so no real distance exceeds the sum.
constexpr double NOTHING_SOLID = std::numeric_limits<double>::max();

/// A possible target of a shot. Heights are measured from the feet.
struct Target {
    // Points to one of the constants in Hit, so nothing has to be freed.
    const char* type;
    std::string name;
    Ref<Node3D> body;  // the body whose parts are tested
    Vector3 feet;      // lower end of the axis of its bounding cylinder
    Vector3 centre;    // the target's distance from the shooter is measured to this point
    double radius = 0; // the cylinder's radius
    double top = 0;    // height of the cylinder's upper end
    // Heights that divide the body: above `neck` is the head, from there down to `waist` the upper
    // body, and the rest the legs.
    double neck = 0, waist = 0;
};

// --- Targets -----------------------------------------------------------------------------------------------------

void addPlayer(const std::string& address, const QMBattleCharacter& character, bool byHuman,
               std::vector<Target>& targets) {
    constexpr double TORSO = 70, HEAD = 25;
    // These sizes stay in use if the configuration has no entry, and also for a human who is shot
    // at by a human in an infection battle.
    double height = 175, squatHeight = 115, width = 70;
    const auto take = [&](const auto& figure) {
        if (!figure) return;
        height = figure->characterHeight;
        squatHeight = figure->characterSquatHeight;
        width = figure->characterWidth;
    };
    if (character.isEvil()) take(PropConfig::instance().evils.getValue(character.modelEvilName));
    else if (!byHuman) take(PropConfig::instance().characters.getValue(character.modelChaName));

    const Node3D& model = *character.model;
    // A squatting player has lower limits for neck and waist, but `top` keeps the standing height.
    // With the default sizes, neck and waist are at 150 and 105 when standing and at 90 and 45
    // when squatting, while the top is at 200 in both cases.
    const double turn = model.rotationZ, upright = character.isSquatingDown() ? squatHeight : height;
    // The radius only preselects targets for hitTarget. With a width of 70 it is 140 for evil
    // targets or human shooters in infection battles, and 75 otherwise. The centre lies 25 units
    // from the model's position in a direction that turns with the model: towards -y at a rotation
    // of 0.
    targets.push_back({.type = Hit::CHARACTER,
                       .name = address,
                       .body = character.tpModel,
                       .feet = model.position(),
                       .centre = model.position() + Vector3{std::sin(turn) * 25, -std::cos(turn) * 25, 0},
                       .radius = byHuman || character.isEvil() ? width * 2 : width + 5,
                       .top = height + 25,
                       .neck = upright - HEAD,
                       .waist = upright - TORSO});
}

/// Adds all players who can be hit. `byHuman`: the shooter is a human in an infection battle, whose shots also hit
/// fellow humans.
void addPlayers(bool byHuman, std::vector<Target>& targets) {
    const QMBattle& battle = *QMBattle::getInstance();
    const Ref<QMBattleLocalPlayer>& local = battle.playerController->localPlayer;
    for (const auto& [address, player] : battle.playerController->netPlayers) {
        const Ref<QMBattleCharacter> character = player->character();
        // Players without a complete model, or whose model isn't attached to a parent node, can't
        // be hit.
        if (!character || !character->model || !character->tpModel || !character->model->parent()) continue;
        if (byHuman || !battle.modeController->mode->isPartnership(local, player))
            addPlayer(address, *character, byHuman, targets);
    }
}

void addMonsters(std::vector<Target>& targets) {
    for (const auto& [bid, monster] : QMBattle::getInstance()->monsterController->Monsters) {
        const Ref<QMBattleMonsterCharacter>& character = monster->character();
        if (!character || !character->model) continue;
        // The limits scale with the height: a monster 200 units high has its neck at 170 and its
        // waist at 110.
        const double height = monster->vo()->height;
        targets.push_back({.type = Hit::MONSTER,
                           .name = toText(bid),
                           .body = character->model,
                           .feet = character->model->position(),
                           .centre = character->model->position(),
                           .radius = monster->vo()->radius,
                           .top = height,
                           .neck = height * 0.85,
                           .waist = height * 0.55});
    }
}

/// The possible targets: monsters in survival battles, players in all others.
std::vector<Target> findTargets() {
    std::vector<Target> targets;
    const int32_t battle = QMBattle::battleType();
    if (battle == QMBattle::BATTLE_SURVIVAL) {
        addMonsters(targets);
    } else if (battle == QMBattle::BATTLE_EVIL || battle == QMBattle::BATTLE_BIANYI) {
        const int32_t own = QMBattle::getInstance()->playerController->localPlayer->characterType();
        // Type 1 is the human case of addPlayers, while types 2 and 3 spare their partners. With
        // any other type the list stays empty and the shot can only hit the map.
        if (own >= 1 && own <= 3) addPlayers(own == 1, targets);
    } else {
        addPlayers(false, targets);
    }
    return targets;
}

// --- Hit tests ---------------------------------------------------------------------------------------------------

void sortByLength(HitRecords& hits) {
    // Lengths are whole numbers, so ties are common. The stable sort then keeps the order of
    // adding, which puts a wall before a target at the same length.
    std::ranges::stable_sort(hits, {}, [](const auto& hit) { return hit->length; });
}

// hitWhere isn't set here. A pooled record may still hold the value of an earlier shot, so code
// that adds a target must set it afterwards.
Ref<Hit> newHit(const char* type, const std::string& name, const Vector3& from, const Vector3& point,
                const Vector3& plane) {
    Ref<Hit> hit = PoolUtil::instance().createHitWhatContent();
    hit->type = type;
    hit->name = name;
    hit->hitPos = point;
    hit->hitPlane = plane;
    hit->length = toInt32(GeometryUtil::distance(from, point));
    return hit;
}

/// Adds the hits on the first solid obstacle and on thin walls in front of it. Returns the obstacle's distance.
double hitWorld(const Vector3& from, Vector3& direction, EllipsoidCollider& collider, HitRecords& hits) {
    constexpr double BEYOND = 500;
    // The candidates are gathered once, for the full range. The loop may shorten the direction, so
    // later candidates are tested with a shorter ray.
    const auto& candidates = QMBattle::getInstance()->world->getCollision(from, direction, collider.radiusX,
                                                                          collider.radiusY, collider.radiusZ);
    Vector3 point, plane;
    for (const Ref<Node3D>& object : candidates) {
        if (!collider.getCollision(from, direction, point, plane, object)) continue;
        hits.push_back(newHit(Hit::GROUND, object->name, from, point, plane));
        const double length = hits.back()->length + BEYOND;
        // Thin walls don't shorten the shot. With a range of 10000, a solid hit at 1200 cuts it to
        // 1700, and another one at 800 then cuts it to 1300. A range that is already shorter is
        // never extended.
        if (!QMBattleWeaponShootCalculator::isPenetrable(object->name) && direction.length() > length)
            direction = direction.normalised() * length;
    }
    // The candidates needn't come in order of distance, so the first solid hit is known only after
    // sorting. The list must be empty when the shot starts, since older entries would be sorted
    // and cut along with the new ones.
    sortByLength(hits);
    for (size_t i = 0; i < hits.size(); ++i) {
        if (QMBattleWeaponShootCalculator::isPenetrable(hits[i]->name)) continue;
        // Hits behind the obstacle go back to the pool before they leave the list. From a thin
        // wall at 300 and solid hits at 800 and 1200, the first two remain and 800 is returned.
        for (; hits.size() > i + 1; hits.pop_back()) PoolUtil::instance().restoreHitWhatContent(hits.back());
        return hits[i]->length;
    }
    return NOTHING_SOLID;
}

bool isBehind(const Vector3& from, const Target& target, double solid) {
    // A cheap first check with a wide margin, as parts of the body may be nearer than the centre.
    // With an obstacle at 800, a centre at 1060 is dropped and one at 1040 goes on to the stricter
    // check of the hit point.
    return GeometryUtil::distance(from, target.centre) > solid + 250;
}

/// The point of a ray that is nearest to a target's axis, seen from above; NaN for vertical rays.
struct Passing {
    Vector3 point;
    double distance, climb; // `distance`: from the axis; `climb`: height gained per unit of horizontal distance
    bool ahead;
};
Passing pass(const Vector3& from, const Vector3& direction, const Vector3& axis) {
    const double level = GeometryUtil::horizontalLength(direction);
    // The part of `direction` at which the ray passes the axis; it is negative if that is behind
    // the shooter. From the origin with direction (1000, 0, -100) and an axis at (500, 10, 0), the
    // share is 0.5, the point (500, 0, -50), the distance 10 and the climb -0.1.
    const double share = GeometryUtil::dotProduct2D(axis - from, direction) / (level * level);
    const Vector3 point = from + direction * share;
    return {point, GeometryUtil::horizontalDistance(point, axis), direction.z / level, share >= 0};
}

void hitTarget(const Vector3& from, const Vector3& direction, EllipsoidCollider& collider, double solid,
               const Target& target, HitRecords& hits) {
    if (isBehind(from, target, solid)) return;
    const Passing passing = pass(from, direction, target.feet);
    // A sloping ray changes its height while it crosses the cylinder, and `pad` is the most it can
    // gain or lose between the axis and the edge. With a radius of 75 and a climb of 0.2 it is 15,
    // so a ray that passes the axis 10 below the feet is still tested.
    const double height = passing.point.z - target.feet.z, pad = std::abs(target.radius * passing.climb);
    // Written as a negated condition so that the NaN of a vertical ray, for which comparisons are
    // false, leads to the return.
    if (!(passing.distance < target.radius && height + pad >= 0 && height - pad <= target.top)) return;

    // Shots above the waist ignore the legs, which might otherwise be hit in place of the upper body.
    collider.excludedSkinName = height - pad > target.waist ? Hit::LOWER_BODY : "";
    Vector3 point, plane;
    if (!collider.getCollision(from, direction, point, plane, target.body)) return;
    // The exact point may lie at most 40 units behind the obstacle.
    if (GeometryUtil::distance(from, point) > solid + 40) return;
    hits.push_back(newHit(target.type, target.name, from, point, plane));
    // Has to be read before the collider is used for the next target.
    hits.back()->hitWhere = collider.collidedSkinName;
}

/// Adds a pellet's hit. To save time, the part of the body that it hits is derived from the height alone.
void hitByPellet(const Vector3& from, const Vector3& direction, double solid, const Target& target, HitRecords& hits) {
    if (isBehind(from, target, solid)) return;
    const Passing passing = pass(from, direction, target.feet);
    const double height = passing.point.z - target.feet.z;
    // No collider is used here, so `ahead` has to rule out targets behind the shooter. The negated
    // form also turns away vertical rays, as in hitTarget.
    if (!(passing.ahead && passing.distance < QMBattleWeaponShootCalculator::SIMPLE_COLLISION_THRESHOLD &&
          height >= 0 && height <= target.top))
        return;
    if (GeometryUtil::distance(from, passing.point) > solid + 40) return;
    // The plane faces the shooter and passes through the hit point. For direction (1000, 0, 0) and
    // point (500, 0, 50), its normal is (-1, 0, 0) and w is -500.
    Vector3 plane = -direction.normalised();
    plane.w = plane.dot(passing.point);
    hits.push_back(newHit(target.type, target.name, from, passing.point, plane));
    // With neck and waist at 150 and 105, a height of 160 is a head hit, 120 the upper body and 60
    // the legs. A height of exactly 150 still counts as upper body.
    hits.back()->hitWhere = height > target.neck    ? Hit::HEAD
                            : height > target.waist ? Hit::UPPER_BODY
                                                    : Hit::LOWER_BODY;
}
} // namespace

void QMBattleWeaponShootCalculator::fireCalculate(const Vector3& fireFrom, Vector3& direction,
                                                  EllipsoidCollider& collider, const Ref<Node3D>& /*originObject*/,
                                                  HitRecords& hitWhat) {
    // This changes the caller's `direction`, and the tests of the targets depend on it.
    const double solid = hitWorld(fireFrom, direction, collider, hitWhat);
    for (const Target& target : findTargets()) hitTarget(fireFrom, direction, collider, solid, target, hitWhat);
    sortByLength(hitWhat);
}

void QMBattleWeaponShootCalculator::shotgunFireCalculate(const Vector3& fireFrom, std::vector<Vector3>& directions,
                                                         EllipsoidCollider& collider,
                                                         const Ref<Node3D>& /*originObject*/,
                                                         std::vector<HitRecords>& hitWhats) {
    // Gathered once, because the targets are the same for all pellets.
    const std::vector<Target> targets = findTargets();
    for (Vector3& direction : directions) {
        // The reference is valid only until the next emplace_back, so it mustn't be kept beyond
        // this pass. A pellet that hits nothing leaves an empty list, which keeps lists and
        // directions in step.
        HitRecords& hits = hitWhats.emplace_back();
        const double solid = hitWorld(fireFrom, direction, collider, hits);
        for (const Target& target : targets) hitByPellet(fireFrom, direction, solid, target, hits);
        sortByLength(hits);
    }
}

} // namespace qm
