/*
 * Runs a battle of players against waves of monsters. The first newcomer sets off the first wave;
 * from then on a timer moves the monsters and lets them bite, while hits by players reduce
 * `beasts_` until it is empty. That ends the wave, and after a pause either the next one starts or
 * the battle is won. Deaths use up lives, and the battle is lost when all fighters stay dead
 * without one. Gold from hits pays for supplies, whose effects reach the clients in the same
 * message as those of boxes.
 */
#include "sample/battle/SurvivalBattle.h"

#include "config/MonsterConfig.h"
#include "config/SurvivalConfig.h"
#include "mvc/vo/challenge/MonsterVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "mvc/vo/survival/SurvivalVO.h"
#include "platform/core/Numbers.h"
#include "platform/services/Random.h"
#include "sample/battle/ResidentFighters.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Pve.h"
#include "zgamenet/zgame/executor/io/MStatusArray.h"

#include <algorithm>

namespace qm::sample {

// Each spawn through `reborn` takes one life, even the first, so 2 are left once a player has
// entered the battle.
static constexpr int32_t LIVES = 3;
// The interval also sets the length of a step: 160 * 400 / 1000 = 64 units, or 32 while monsters
// are slowed.
static constexpr int64_t MOVE_MS = 400;
static constexpr double SPEED = 160;                                 // world units a second
static constexpr int32_t STAND = 1, WALK = 2, BITE = 5;              // what a monster does
// The types count from 1 without a gap, so the last one is also their number. `dropFrom` relies on
// this.
enum { GOLD = 1, BOOST, SHOOT, SLOW, AMMO, HEAL, BOX_TYPES = HEAL }; // boxes that monsters leave
static constexpr int32_t HEAL_PRICE = 50, AMMO_PRICE = 50, LEVEL_PRICE = 400;

SurvivalBattle::SurvivalBattle(World& world, const Ref<Occasion>& occasion) : Battle(world, occasion) {
    // The timer also runs between waves, when `moveAll` has nothing to do. It repeats until the
    // destructor cancels it.
    moves_ = EventLoop::current().every(MOVE_MS, guarded(this, [this] { moveAll(); }));
}
SurvivalBattle::~SurvivalBattle() { EventLoop::current().cancel(moves_); }

// --- Waves -------------------------------------------------------------------------------------------------------

void SurvivalBattle::begun(Fighter& fighter) {
    constexpr double calm = 5;
    fighter.lives = LIVES;
    reborn(fighter);
    tellState();
    showDrops(fighter);
    if (wave_ == 0)
        after(calm, [this] {
            // Several players may come before the first wave, and each of them schedules a start.
            // This second check lets only one of these calls start it.
            if (wave_ == 0) startWave();
        });
}

/// A spawn point for a monster, far from the players and preferably out of their sight: the best of ten random places.
Vector3 SurvivalBattle::lair() const {
    constexpr double far = 900;
    // Rates a place by its distance to the nearest living player, halved if nothing stands between
    // them and capped at 900. A player 1000 away in plain view counts as 500, one 700 away behind
    // a wall as 700, so the first is worse.
    const auto room = [&](const Vector3& place) {
        double least = far;
        for (const Ref<Fighter>& fighter : fighters_) {
            if (!fighter->playing || fighter->hp <= 0) continue;
            const Vector3 there = placeOf(*fighter);
            const double distance = (there - place).length();
            // At twice `least` or more, even the halved distance could not lower the result, so
            // the costlier test for obstacles is left out.
            if (distance < 2 * least) least = std::min(least, terrain().isFree(there, place) ? distance / 2 : distance);
        }
        return least;
    };
    std::vector<Vector3> places(10);
    std::ranges::generate(places, [&] { return terrain().somewhere(area()); });
    // If no player is alive, all places are rated 900 and the first one is taken.
    return std::ranges::max(places, {}, room);
}

/// The player spawns at a spawn point of side 1 or 2, whichever is further from the monsters.
Vector3 SurvivalBattle::bornPlace(const Fighter& fighter) const {
    // Without monsters both points are rated infinite, and the one of side 1 wins the tie.
    const auto room = [&](const Vector3& place) {
        double least = INFINITY;
        for (const Beast& beast : beasts_) least = std::min(least, (beast.place - place).length());
        return least;
    };
    return std::ranges::max({bornPlaceOf(1, fighter), bornPlaceOf(2, fighter)}, {}, room);
}

/// Each wave has more monsters than the last one, and more of the stronger kinds. All difficulty levels have the same
/// waves. Two players get a quarter more monsters than one.
void SurvivalBattle::startWave() {
    PveRoundStart start;
    // The number rises before it is sent and before the formulas below use it, so the first wave
    // is 1 and 0 means that none has started.
    start.rdNo = ++wave_;
    tell(start.encode());

    MonsterReborn born;
    born.ms = List<Ref<Monster>>::of();
    const std::vector<Ref<MonsterVO>> kinds = MonsterConfig::monstersOn(settings_->mid);
    // In wave 5 this gives (3 + 2) * 4 / 4 = 5 monsters for one player and 5 * 5 / 4 = 6.25, thus
    // 6, for two.
    const int32_t count = toInt32((3 + 0.4 * wave_) * (3 + playing(1)) / 4);
    const double strength = 0.085 * wave_; // for example 1.3: 30 % are of the third kind, 70 % of the second
    for (int32_t i = 0; i < count && !kinds.empty(); ++i) {
        Beast beast;
        beast.id = newId();
        // The whole part of the sum is the index of the kind. In wave 10 with 7 monsters,
        // `strength` is 0.85: the first gets 0.85 + 0.07, which is kind 0, and the other six get
        // more than 1, which is kind 1. In late waves the sum passes the end of the list, and the
        // limit keeps the last kind.
        beast.kind = kinds[std::min(kinds.size() - 1, static_cast<size_t>(strength + (i + 0.5) / count))];
        beast.hp = beast.kind->hp;
        // `last` must start here too, because `move` measures sidesteps from it.
        beast.place = beast.last = lair();
        Ref<Monster> news = make<Monster>();
        news->id = beast.id;
        news->type = beast.kind->type;
        news->x = toInt32(beast.place.x), news->y = toInt32(beast.place.y), news->z = toInt32(beast.place.z);
        news->hp = beast.hp;
        born.ms.push(news);
        beasts_.push_back(beast);
    }
    born.len = born.ms.size();
    tell(born.encode());
}

List<Ref<PveScore>> SurvivalBattle::scores() const {
    List<Ref<PveScore>> all = List<Ref<PveScore>>::of();
    for (const Ref<Fighter>& fighter : fighters_) {
        if (!fighter->playing) continue;
        Ref<PveScore> one = make<PveScore>();
        one->bId = fighter->bid();
        one->score = fighter->score;
        one->gold = fighter->gold;
        all.push(one);
    }
    return all;
}

/// Clients need this message to fill their list of players. It also shows the monsters to latecomers.
void SurvivalBattle::tellState() const {
    // Positions are not filled in here; clients get them from `tellMoves`.
    PveMonsterState state;
    state.rdNo = wave_;
    state.mf = List<Ref<MonsterBattleState>>::of();
    for (const Beast& beast : beasts_) {
        Ref<MonsterBattleState> one = make<MonsterBattleState>();
        one->id = beast.id;
        one->type = beast.kind->type;
        one->hp = beast.hp;
        state.mf.push(one);
    }
    state.mfLen = state.mf.size();
    state.pb = scores();
    state.pbLen = state.pb.size();
    tell(state.encode());
}

void SurvivalBattle::endWave() {
    constexpr double pause = 12; // seconds: enough to reach a supply station from anywhere
    PveRoundOver over;
    over.pb = scores();
    over.pbLen = over.pb.size();
    tell(over.encode());
    // Decided before the pause, because the callback below and `winner` both read it.
    won_ = wave_ >= settings_->wT;
    after(pause, [this] {
        if (won_) return end();
        // `reborn` takes a life even from those who have none, so the count falls from 0 to -1.
        // This is why other checks use `<= 0` and not `== 0`.
        for (const Ref<Fighter>& fighter : fighters_) // players without a life get one for the next wave
            if (fighter->playing && fighter->hp <= 0 && fighter->lives <= 0) reborn(*fighter);
        startWave();
    });
}

// --- Monsters ----------------------------------------------------------------------------------------------------

Ref<Fighter> SurvivalBattle::nearest(const Vector3& place) const {
    // Stays null if nobody is alive. Distances use the stored `place`, which `moveAll` updates
    // before it calls this.
    Ref<Fighter> prey;
    double least = 0;
    for (const Ref<Fighter>& fighter : fighters_) {
        if (!fighter->playing || fighter->hp <= 0) continue;
        const double distance = (fighter->place - place).length();
        if (!prey || distance < least) prey = fighter, least = distance;
    }
    return prey;
}

void SurvivalBattle::moveAll() {
    if (beasts_.empty()) return;
    // Done once before the loop, since `nearest`, `bite` and `move` work with the stored
    // positions. The dead keep their last one.
    for (const Ref<Fighter>& fighter : fighters_)
        if (fighter->hp > 0) fighter->place = placeOf(*fighter);
    for (Beast& beast : beasts_) {
        const Ref<Fighter> prey = nearest(beast.place);
        // No prey for one monster means none for the rest. If a bite has just killed the last
        // player, the remaining monsters keep their previous `does`, and the moves are still sent.
        if (!prey) break;
        // Biting comes first, so a monster that bites does not move in the same step.
        beast.does = bite(beast, prey) ? BITE : move(beast, prey->place) ? WALK : STAND;
    }
    tellMoves();
}

// Affects both the length of the steps in `move` and the speed that `tellMoves` announces, so the
// two agree.
double SurvivalBattle::speed() const { return isRunning(slowedAt_) ? SPEED / 2 : SPEED; }

/// Moves a monster towards its prey (a player) and around other monsters. If it has been blocked for a while, it
/// squeezes through them, unless the prey could see that. Returns whether it has moved.
bool SurvivalBattle::move(Beast& beast, const Vector3& prey) const {
    constexpr double player = 35;
    constexpr int32_t polite = 5; // moves for which it waits before it squeezes through
    const double reach = beast.kind->radius + player;
    // This is a point on the way around obstacles, or the prey itself if the monster can go
    // straight to it.
    const Vector3 goal = terrain().next(beast.place, prey, area());
    const Vector3 way{goal.x - beast.place.x, goal.y - beast.place.y, 0};
    // Only the prey is kept at a distance, not a point on the way. With a reach of 60 and the prey
    // 100 away, the step is 40 instead of 64; at 60 it is 0, and the monster stands. That does not
    // count as being blocked, so `held` stays as it is.
    const double length = std::min(speed() * MOVE_MS / 1000, way.length() - (goal == prey ? reach : 0));
    if (length < 1) return false;
    const double heading = std::atan2(way.y, way.x);
    // `held` must exceed 5, so six moves in a row have to fail before the seventh may pass through
    // others.
    const bool squeezes = beast.held > polite && !terrain().isFree(beast.place, prey);
    // Tries straight ahead first, then turns of 0.6 and 1.2 radians to the side that worked last,
    // then the same turns to the other side.
    for (const double aside : {0.0, 0.6, 1.2, -0.6, -1.2}) {
        const double angle = heading + aside * beast.side;
        const Vector3 there = beast.place + Vector3{std::cos(angle), std::sin(angle), 0} * length;
        const Vector3 place = terrain().step(beast.place, there);
        // An unchanged place means that the terrain blocks this direction.
        if (place == beast.place || !area().holds(place)) continue;
        if (!squeezes && isCrowded(place, beast, goal, aside == 0)) continue;
        // `last` is where the monster stood before its latest move. A sidestep must end at least
        // one step length away from there; straight steps are exempt.
        if (aside != 0 && (place - beast.last).length() < length) continue; // it would go back and forth
        beast.last = std::exchange(beast.place, place);
        // The other side has worked, so it is tried first from now on. This keeps a monster going
        // around an obstacle in one direction.
        if (aside < 0) beast.side = -beast.side;
        beast.held = 0;
        return true;
    }
    ++beast.held;
    return false;
}

/// Whether the step to `place` would bring a monster too close to another one. If the step leads straight to the goal,
/// only monsters nearer to the goal count.
bool SurvivalBattle::isCrowded(const Vector3& place, const Beast& beast, const Vector3& goal, bool isStraight) const {
    return std::ranges::any_of(beasts_, [&](const Beast& other) {
        const double distance = (other.place - place).length();
        // Monsters may overlap by a quarter: with radii of 40 and 40, only centres closer than 60
        // count. Others from which the step leads away are ignored, so that two that already
        // overlap can part. On a straight step the one in front ignores those behind it, so a
        // queue does not block itself.
        return other.id != beast.id && distance < 0.75 * (beast.kind->radius + other.kind->radius) &&
               distance <= (other.place - beast.place).length() &&
               (!isStraight || (other.place - goal).length() <= (beast.place - goal).length());
    });
}

bool SurvivalBattle::bite(Beast& beast, const Ref<Fighter>& prey) {
    // Only the first skill of a kind is used; a kind without skills does not bite.
    const Ref<MonsterSkillVO> skill =
        beast.kind->skills.empty() ? nullptr : MonsterConfig::s().skills.getValue(beast.kind->skills[0]);
    const double now = world_.time();
    if (!skill || now < beast.nextBite || now < prey->safeUntil ||
        (prey->place - beast.place).length() > skill->hitDistance || !terrain().isFree(beast.place, prey->place))
        return false;
    // `coolDownTime` is in seconds, while the server's time is in milliseconds.
    beast.nextBite = now + skill->coolDownTime * 1000;
    // Health stops at exactly 0, which the check for a death below relies on.
    prey->hp = std::max(0, prey->hp - toInt32(skill->damage + beast.kind->additionalDamage));
    MonsterHit news;
    news.fID = beast.id;
    Ref<MonsterHitOne> hit = make<MonsterHitOne>();
    hit->bid = prey->bid();
    hit->hp = prey->hp;
    news.hPR = List<Ref<MonsterHitOne>>::of({hit});
    news.len = 1;
    tell(news.encode());
    // A monster is no `Fighter`, so the killer is left empty.
    if (prey->hp == 0) killed(*prey, {});
    return true;
}

/// Sends the monsters' positions the same way as the players' movements.
void SurvivalBattle::tellMoves() const {
    // The stream carries no field names or lengths: the order and width of the writes below are
    // the format, and clients must read them in the same way.
    Ref<ByteArray> bytes = make<ByteArray>();
    bytes->writeInt8(MStatusArray::PROTOCOL_MSTATUSARRAY);
    // Milliseconds since the battle began, kept to 24 bits, so the value starts again at 0 after
    // about 4.7 hours.
    bytes->writeUInt24(toUint32(world_.time() - beginTime_) & 0xFFFFFF);
    bytes->writeInt8(static_cast<int32_t>(std::min<size_t>(beasts_.size(), 127)));
    for (const Beast& beast : beasts_) {
        bytes->writeInt16(beast.id);
        bytes->writeInt8(beast.does);
        bytes->writeInt8(beast.does);
        bytes->writeUInt24(0);
        bytes->writeInt16(toInt32(speed()));
        bytes->writeInt16(beast.does == BITE ? 1 : 0);
        bytes->writeInt8(1);
        for (double axis : {beast.place.x, beast.place.y, beast.place.z}) bytes->writeInt16(toInt32(axis));
    }
    for (const Ref<Fighter>& fighter : fighters_)
        if (fighter->playing && world_.toFighter) world_.toFighter(fighter->bid(), bytes);
}

std::vector<Target> SurvivalBattle::targetsOf(const Fighter&) const {
    // The division drops the remainder: waves 1 to 3 give 4, waves 4 to 7 give 5, and wave 8 gives
    // 6.
    const int32_t harm = 4 + wave_ / 4; // factor on the bots' damage, because each wave is stronger
    std::vector<Target> targets;
    for (const Beast& beast : beasts_) targets.push_back({beast.id, beast.place, true, harm});
    return targets;
}

bool SurvivalBattle::hitMonster(Fighter& shooter, HitOne& hit) {
    auto found = std::ranges::find(beasts_, hit.id, &Beast::id);
    // The monster may be dead already, for example if two players hit it at nearly the same time.
    if (found == beasts_.end()) return false;
    // Limits the damage to the health that is left, so that score and gold count only real damage:
    // a hit of 80 on a monster with 30 counts as 30.
    const int32_t damage = std::clamp(hit.dmgHp, 0, found->hp);
    // Kept so that doubling can cover everything this hit earns, for damage as well as for the
    // kill.
    const int32_t before = shooter.gold;
    found->hp -= damage;
    hit.hp = found->hp;
    shooter.score += damage;
    shooter.gold += toInt32(damage * found->kind->damageReward);
    if (found->hp == 0) {
        shooter.gold +=
            toInt32(found->kind->normalKillBonusReward + (hit.hiW == "head" ? found->kind->headshotReward : 0));
        // Must come before `erase`, after which `found` is no longer valid.
        dropFrom(*found);
        beasts_.erase(found);
        if (beasts_.empty())
            after(1, [this] { endWave(); }); // so that clients show the last death before they remove all monsters
    }
    // With 100 gold before and 115 now, another 15 are added, which makes 130.
    if (isRunning(doubledAt_)) shooter.gold += shooter.gold - before;
    DamageReward news;
    news.bid = shooter.bid();
    news.gold = shooter.gold;
    tell(news.encode());
    return true;
}

// --- Boxes that monsters leave -----------------------------------------------------------------------------------

/// Every third monster leaves a box. The types of boxes take turns.
void SurvivalBattle::dropFrom(const Beast& beast) {
    constexpr int32_t each = 3;
    // `dead_` counts through all waves, so the turns go on from one wave to the next.
    if (++dead_ % each != 0) return;
    Ref<PveBox> box = drops_.emplace_back(make<PveBox>());
    box->id = newId();
    // The third death gives 1, `GOLD`; the 18th gives (6 - 1) % 6 + 1 = 6, `HEAL`; the 21st begins
    // again with `GOLD`.
    box->type = (dead_ / each - 1) % BOX_TYPES + 1;
    box->x = toInt32(beast.place.x), box->y = toInt32(beast.place.y), box->z = toInt32(beast.place.z);
    PveBoxDrop news;
    news.id = box->id;
    news.type = box->type;
    news.x = box->x, news.y = box->y, news.z = box->z;
    tell(news.encode());
}

void SurvivalBattle::showDrops(const Fighter& fighter) const {
    PveBoxSync all;
    all.pr = List<Ref<PveBox>>::of();
    for (const Ref<PveBox>& box : drops_) all.pr.push(box);
    all.len = all.pr.size();
    // Only the newcomer gets this list, and only if there are boxes.
    if (all.len > 0) fighter.hear(all.encode());
}

void SurvivalBattle::takeDrop(const Ref<Player>& player, int32_t dropId) {
    const Ref<Fighter> fighter = fighterOf(player);
    const auto found = std::ranges::find(drops_, dropId, &PveBox::id);
    // When two players reach for the same box, the second no longer finds it and gets no answer.
    if (!fighter || fighter->hp <= 0 || found == drops_.end()) return;
    PvePickUpBoxRe news;
    news.bid = fighter->bid();
    news.id = dropId;
    // The type is copied before the box is erased, because it is still needed for the effect.
    news.type = (*found)->type;
    drops_.erase(found);
    tell(news.encode());
    openDrop(*fighter, news.type);
}

/// Double gold, slow monsters and ammunition are for everybody, the other effects only for the player who takes the
/// box.
void SurvivalBattle::openDrop(Fighter& fighter, int32_t type) {
    constexpr int32_t faster = 150; // percent of the usual speed
    AttributeSync news;
    news.drt = EFFECT_MS / 1000;
    switch (type) {
    case GOLD:
        news.attrF = AttributeSync::DOUBLE_GOLD;
        // Stores only the start; `hitMonster` checks whether the effect still lasts. Another box
        // of this type sets a new start and so prolongs the effect without adding to it.
        doubledAt_ = world_.time();
        break;
    case SLOW:
        news.attrF = AttributeSync::MONSTER_SLOW;
        slowedAt_ = world_.time();
        break;
    // This effect and the next one leave no state on the server; the clients apply them from the
    // message.
    case BOOST: news.attrF = AttributeSync::MOVE_SPEED, news.mvF = AttributeSync::SELF, news.mvSpdV = faster; break;
    case SHOOT: news.attrF = AttributeSync::SHOT_SPEED, news.stF = AttributeSync::SELF, news.stSpdV = faster; break;
    case AMMO: news.attrF = AttributeSync::AMMO, news.ammoF = AttributeSync::ALL; break;
    // `HEAL` ends up here, as would a type without a case.
    default: heal(fighter, news);
    }
    tellAttributes(fighter, news);
}

// --- Lives and supplies ------------------------------------------------------------------------------------------

void SurvivalBattle::reborn(Fighter& fighter) {
    // Taken for every spawn, whoever asks for it. A caller that grants a life must add it first,
    // as `buyLife` does.
    --fighter.lives;
    Battle::reborn(fighter);
}

void SurvivalBattle::killed(Fighter& dead, const Ref<Fighter>&) {
    ++dead.deaths;
    // With a life left he comes back by himself. The life is taken when he spawns, not when he
    // dies.
    if (dead.lives > 0) rebornLater(dead);
    else checkDefeat();
}

void SurvivalBattle::checkDefeat() {
    constexpr double patience = 10; // seconds to buy another life
    // A dead player who waits for his next spawn still has a life, so he is not out.
    const auto isOut = [](const Ref<Fighter>& fighter) { return fighter->hp <= 0 && fighter->lives <= 0; };
    if (wave_ == 0 || !std::ranges::all_of(fighters_, isOut)) return;
    after(patience, [this, isOut] {
        // Checked again, because somebody may have bought a life in the meantime.
        if (std::ranges::all_of(fighters_, isOut)) end();
    });
}

void SurvivalBattle::buyLife(const Ref<Player>& player) {
    const Ref<Fighter> fighter = fighterOf(player);
    if (!fighter || fighter->hp > 0 || fighter->lives > 0) return;
    PveBuyItemRe news;
    news.bid = fighter->bid();
    news.type = PveBuyItem::LIFE;
    const bool possible = player->data->rmb >= PveBuyItem::LIFE_RMB_COST;
    // A reference into the map, so that setting it below is remembered for the rest of the battle.
    bool& hasBought = bought_[fighter->bid()].life;
    // An earlier purchase is reported first, even if the player also lacks the money.
    news.rt = hasBought ? PveBuyItemRe::NOT_FIRST_BUY : possible ? PveBuyItemRe::SUCCEED : PveBuyItemRe::VD_NOT_ENOUGH;
    tell(news.encode());
    if (news.rt != PveBuyItemRe::SUCCEED) return;
    hasBought = true;
    player->data->rmb -= PveBuyItem::LIFE_RMB_COST;
    // `reborn` takes this life away again at once, so the purchase pays for exactly one spawn and
    // the count ends where it began.
    ++fighter->lives;
    reborn(*fighter);
}

void SurvivalBattle::supply(const Ref<Player>& player, int32_t kind, int32_t ability) {
    constexpr int32_t highest = 5;
    constexpr double rest = 8'000; // ms between two healings, or a player at a supply station would be invincible
    const Ref<Fighter> fighter = fighterOf(player);
    if (!fighter || fighter->hp <= 0) return;
    Bought& bought = bought_[fighter->bid()];
    // An ability that was never bought starts at level 0, since the map creates the missing entry.
    int32_t& level = bought.levels[ability];
    const bool upgrades = kind == PveSupply::SUPPLY_ABILITY, heals = kind == PveSupply::SUPPLY_HP;
    // Each level costs more than the one before: 400 for the first, 800 for the second, 2000 for
    // the fifth and last.
    const int32_t price = upgrades ? LEVEL_PRICE * (level + 1) : heals ? HEAL_PRICE : AMMO_PRICE;
    // A purchase without effect is refused, so nobody pays for an ability at its highest level or
    // for healing at full health.
    const bool isOfUse = (!upgrades || level < highest) &&
                         (!heals || (fighter->hp < fighter->fullHp && world_.time() >= bought.healed + rest));
    const bool possible = fighter->gold >= price && isOfUse;
    if (possible) fighter->gold -= price;
    PveSupplyRe reply;
    reply.bid = fighter->bid();
    reply.suc = possible ? 0 : 1;
    // The amount after payment; if the purchase is refused, it is unchanged.
    reply.gold = fighter->gold;
    tell(reply.encode());
    if (!possible) return;
    // Must happen before `tellSupplied`, which reads the new level from `bought_`.
    if (upgrades) ++level;
    if (heals) bought.healed = world_.time();
    tellSupplied(*fighter, kind, ability);
}

void SurvivalBattle::heal(Fighter& fighter, AttributeSync& news) {
    // Restores the health on the server and fills in `news`, but sends nothing; the caller does
    // that with `tellAttributes`.
    fighter.hp = fighter.fullHp;
    Ref<PlayerHp> health = make<PlayerHp>();
    health->bid = fighter.bid();
    health->hp = fighter.hp;
    news.attrF = AttributeSync::HP;
    news.pHps = List<Ref<PlayerHp>>::of({health});
    news.pL = 1;
}

void SurvivalBattle::tellSupplied(Fighter& fighter, int32_t kind, int32_t ability) {
    constexpr int32_t whole = 100, stronger = 20, faster = 10; // percent; `stronger`, `faster`: gain for each level
    const int32_t level = bought_[fighter.bid()].levels[ability];
    AttributeSync news;
    if (kind == PveSupply::SUPPLY_HP) {
        heal(fighter, news);
    } else if (kind == PveSupply::SUPPLY_AMMO) {
        news.attrF = AttributeSync::AMMO;
        news.ammoF = AttributeSync::SELF;
    } else if (ability == PveSupply::ABILITY_SHOOT_SPEED) {
        news.attrF = AttributeSync::SHOT_SPEED, news.stF = AttributeSync::SELF;
        // The value is the total for the level and not an addition to the last one: level 3 gives
        // 100 + 10 * 3 = 130.
        news.stSpdV = whole + faster * level;
    } else if (ability == PveSupply::ABILITY_ATTACK) {
        news.attrF = AttributeSync::ATTACK, news.akV = whole + stronger * level;
    } else if (ability == PveSupply::ABILITY_RELOAD_SPEED) {
        // Here a smaller value is better, so levels are subtracted: level 5 leaves 50.
        news.attrF = AttributeSync::RELOAD, news.rlV = whole - faster * level; // percent of the usual time
    } else {
        // Any other ability is treated as movement speed.
        news.attrF = AttributeSync::MOVE_SPEED, news.mvF = AttributeSync::SELF;
        news.mvSpdV = whole + faster * level;
    }
    tellAttributes(fighter, news);
}

void SurvivalBattle::tellAttributes(const Fighter& fighter, AttributeSync& news) {
    std::map<int32_t, int32_t>& levels = bought_[fighter.bid()].levels;
    news.bid = fighter.bid();
    // All four levels go into every message, whatever it is about. Looking up a level that was
    // never bought adds it as 0, which is why the map is not const.
    news.stLv = levels[PveSupply::ABILITY_SHOOT_SPEED];
    news.akLv = levels[PveSupply::ABILITY_ATTACK];
    news.rlLv = levels[PveSupply::ABILITY_RELOAD_SPEED];
    news.mvLv = levels[PveSupply::ABILITY_MOVE_SPEED];
    tell(news.encode());
}

// --- The end -----------------------------------------------------------------------------------------------------

std::string SurvivalBattle::winner() const { return toText(won_ ? BattleOver::HUMAN : BattleOver::MONSTER); }

/// Gives the player a survival card for every ten points. A victory also brings a box: the best one for which his score
/// is high enough, but at least the first.
void SurvivalBattle::complete(const Fighter& fighter, PlayerBattleResult& result) const {
    constexpr int32_t scoreForACard = 10;
    result.prt = make<PveResult>();
    result.prt->score = fighter.score;
    // The division drops the remainder, so 57 points give 5 cards. Cards are also given after a
    // defeat.
    fighter.player->data->pc += fighter.score / scoreForACard;
    if (!won_) return;
    result.prt->bxTp = 1;
    // The list need not be sorted, since the highest `id` among the boxes within reach wins.
    for (const Ref<BoxReward>& box : SurvivalConfig::s().rewards.getArray())
        if (fighter.score >= static_cast<int64_t>(box->score)) result.prt->bxTp = std::max(result.prt->bxTp, box->id);
    fighter.player->normalBox = fighter.player->specialBox = true;
}

} // namespace qm::sample
