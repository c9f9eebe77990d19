/*
 * Decides and carries out what a computer-controlled participant does, without a server. While its
 * character lives, a decision may change _position and the rotation, and sendStatusUnit then
 * writes both into a status unit for the inherited playback. place() reads the model instead, so
 * the next decision starts from where the playback has brought it. Fighters choose a target by its
 * bid, go towards it directly or along the points of LOOP, and roll random numbers to see whether
 * they hit. Hits are handed straight to the target's own methods.
 */
#include "battle/logic/model/player/QMBattleLocalNPCPlayer.h"

#include "battle/logic/controller/QMBattleLocalNpcController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponFireAbility.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/character/QMBattleNetCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/GeometryUtil.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Node3D.h"
#include "platform/services/Random.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Hit.h"

#include <array>

namespace qm {

namespace {

// Distance at which a point of LOOP counts as reached. It is not less than RUN_SPEED, so a step
// that starts outside this distance cannot run past the point.
constexpr double LOOP_REACH = 100;

/// A closed path around the map.
constexpr std::array<Vector3, 36> LOOP = {{
    {-591.36, 1296.50, 0.001031},   {-410.28, 1310.31, 0.001031},   {-126.50, 1331.55, 0.001031},
    {147.02, 1351.95, 0.001031},    {395.78, 1370.51, 0.001031},    {616.86, 1384.93, 0.001031},
    {919.06, 1396.52, 0.001031},    {1237.30, 1405.22, 0.001031},   {1558.81, 1412.76, 0.001031},
    {1806.37, 1002.32, 0.001031},   {1761.39, 657.92, 0.001031},    {1736.97, 354.50, 0.001031},
    {1720.02, 6.69, 0.001031},      {1705.42, -341.76, 0.001031},   {1693.96, -739.54, 0.001031},
    {1692.15, -1034.72, 0.001031},  {1562.49, -1198.43, 0.001031},  {1283.85, -1382.34, 0.001031},
    {890.38, -1444.59, 0.001031},   {604.29, -1464.17, 0.001031},   {273.18, -1477.82, 0.001031},
    {-88.13, -1490.44, 0.001031},   {-444.55, -1494.20, 0.001122},  {-780.87, -1470.29, 0.001031},
    {-1138.16, -1465.46, 0.001031}, {-1518.84, -1341.17, 0.001031}, {-1645.58, -811.49, 0.001031},
    {-1654.14, -528.42, 0.001031},  {-1654.86, -201.07, 0.001031},  {-1652.31, 164.47, 0.001031},
    {-1650.48, 534.03, 0.001031},   {-1649.58, 793.12, 0.001031},   {-1647.92, 1153.64, 0.001031},
    {-1494.32, 1312.08, 0.001031},  {-1126.56, 1445.71, 0.001031},  {-803.03, 1468.54, 0.001031},
}};
// Signed, so that differences between indices can go below zero before onLoop wraps them.
constexpr int32_t LENGTH = static_cast<int32_t>(LOOP.size());

const Vector3& loopPoint(int32_t index) { return LOOP[static_cast<size_t>(index)]; }
// LENGTH is added first because % keeps the sign of a negative number: -1 becomes 35, and 36
// becomes 0. The index must not be below -LENGTH.
int32_t onLoop(int32_t index) { return (index + LENGTH) % LENGTH; }

// Accepts an empty reference and an NPC without a character, so the result of a lookup can be
// passed in directly.
bool isAlive(const Ref<QMBattleLocalNPCPlayer>& npc) { return npc && npc->character() && npc->character()->hp > 0; }

int32_t localBid() { return toInt32(QMBattle::getInstance()->playerController->localPlayer->bid()); }

const QMBattleLocalNpcController& npcs() { return *QMBattle::getInstance()->localNpcController; }

} // namespace

void QMBattleLocalNPCPlayer::update(double deltaTime) {
    // The count is tested before the step's time is added. With steps of 50 ms, five steps raise
    // it to 250 and the sixth one decides and starts again from 0.
    if (_stateCount > STATE_FREQ) {
        _stateCount = 0;
        AI();
    } else {
        _stateCount += QMBattle::deltaMilisecond(deltaTime);
    }
    // Runs in every step, not only in those with a decision, and after AI, so a status unit
    // written in this step has already been handed over.
    QMBattleNetPlayer::update(deltaTime);
}

void QMBattleLocalNPCPlayer::AI() {
    // A dead NPC decides nothing, but still sends its status unit below. With AI_NONE a living one
    // only makes room for others.
    if (_character && _character->hp > 0) {
        if (aiLevel == AI_RUN) runCircle();
        if (aiLevel == AI_ATTACK_CUT || aiLevel == AI_ATTACK_SHOOT)
            if (const std::optional<int32_t> target = getAttackTarget())
                aiLevel == AI_ATTACK_CUT ? cutTarget(*target) : shootTarget(*target);
        // Must follow the movement above, because it corrects the _position that the movement has
        // just chosen.
        makeRoom();
    }
    sendStatusUnit();
}

void QMBattleLocalNPCPlayer::sendStatusUnit() {
    // Works on a copy of the current unit, so that values not set below carry over from the last
    // state.
    const Ref<StatusUnit> unit = _currentSu->clone();
    unit->setExecutorStatus(StatusUnit::CHAPOSX, toInt32(_position.x));
    unit->setExecutorStatus(StatusUnit::CHAPOSY, toInt32(_position.y));
    unit->setExecutorStatus(StatusUnit::CHAPOSZ, toInt32(_position.z));
    unit->setExecutorStatus(StatusUnit::CHAROTX, _rotationX);
    unit->setExecutorStatus(StatusUnit::CHAROTZ, _rotationZ);
    unit->setExecutorStatus(StatusUnit::RTTTOSERVER, 0);
    unit->setExecutorStatus(StatusUnit::CHARELOAD, _reloading);
    unit->setExecutorStatus(StatusUnit::CHAMOVESLOWLY, _walking);
    if (isDebugPlayer) unit->setExecutorStatus(StatusUnit::CHAFIRECOUNT, 1);
    unit->deltaTime = battleTime();
    setGameStateClosure(unit);
}

// --- Targets -----------------------------------------------------------------------------------------------------

std::optional<int32_t> QMBattleLocalNPCPlayer::getAttackTarget() {
    // Enemies go for the local player without any search; the rest of this function concerns
    // allies only.
    if (!isTeammate()) return localBid();
    // Keeps a living target, so that an ally does not change its mind with each decision.
    if (isAlive(npcs().getLocalNpcById(_attackTarget))) return _attackTarget;
    const auto find = [&](bool targetedToo) {
        for (const auto& [bid, npc] : npcs().localNpcs)
            if (!npc->isTeammate() && isAlive(npc) && (targetedToo || !npc->isTargeted)) return npc;
        return Ref<QMBattleLocalNPCPlayer>();
    };
    // Enemies that nobody has chosen come first, which spreads the allies out. With enemies A and
    // B alive, the first ally marks A and the second marks B; a third finds none free and gets A,
    // the first living one in the list.
    Ref<QMBattleLocalNPCPlayer> target = find(false);
    if (target) target->isTargeted = true;
    else target = find(true);
    if (!target) return {};
    _attackTarget = toInt32(target->bid());
    return _attackTarget;
}

// Finds the character behind a bid, be it the local player or a local NPC. An unknown bid gives an
// empty reference.
static Ref<QMBattleCharacter> characterOf(int32_t bid) {
    if (bid == localBid()) return QMBattle::getInstance()->playerController->localPlayer->character();
    const Ref<QMBattleLocalNPCPlayer> npc = npcs().getLocalNpcById(bid);
    return npc ? npc->character() : Ref<QMBattleCharacter>();
}

std::optional<Vector3> QMBattleLocalNPCPlayer::getPositionByBid(int32_t bid) const {
    const Ref<QMBattleCharacter> character = characterOf(bid);
    if (!character) return {};
    return character->model->position();
}

bool QMBattleLocalNPCPlayer::sees(int32_t bid) const {
    const auto eyesOf = [](const QMBattleCharacter& character) {
        return character.model->position() + Vector3{0, 0, character.getEyeHeight()};
    };
    const Ref<QMBattleCharacter> other = characterOf(bid);
    if (!other) return false;
    // The second argument of isBlocked is the whole way between both pairs of eyes, not a unit
    // vector.
    const Vector3 from = eyesOf(*other); // the direction matters, because walls block from one side only
    return !QMBattle::getInstance()->world->isBlocked(from, eyesOf(*_character) - from, 1);
}

// --- Movement ----------------------------------------------------------------------------------------------------

Vector3 QMBattleLocalNPCPlayer::place() const { return _character->model->position(); }

bool QMBattleLocalNPCPlayer::reachTarget(const Vector3& point, double threshold) const {
    return GeometryUtil::distance(place(), point) < threshold;
}

void QMBattleLocalNPCPlayer::runToTarget(const Vector3& point, double threshold) {
    if (reachTarget(point, threshold)) return;
    // The step starts at the model, not at the old _position, so the goal stays one step ahead of
    // the model however far playback has come. From x = 0 towards x = 300, _position becomes x =
    // 100.
    _position = place() + (point - place()).normalised() * RUN_SPEED;
    setDirectionToTarget(_position);
}

void QMBattleLocalNPCPlayer::makeRoom() {
    // `ROOM`: distance that NPCs keep from one another; `WIDTH`: half a body's width; `MIDDLE`: height of its centre
    constexpr double ROOM = 75, WIDTH = 34, MIDDLE = 90;
    for (const auto& [bid, other] : npcs().localNpcs) {
        if (other.get() == this) return; // of two NPCs, only the later one in the list steps aside
        // Compares the planned positions, not the models. Each push changes _position, so the next
        // neighbour is measured from the corrected place.
        const Vector3 between = _position - other->_position;
        const double distance = GeometryUtil::horizontalLength(between);
        if (!isAlive(other) || distance >= ROOM) continue;
        // Two NPCs on nearly the same spot give no usable direction, and dividing by their
        // distance could mean dividing by zero. The angle then comes from the NPC's own bid, so
        // that different NPCs tend to leave in different directions.
        const Vector3 away = distance > 1 ? Vector3{between.x, between.y, 0} * (1 / distance)
                                          : Vector3{std::cos(toNumber(_bid)), std::sin(toNumber(_bid)), 0};
        // The push is just what is lacking to ROOM: at a distance of 45 the NPC moves 30 away. The
        // start is raised to the middle of the body for the collision test.
        const Vector3 from = _position + Vector3{0, 0, MIDDLE}, way = away * (ROOM - distance);
        QMWorld& world = *QMBattle::getInstance()->world;
        Vector3 to;
        world.getCollider(WIDTH, WIDTH, WIDTH)
            ->calculateDestination(from, way, world.getCollision(from, way, WIDTH, WIDTH, WIDTH), to);
        // Takes over the destination that the collision test allows, but not its z, which contains
        // the added MIDDLE.
        _position.x = to.x, _position.y = to.y;
    }
}

void QMBattleLocalNPCPlayer::setDirectionToTarget(const Vector3& point) {
    const Vector3 way = point - place();
    const double angle = GeometryUtil::angleBetween(way, {1, 0, 0});
    // The angle to the x axis has no sign, so way.y supplies it, and a quarter turn is added. A
    // point along +x gives pi / 2, one along +y gives pi, and one along -y gives 0.
    _rotationZ = (way.y > 0 ? angle : -angle) + std::numbers::pi / 2;
}

void QMBattleLocalNPCPlayer::runCircle() {
    // The nearest part of the path is looked up only once; from then on the index just moves
    // forward by one and wraps at the end.
    if (_circleTarget < 0) _circleTarget = getNextCircleTargetIndex(place(), LOOP_REACH);
    // A decision that finds the point reached only advances the index; the run goes on with the
    // next decision.
    if (reachTarget(loopPoint(_circleTarget), LOOP_REACH)) _circleTarget = onLoop(_circleTarget + 1);
    else runToTarget(loopPoint(_circleTarget), LOOP_REACH);
}

int32_t QMBattleLocalNPCPlayer::getNextCircleTargetIndex(const Vector3& position, double threshold) {
    const int32_t nearest = nearestPathIndex(position), next = onLoop(nearest + 1);
    const Vector3& point = loopPoint(nearest);
    if (GeometryUtil::distance(position, point) < threshold) return next;
    return (point - position).dot(point - loopPoint(next)) < 0 ? next : nearest;
}

int32_t QMBattleLocalNPCPlayer::nearestPathIndex(const Vector3& position) {
    // Distances are compared as whole numbers, so 250.2 and 250.4 are equal, and min_element then
    // returns the earlier index.
    const auto whole = [&](const Vector3& point) { return toInt32(GeometryUtil::distance(position, point)); };
    return static_cast<int32_t>(
        std::min_element(LOOP.begin(), LOOP.end(),
                         [&](const Vector3& a, const Vector3& b) { return whole(a) < whole(b); }) -
        LOOP.begin());
}

// --- Attacks -----------------------------------------------------------------------------------------------------

void QMBattleLocalNPCPlayer::shootTarget(int32_t target) {
    const std::optional<Vector3> position = getPositionByBid(target);
    if (!position) return;
    // Both sides are reduced to their nearest point on the path, so the way around the map can be
    // found by counting points.
    const int32_t here = nearestPathIndex(place()), there = nearestPathIndex(*position);
    if (here == there && sees(target)) {
        attack(target, 1000);
        return;
    }
    // Takes the shorter way round. From 2 to 34 the difference is 32, more than 18, so the NPC
    // steps back to 1; from 34 to 2 it wraps to 4, so the NPC goes on to 35. With the same nearest
    // point but no clear view, it runs to that point itself.
    const int32_t step = here == there ? 0 : onLoop(there - here) > LENGTH / 2 ? -1 : 1;
    runToTarget(loopPoint(onLoop(here + step)), LOOP_REACH);
}

void QMBattleLocalNPCPlayer::attack(int32_t target, double range) {
    const std::optional<Vector3> position = getPositionByBid(target);
    if (!position || _character->hp <= 0) return;
    // The range is 100 for cutting and 1000 for shooting. Outside it, a decision is spent on
    // approaching and cannot hit.
    if (!reachTarget(*position, range)) {
        runToTarget({position->x, position->y, place().z}, RUN_SPEED); // keeps its own height, in case the target jumps
        fire(false);
        return;
    }
    fire(true);
    setDirectionToTarget(*position);
    // The character exists here, because getPositionByBid has found it above.
    if (characterOf(target)->hp > 0) playShot();
    // With random() spread evenly from 0 to 1, about three in ten decisions within range get past
    // this line.
    if (Random::random() * 1000 >= 300) return;
    if (target == localBid()) attackUser();
    else attackNpc(target);
}

void QMBattleLocalNPCPlayer::playShot() {
    if (!_character->currentWeapon) return;
    // Whether a hit follows is rolled separately in attack, so shots are also played for decisions
    // that miss.
    if (const auto trigger = QMBattleWeaponFireAbility::of(*_character->currentWeapon)) trigger->playShot();
}

static Ref<HitOne> hitWith(const Ref<QMBattleWeapon>& weapon) {
    Ref<HitOne> hit = make<HitOne>();
    // Without a weapon or its data, the hit carries the id 0.
    hit->wID = toText(weapon && weapon->vo() ? weapon->vo()->id : 0);
    return hit;
}

void QMBattleLocalNPCPlayer::attackUser() {
    const Ref<QMBattleLocalPlayer>& user = QMBattle::getInstance()->playerController->localPlayer;
    if (user->character()->hp <= 0 || user->isInvincible()) return;
    const Ref<HitOne> hit = hitWith(_character->currentWeapon);
    hit->dmgHp = toInt32(30 * Random::random());
    // The remaining hp stops at zero, and s is 1 for a survivor and 0 for a kill: 20 hp less 25
    // damage gives hp 0 and s 0.
    hit->hp = std::max(0, user->character()->hp - hit->dmgHp);
    hit->s = hit->hp > 0 ? 1 : 0;
    user->hitByPlayer(hit, _xid);
    // Reads the hp again, because hitByPlayer may have killed the user.
    if (user->character()->hp <= 0) fire(false);
}

void QMBattleLocalNPCPlayer::attackNpc(int32_t target) {
    const Ref<QMBattleLocalNPCPlayer> npc = npcs().getLocalNpcById(target);
    // A second roll on top of the one in attack: three in ten times one in ten leaves about 3 hits
    // in 100 decisions.
    if (!isAlive(npc) || Random::random() * 100 >= 10) return;
    const Ref<HitOne> hit = hitWith(_character->currentWeapon);
    hit->dmgHp = 110;
    npc->handlePvpHitHp(*hit, _xid);
    if (!isAlive(npc)) fire(false);
}

// --- Lives and hits ----------------------------------------------------------------------------------------------

void QMBattleLocalNPCPlayer::reborn(const Ref<PlayerReborn>& record) {
    if (!record || toText(record->bid) != _bid) return;
    // The planned position has to move to the spawn point too; otherwise the next status unit
    // would report the place of the last life.
    _position = {double(record->x), double(record->y), double(record->z)};
    _rotationZ = GeometryUtil::toRad(record->r);
    QMBattleNetPlayer::reborn(record);
}

void QMBattleLocalNPCPlayer::hitByPlayer(const Ref<HitOne>& hit, const std::string& attacker) {
    if (_character->hp <= 0) return;       // an earlier pellet of the same shot may have killed it
    hit->hp = _character->hp - hit->dmgHp; // computed here, because no server takes part
    // The hp is not raised to zero here: 50 hp less 110 damage leaves -60, which counts as a kill,
    // just as 0 does.
    hit->s = hit->hp > 0 ? 1 : 0;
    QMBattleNetPlayer::hitByPlayer(hit, attacker);
}

void QMBattleLocalNPCPlayer::die(const std::string& killBy, const std::string& killByWeapon, int32_t jishaFangshi,
                                 const std::string& killType, int32_t successiveKill) {
    QMBattleNetPlayer::die(killBy, killByWeapon, jishaFangshi, killType, successiveKill);
    // Only enemies count; the death of an ally leaves the number as it is.
    if (!isTeammate()) ++QMBattle::getInstance()->localNpcController->enemyDied;
}

} // namespace qm
