#include "sample/battle/ResidentFighters.h"

#include "config/AbilityConfig.h"
#include "config/PropConfig.h"
#include "constants/BattleConstants.h"
#include "constants/CommodityConstants.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "platform/core/Numbers.h"
#include "platform/services/Random.h"
#include "sample/battle/Battle.h"
#include "sample/battle/throws.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/zgame/executor/io/rpc/RPC.h"
#include "zgamenet/zgame/executor/io/StatusUnit.h"

#include <algorithm>

namespace qm::sample {

static constexpr int64_t STEP_MS = 200;           // interval of the bots' steps; clients send positions equally often
static constexpr double PACE = 3 * Terrain::PACE; // distance covered in a step, at the speed of running players
static constexpr double RANGE = 2400;             // maximum distance of sight and hits
static constexpr double ARM = 130;                // reach of a knife or a claw
static constexpr double THROW = 500;              // minimum distance of a throw, for the thrower's safety

static constexpr int32_t steps(double seconds) { return static_cast<int32_t>(seconds * 1000 / STEP_MS); }
static Vector3 flat(const Vector3& way) { return {way.x, way.y, 0}; }
static double headingTo(const Vector3& way) { return std::atan2(way.x, -way.y); }
static Vector3 turned(const Vector3& way, double angle) {
    return {way.x * std::cos(angle) - way.y * std::sin(angle), way.x * std::sin(angle) + way.y * std::cos(angle), 0};
}
static double between(double heading, double other) { return std::remainder(other - heading, 2 * std::numbers::pi); }
/// The distance between two bodies. Differences in height count less, so that players on a container can be hit from
/// below.
static double betweenBodies(const Vector3& way) {
    constexpr double body = 100;
    return std::hypot(way.x, way.y, std::max(0.0, std::abs(way.z) - body));
}
static bool fightsByHand(const Fighter& fighter) {
    return fighter.type != CharacterConstants::TYPE_HUMAN || WeaponVO::isMeleeWeapon(fighter.weapon);
}

ResidentFighters::~ResidentFighters() { EventLoop::current().cancel(steps_); }

void ResidentFighters::add(const Ref<Fighter>& fighter) {
    walkers_.push_back({.fighter = fighter});
    if (!steps_) steps_ = EventLoop::current().every(STEP_MS, guarded(this, [this] { step(); }));
}

void ResidentFighters::ceaseFire() {
    for (Walker& walker : walkers_) fire(walker, false);
}

void ResidentFighters::step() {
    const Ref<Battle> keep(&battle_); // a shot may end the battle, which would delete it
    std::erase_if(walkers_, [&](const Walker& one) { return battle_.fighterOf(one.fighter->player) != one.fighter; });
    for (size_t i = 0; i < walkers_.size(); ++i) {
        const Fighter& fighter = *walkers_[i].fighter;
        if (fighter.playing && fighter.hp > 0 && fighter.player->battle == battle_.id) live(walkers_[i]);
    }
}

void ResidentFighters::live(Walker& walker) {
    const Fighter& fighter = *walker.fighter;
    if (walker.life != fighter.life) {
        walker = {
            .fighter = walker.fighter, .life = fighter.life, .hp = fighter.hp, .heading = headingTo(-fighter.place)};
        if (fighter.type == CharacterConstants::TYPE_HUMAN) takeRoute(walker);
    }
    if (fighter.hp < std::exchange(walker.hp, fighter.hp)) walker.alarm = steps(2);
    if (walker.isDragged) return post(walker);
    const std::optional<Target> foe = look(walker);
    walker.alarm = std::max(0, walker.alarm - 1);
    if (foe && foe->id != std::exchange(walker.foe, foe->id)) walker.sees = 0;
    ++(foe ? walker.sees : walker.lost);
    if (foe) walker.lost = 0;
    if (!runErrand(walker, foe.has_value())) {
        if (foe) fight(walker, *foe);
        else roam(walker);
    }
    post(walker);
}

/// The nearest foe in sight, but preferably the same one as before. Residents (bots) see only what is in front of them,
/// but for a while after a hit they see all around.
std::optional<Target> ResidentFighters::look(Walker& walker) const {
    constexpr double corner = 1.1; // radians that he sees to either side
    const Fighter& fighter = *walker.fighter;
    if (walker.blind > 0 && walker.blind-- > 0) return {};
    std::vector<std::pair<double, Target>> seen;
    for (const Target& target : battle_.targetsOf(fighter)) {
        const Vector3 way = target.place - fighter.place;
        const bool isInFront = std::abs(between(walker.heading, headingTo(way))) < corner;
        if (way.length() < RANGE && (isInFront || walker.alarm > 0))
            seen.emplace_back(way.length() * (target.id == walker.foe ? 0.5 : 1), target);
    }
    std::ranges::sort(seen, {}, &std::pair<double, Target>::first);
    const Terrain& ground = battle_.terrain();
    for (const auto& [distance, target] : seen)
        if (ground.isFree(fighter.place, target.place) && !isInSmoke(fighter.place, target.place)) return target;
    return {};
}

// --- Moving about ------------------------------------------------------------------------------------------------

/// Lets a bot begin each life with a detour: if all took the shortest paths, half of the map would stay empty.
void ResidentFighters::takeRoute(Walker& walker) const {
    constexpr double further = 1000;
    walker.goal = battle_.terrain().midway(further);
    walker.patience = steps(20);
}

/// Sends a resident (bot) to where the nearest foe is now, or sometimes to a random place.
void ResidentFighters::chooseGoal(Walker& walker) const {
    constexpr double elsewhere = 0.25;
    const Fighter& fighter = *walker.fighter;
    const std::vector<Target> foes = battle_.targetsOf(fighter);
    walker.patience = steps(8);
    walker.goal = battle_.terrain().somewhere(battle_.area());
    if (foes.empty() || Random::random() < elsewhere) return;
    const auto distance = [&](const Target& foe) { return (foe.place - fighter.place).length(); };
    walker.goal = std::ranges::min(foes, {}, distance).place;
}

/// Moves a resident (bot) who sees no foe. If he has just lost sight of one, he waits a moment before he follows.
void ResidentFighters::roam(Walker& walker) {
    constexpr int32_t waits = steps(0.8), forgets = steps(4);
    const Vector3& place = walker.fighter->place;
    fire(walker, false);
    walker.asideSteps = 0; // the next fight begins with a new side step: the last one may have led him out of sight
    if (walker.foe != 0 && walker.lost < waits) return;
    if (walker.lost == forgets) walker.foe = 0;
    if (--walker.patience <= 0 || !walker.goal || flat(*walker.goal - place).length() < PACE) chooseGoal(walker);
    walkTo(walker, *walker.goal);
}

/// Continues a bot's errand, such as planting a bomb. False if he has none, or has to fight first.
bool ResidentFighters::runErrand(Walker& walker, bool seesFoe) {
    const std::optional<Errand> errand = battle_.errandOf(*walker.fighter);
    if (!errand || (seesFoe && !errand->isUrgent)) {
        walker.errand = 0;
        return false;
    }
    fire(walker, WeaponVO::isC4(walker.fighter->weapon)); // planting a bomb counts as firing it
    if ((errand->place - walker.fighter->place).length() > errand->reach) {
        walker.errand = 0;
        walkTo(walker, errand->place);
        return true;
    }
    if (!errand->done) {
        keepWatch(walker);
        return true;
    }
    if (errand->seconds > 0) walker.pitch = -1; // looks down at his work
    if (walker.errand++ == 0 && errand->begin) errand->begin();
    if (walker.errand > steps(errand->seconds)) {
        walker.errand = 0;
        errand->done();
    }
    return true;
}

/// Lets a bot look along the path by which the nearest foe would come. Meanwhile he also notices foes behind him.
void ResidentFighters::keepWatch(Walker& walker) const {
    walker.alarm = steps(0.4);
    if (--walker.patience <= 0 || !walker.goal) {
        chooseGoal(walker);
        walker.patience = steps(2);
    }
    const Vector3& place = walker.fighter->place;
    face(walker, battle_.terrain().next(place, *walker.goal, battle_.area()) - place, 0.5);
    walker.pitch = 0;
}

void ResidentFighters::face(Walker& walker, const Vector3& way, double turn) {
    if (flat(way).length() >= 1) walker.heading += std::clamp(between(walker.heading, headingTo(way)), -turn, turn);
}

void ResidentFighters::walkTo(Walker& walker, const Vector3& goal) {
    constexpr double turn = 0.9; // maximum in a step, in radians
    const Vector3 place = walker.fighter->place;
    const Vector3 way = flat(battle_.terrain().next(place, goal, battle_.area()) - place);
    if (way.length() < 1) return walker.goal.reset();
    face(walker, way, turn);
    walker.pitch = 0;
    go(walker, way);
    constexpr int32_t longEnough = steps(2);
    if (walker.held <= longEnough) return;
    walker.goal = battle_.terrain().somewhere(battle_.area());
    walker.held = 0;
}

/// Takes a step in the given direction, or past whatever blocks it.
void ResidentFighters::go(Walker& walker, const Vector3& way) {
    const Vector3 step = way.normalised() * std::min(PACE, way.length());
    if (tread(walker, step)) {
        walker.held = 0;
        return;
    }
    ++walker.held;
    for (const double turn : {0.8, 1.6, -0.8, -1.6})
        if (tread(walker, turned(step, turn * walker.side))) {
            if (turn < 0) walker.side = -walker.side; // from now on he passes others on this side
            return;
        }
}

bool ResidentFighters::tread(Walker& walker, const Vector3& step) {
    Vector3& place = walker.fighter->place;
    const Vector3 there = battle_.terrain().step(place, place + step);
    const bool isWay = flat(there - place).length() >= step.length() / 2 && battle_.area().holds(there);
    if (!isWay || isBlocked(walker, there)) return false;
    place = there;
    return true;
}

/// Whether somebody is too close to `place` for a bot to go there. A bot who has been blocked for a while passes
/// players at a smaller distance, and walks through other bots.
bool ResidentFighters::isBlocked(const Walker& walker, const Vector3& place) const {
    constexpr int32_t polite = 2; // blocked steps after which he passes more closely
    const double apart = walker.held > polite ? 60 : 90;
    const Vector3& from = walker.fighter->place;
    return std::ranges::any_of(battle_.fighters_, [&](const Ref<Fighter>& other) {
        if (other == walker.fighter || !other->playing || other->hp <= 0) return false;
        if (other->player->residentId && walker.held > polite) return false;
        const Vector3 there = battle_.placeOf(*other);
        const double distance = (there - place).length();
        return distance < apart && distance < (there - from).length();
    });
}

void ResidentFighters::post(const Walker& walker) const {
    constexpr double level = -std::numbers::pi / 2;
    const Fighter& fighter = *walker.fighter;
    StatusUnit unit;
    unit.deltaTime = battle_.runningMs();
    unit.setExecutorStatus(StatusUnit::CHAPOSX, toInt32(fighter.place.x));
    unit.setExecutorStatus(StatusUnit::CHAPOSY, toInt32(fighter.place.y));
    unit.setExecutorStatus(StatusUnit::CHAPOSZ, toInt32(fighter.place.z));
    unit.setExecutorStatus(StatusUnit::CHAROTX, level + walker.pitch);
    unit.setExecutorStatus(StatusUnit::CHAROTZ, walker.heading);
    battle_.move(*unit.toSendableSU(fighter.bid()));
}

// --- In a fight --------------------------------------------------------------------------------------------------

/// Attacks a foe in sight: with knife or claws in repeated blows, with a gun in bursts of three shots after a short
/// reaction time. Sniper rifles fire single shots.
void ResidentFighters::fight(Walker& walker, const Target& foe) {
    // `startled`: reaction time before the first shot; `burst`, `blow`: time from one burst or blow to the next.
    constexpr int32_t startled = steps(1), burst = steps(1.6), blow = steps(0.8);
    constexpr double turn = 1.2, chance = 0.3, chanceByHand = 0.5;
    constexpr int32_t harm = 60, harmByHand = 40; // damage of a whole burst, and of a blow
    const Vector3 way = foe.place - walker.fighter->place;
    const double distance = way.length();
    face(walker, way, turn);
    walker.pitch = std::atan2(way.z, flat(way).length());
    walker.goal = foe.place; // where to search if the foe disappears
    walker.patience = steps(8);
    if (battle_.settings_->mN == RoomMode::GRENADE) chooseWeapon(*walker.fighter, distance);
    if (WeaponVO::isThorwingWeapon(walker.fighter->weapon)) return throwAt(walker, foe);
    if (fightsByHand(*walker.fighter)) {
        constexpr double near = ARM * 0.7;
        constexpr int32_t swing = steps(0.6); // a shorter swing wouldn't show on clients
        const double gap = betweenBodies(way);
        if (distance > ARM * 2) walkTo(walker, foe.place);
        else if (gap > near) go(walker, flat(way) * (1 - near / gap));
        const int32_t phase = walker.sees % blow;
        const bool reaches = gap < ARM;
        fire(walker, reaches && phase < swing);
        if (reaches && phase == 0) hit(walker, foe, chanceByHand, harmByHand);
        return;
    }
    const int32_t weapon = walker.fighter->weapon;
    const int32_t shots = WeaponVO::isSniper(weapon) ? 1 : 3;
    const int32_t phase = walker.sees < startled ? burst : (walker.sees - startled) % burst;
    const bool shoots = phase % 2 == 0 && phase / 2 < shots;
    const bool holdsTrigger = !WeaponVO::isSecondaryWeapon(weapon); // a pistol needs a press for each shot
    fire(walker, holdsTrigger ? phase < 2 * shots - 1 : shoots);
    if (shoots) {
        tellRounds(walker);
        hit(walker, foe, aimOf(*walker.fighter) * chance * (1 - distance * distance / (RANGE * RANGE)), harm / shots);
    }
    stepAside(walker, foe.place);
}

/// In bomb battles, residents (bots) hit better while a real player on their side dies without having killed as many as
/// they have on average: otherwise his side would lose nearly every round.
double ResidentFighters::aimOf(const Fighter& fighter) const {
    constexpr double better = 1.4; // three and such a player win every second round against four
    if (battle_.settings_->mN != RoomMode::BOMB) return 1;
    const auto isMate = [&](const Fighter& one) { return one.playing && one.side == fighter.side; };
    double kills = 0, mates = 0;
    for (const Ref<Fighter>& one : battle_.fighters_)
        if (isMate(*one) && one->player->residentId) kills += one->kills, ++mates;
    const auto needsHelp = [&](const Ref<Fighter>& one) {
        return isMate(*one) && !one->player->residentId && one->deaths > 0 && one->kills * mates < kills;
    };
    return std::ranges::any_of(battle_.fighters_, needsHelp) ? better : 1;
}

/// Moves in a zigzag while he fights: towards a distant foe, away from a close one, otherwise from side to side.
void ResidentFighters::stepAside(Walker& walker, const Vector3& foe) {
    const Vector3& place = walker.fighter->place;
    const double distance = (foe - place).length();
    const double wanted =
        WeaponVO::isThorwingWeapon(walker.fighter->weapon) ? THROW : battle_.distanceOf(*walker.fighter);
    const bool isFar = distance > 2 * wanted, isNear = distance < wanted;
    const auto next = [&](const Vector3& goal) { return battle_.terrain().next(place, goal, battle_.area()); };
    if (--walker.asideSteps > 0) {
        if (walker.detour) return go(walker, flat(next(*walker.detour) - place));
        if (walker.aside == Vector3() || tread(walker, walker.aside)) return;
        walker.aside = {};
        walker.asideSteps = steps(isFar ? 0.8 : 0.4);
        if (isFar) walker.detour = foe; // gets out of a narrow place, along the path to the foe
        return;
    }
    const Vector3 ahead = flat((isFar ? next(foe) : foe) - place).normalised() * PACE;
    const double usual = isNear ? 2.4 : isFar ? 0.9 : 1.1 + Random::random();
    walker.side = -walker.side;
    walker.asideSteps = steps(0.6 + Random::random());
    walker.detour.reset();
    for (const double angle : {usual, -usual, isNear ? std::numbers::pi : 0.0, 1.6, -1.6}) {
        walker.aside = turned(ahead, angle * walker.side);
        if (tread(walker, walker.aside)) return;
    }
    walker.aside = {};
    if (isNear) leaveCorner(walker, foe);
}

/// Lets a cornered bot run to a place far from his foe, past the foe if necessary.
void ResidentFighters::leaveCorner(Walker& walker, const Vector3& foe) {
    std::vector<Vector3> places(4);
    std::ranges::generate(places, [&] { return battle_.terrain().somewhere(battle_.area()); });
    walker.detour = std::ranges::max(places, {}, [&](const Vector3& place) { return (place - foe).length(); });
    walker.asideSteps = steps(3);
}

void ResidentFighters::fire(Walker& walker, bool on) const {
    if (std::exchange(walker.fires, on) == on) return;
    constexpr int32_t ofWeapons = 1, ofInfected = 12; // ability ids of attacks with weapons, and with claws
    const Fighter& fighter = *walker.fighter;
    const auto call = [&](AbilityRPC& news, int32_t ability) {
        news.bid = fighter.bid();
        news.id = ability;
        news.functionID = on ? AbilityRPC::FUNCTION_START : AbilityRPC::FUNCTION_STOP;
        ByteArray bytes;
        news.encode(bytes);
        battle_.move(bytes);
    };
    if (fighter.type != CharacterConstants::TYPE_HUMAN) {
        CharacterAbilityRPC claws;
        return call(claws, ofInfected);
    }
    WeaponAbilityRPC shots;
    shots.weapon = fighter.weapon;
    call(shots, ofWeapons);
}

/// Tells spectators how many rounds a resident (bot) has in his magazine. The magazine refills by itself, and he never
/// runs out of ammunition.
void ResidentFighters::tellRounds(Walker& walker) const {
    const Ref<WeaponVO> weapon = PropConfig::instance().getWeapon(walker.fighter->weapon);
    if (!weapon || weapon->clipCapacity <= 0) return;
    BulletSyncRPC rounds;
    rounds.bid = walker.fighter->bid();
    rounds.cb = weapon->clipCapacity - ++walker.shots % weapon->clipCapacity;
    rounds.rb = weapon->getBulletsCarryingCapacity();
    ByteArray bytes;
    rounds.encode(bytes);
    battle_.move(bytes);
}

void ResidentFighters::hit(const Walker& walker, const Target& foe, double chance, int32_t harm) const {
    if (Random::random() >= chance) return;
    const bool hasWeapon = walker.fighter->type == CharacterConstants::TYPE_HUMAN;
    report(*walker.fighter, *walker.fighter, foe, hasWeapon ? walker.fighter->weapon : 0, harm * foe.harm);
}

/// Reports a hit by or on a resident (bot), as clients do for their players.
void ResidentFighters::report(const Fighter& reporter, const Fighter& shooter, const Target& foe, int32_t weapon,
                              int32_t damage) const {
    const Ref<HitOne> hit = make<HitOne>();
    hit->id = foe.id;
    hit->hiT = foe.isMonster ? "mon" : "cha";
    hit->hiW = "body";
    hit->wID = toText(weapon);
    hit->dmgHp = damage;
    BulletHit shot;
    shot.fID = shooter.bid();
    shot.hPR = List<Ref<HitOne>>::of({hit});
    battle_.hit(reporter.player, shot);
}

// --- Grenades ----------------------------------------------------------------------------------------------------

/// Takes a knife against a close foe, a grenade against a distant one.
void ResidentFighters::chooseWeapon(const Fighter& fighter, double distance) const {
    constexpr double near = 300;
    if (fightsByHand(fighter) && distance > THROW)
        battle_.hold(fighter.player, fighter.package, PropIDConstants::QM_BOMB);
    if (!fightsByHand(fighter) && distance < near)
        battle_.hold(fighter.player, fighter.package, PropIDConstants::QM_KNIFE);
}

/// Throws a grenade every few seconds, aimed at a random place around the foe.
void ResidentFighters::throwAt(Walker& walker, const Target& foe) {
    constexpr int32_t startled = steps(1), windUp = steps(0.6), pause = steps(4);
    constexpr double miss = 600;
    const Fighter& fighter = *walker.fighter;
    walker.rest = std::max(0, walker.rest - 1);
    if (walker.rest == 0 && walker.fires) {
        const Vector3 beside = turned({miss * Random::random(), 0, 0}, 2 * std::numbers::pi * Random::random());
        const Ref<WeaponVO> grenade = PropConfig::instance().getWeapon(fighter.weapon);
        battle_.throwIt(fighter.player, aimedThrow(foe.place + beside, fighter.place, *grenade, battle_.terrain()));
        walker.fires = false; // needs no message: clients end the attack when they show the throw
        walker.rest = pause;
    } else if (walker.rest == 0 && walker.sees >= startled && (foe.place - fighter.place).length() > THROW) {
        fire(walker, true);
        walker.rest = windUp;
    }
    stepAside(walker, foe.place);
}

void ResidentFighters::awaitBurst(const Ref<Fighter>& thrower, int32_t weapon, const FireInTheHole& thrown) {
    for (const Ref<AbilityVO>& ability : AbilityConfig::instance().props.getValue(toText(weapon)).items())
        if (const Ref<ThrowAbilityVO> row = ability.as<ThrowAbilityVO>()) {
            const WeaponVO& grenade = *PropConfig::instance().getWeapon(weapon);
            const Blast blast{thrower, weapon, row, burstOf(thrown, grenade, battle_.terrain())};
            battle_.after(grenade.grenadeExplodeDetention, [this, blast] { burst(blast); });
        }
}

void ResidentFighters::awaitJet(const Ref<Fighter>& fighter, int32_t skill) {
    for (const Ref<AbilityVO>& ability : AbilityConfig::instance().props.getValue(toText(fighter->role)).items())
        if (const Ref<JetAbilityVO> jet = ability.as<JetAbilityVO>(); jet && jet->id == skill) {
            const WeaponVO& swarm = *PropConfig::instance().getWeapon(jet->bombID);
            const Vector3 view = battle_.world_.views[fighter->bid()];
            awaitBurst(fighter, swarm.id, thrownAlong(view, battle_.placeOf(*fighter), swarm, battle_.terrain()));
        }
}

void ResidentFighters::burst(const Blast& blast) {
    constexpr double cloud = 17; // seconds that smoke lasts
    harm(blast, [&](const Fighter& one) { return blast.row->damageAt((blast.place - one.place).length()); });
    if (blast.row->forceTime > 0) drag(blast, steps(blast.row->forceTime));
    if (WeaponVO::isFlashbangWeapon(blast.weapon)) blind(*blast.row, blast.place);
    if (!WeaponVO::isSmokebangWeapon(blast.weapon)) return;
    smoke_.push_back(blast.place);
    battle_.after(cloud, [this] { smoke_.erase(smoke_.begin()); });
}

/// Damages the residents (bots) after an explosion: the thrower and his foes, but not his comrades. Nothing happens if
/// the thrower has left the battle.
void ResidentFighters::harm(const Blast& blast, const std::function<int32_t(const Fighter&)>& damage) const {
    const Ref<Battle> keep(&battle_);
    for (const Walker& walker : walkers_) {
        const Ref<Fighter> one = walker.fighter;
        const int32_t loss = damage(*one);
        const bool isSpared = one != blast.thrower && !battle_.areFoes(*blast.thrower, *one);
        if (blast.thrower->playing && !isSpared && loss >= 1)
            report(*one, *blast.thrower, {one->bid(), one->place}, blast.weapon, loss);
    }
}

/// Pulls nearby mothers (the round's first infected) towards a magnetic grenade, for `left` more steps. At the end the
/// grenade damages all mothers, however far away, as it does on clients.
void ResidentFighters::drag(const Blast& blast, int32_t left) {
    constexpr double ticks = STEP_MS / 50.0;
    const ThrowAbilityVO& force = *blast.row;
    const auto isMother = [](const Fighter& one) { return one.type == CharacterConstants::TYPE_EVIL; };
    for (Walker& walker : walkers_) {
        Vector3& place = walker.fighter->place;
        const Vector3 way = flat(blast.place - place);
        walker.isDragged = left > 0 && isMother(*walker.fighter) && way.length() < force.forceRange;
        const double pull = std::min(force.forceSpeed * ticks, way.length());
        if (walker.isDragged) place = battle_.terrain().step(place, place + way.normalised() * pull);
    }
    if (left > 0) return battle_.after(STEP_MS / 1000.0, [this, blast, left] { drag(blast, left - 1); });
    harm(blast, [&](const Fighter& one) { return isMother(one) ? force.forceDamage * force.forceTime * 10 : 0; });
}

/// Blinds all residents (bots) who can see the flash, for longer if they look straight at it.
void ResidentFighters::blind(const ThrowAbilityVO& flash, const Vector3& place) {
    for (Walker& walker : walkers_) {
        const Vector3& eyes = walker.fighter->place;
        const double aside = std::abs(between(walker.heading, headingTo(place - eyes)));
        if (battle_.terrain().isFree(eyes, place))
            walker.blind = steps((flash.flashTime + flash.flashTimePlus / 2) / std::pow(1.2, 2 * aside) / 1000);
    }
}

bool ResidentFighters::isInSmoke(const Vector3& from, const Vector3& to) const {
    constexpr double thick = 300;
    const Vector3 way = to - from;
    return std::ranges::any_of(smoke_, [&](const Vector3& cloud) {
        const double nearest = std::clamp((cloud - from).dot(way) / std::max(way.dot(way), 1.0), 0.0, 1.0);
        return (from + way * nearest - cloud).length() < thick;
    });
}

} // namespace qm::sample
