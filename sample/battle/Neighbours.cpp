/*
 * Plays the fighters who have no client, all from one repeating timer that the first add() starts
 * and the destructor cancels. On each step a living fighter moves along a way from
 * MapWayPointConfig, posts his new position to the battle and, while a foe is near, turns to him
 * and fires on every second such step. Positions, shots and hits are handed to the battle as
 * encoded messages or hit reports, so they take the form that a client's would.
 */
#include "sample/battle/Neighbours.h"

#include "config/MapWayPointConfig.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/core/Numbers.h"
#include "platform/services/Random.h"
#include "sample/battle/Battle.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/zgame/executor/io/rpc/RPC.h"
#include "zgamenet/zgame/executor/io/StatusUnit.h"

namespace qm::sample {

static constexpr int64_t STEP_MS = 200; // as often as clients post theirs
static constexpr double SPEED = 240;    // world units a second

// In radians: 0 points along negative y, and a quarter turn along positive x.
static double headingTo(const Vector3& way) { return std::atan2(way.x, -way.y); }

Neighbours::~Neighbours() { EventLoop::current().cancel(steps_); }

void Neighbours::add(const Ref<Fighter>& fighter) {
    walkers_.push_back({fighter});
    if (!steps_) steps_ = EventLoop::current().every(STEP_MS, guarded(this, [this] { step(); }));
}

void Neighbours::step() {
    constexpr double near = 600; // the others' base is out of reach
    constexpr int32_t stepsAShot = 2;
    const Ref<Battle> keep(&battle_); // a shot may end it
    for (Walker& walker : walkers_) {
        const Ref<Fighter> fighter = walker.fighter;
        if (!fighter->playing || fighter->hp <= 0 || fighter->player->battle != battle_.id) continue;
        // A respawn puts him elsewhere, and a finished round ends his way, so both make him choose
        // again.
        if (walker.life != fighter->life || walker.isRound) chooseWay(walker);
        double heading = walk(walker);
        const Ref<Fighter> target = battle_.nearestFoe(*fighter);
        const Vector3 way = target ? battle_.placeOf(*target) - fighter->place : Vector3();
        const bool sees = target && way.length() < near;
        if (sees) heading = headingTo(way);
        post(*fighter, heading);
        // aims grows only while a foe is near, so a foe who stays near is shot at every 400 ms.
        if (sees && ++walker.aims % stepsAShot == 0) shoot(*fighter, *target);
    }
}

// --- On his way --------------------------------------------------------------------------------------------------

/// One of those that begin where he is.
void Neighbours::chooseWay(Walker& walker) {
    const auto& begins = MapWayPointConfig::instance().bornPosition;
    std::vector<size_t> nearest;
    double least = INFINITY;
    for (size_t path = 0; path < begins.size(); ++path) {
        if (!begins[path]) continue;
        const double distance = (*begins[path] - walker.fighter->place).length();
        // A nearer start discards those found so far and is then added by the next line; ways that
        // begin at equal distance collect there.
        if (distance < least) least = distance, nearest.clear();
        if (distance == least) nearest.push_back(path);
    }
    walker.life = walker.fighter->life;
    walker.next = 0;
    walker.isRound = false;
    if (nearest.empty()) return;
    // One of the equally near ways is drawn at random, so that fighters who start at the same
    // place can spread out.
    walker.path = nearest[static_cast<size_t>(Random::random() * static_cast<double>(nearest.size()))];
}

double Neighbours::walk(Walker& walker) {
    const MapWayPointConfig& ways = MapWayPointConfig::instance();
    if (walker.path >= ways.wpx.size()) return 0;
    const size_t path = walker.path, count = ways.wpx[path].size(), next = walker.next;
    Vector3& place = walker.fighter->place;
    const Vector3 way = Vector3{ways.wpx[path][next], ways.wpy[path][next], ways.wpz[path][next]} - place;
    // 240 units a second for 200 ms make 48 units a step.
    constexpr double reach = SPEED * STEP_MS / 1000;
    // The step is cut to the distance left, so he doesn't overshoot: with 30 units to go he moves
    // 30, and the point counts as reached.
    place += way.normalised() * std::min(reach, way.length());
    // After the last point next wraps to 0, which marks the round as finished, and step() then
    // picks a way anew.
    if (way.length() <= reach) walker.next = (next + 1) % count, walker.isRound = walker.next == 0;
    // The style belongs to the point he comes from. Adding count first keeps the unsigned index
    // from wrapping when next is 0.
    const bool backwards = ways.runStyle[path][(next + count - 1) % count] == 0;
    return headingTo(backwards ? way * -1.0 : way);
}

// The message carries whole coordinates, while fighter.place keeps its fractions, so the loss
// doesn't add up over the steps.
void Neighbours::post(const Fighter& fighter, double heading) const {
    StatusUnit unit;
    unit.deltaTime = battle_.runningMs();
    unit.setExecutorStatus(StatusUnit::CHAPOSX, toInt32(fighter.place.x));
    unit.setExecutorStatus(StatusUnit::CHAPOSY, toInt32(fighter.place.y));
    unit.setExecutorStatus(StatusUnit::CHAPOSZ, toInt32(fighter.place.z));
    unit.setExecutorStatus(StatusUnit::CHAROTZ, heading);
    battle_.move(*unit.toSendableSU(fighter.bid()));
}

// --- His shots ---------------------------------------------------------------------------------------------------

/// All see and hear him fire. What he hits he reports like anyone.
void Neighbours::shoot(const Fighter& fighter, const Fighter& target) const {
    constexpr double chance = 0.35;
    constexpr int32_t damage = 25, mainAbility = 1; // of every weapon
    WeaponAbilityRPC fires;
    fires.bid = fighter.bid();
    fires.id = mainAbility;
    fires.weapon = fighter.weapon;
    ByteArray call;
    fires.encode(call);
    battle_.move(call);
    // The shot has already been sent, so a miss is still seen and heard; about one shot in three
    // goes on to hit.
    if (Random::random() >= chance) return;

    const Ref<HitOne> hit = make<HitOne>();
    hit->id = target.bid();
    hit->hiT = "cha";
    hit->hiW = "body";
    hit->wID = toText(fighter.weapon);
    hit->dmgHp = damage;
    BulletHit shot;
    shot.hPR = List<Ref<HitOne>>::of({hit});
    battle_.hit(fighter.player, shot);
}

} // namespace qm::sample
