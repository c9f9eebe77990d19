/*
 * Runs a battle on the server: who takes part, where and with what they spawn, which hits count
 * and when it ends. A player comes in through `invite`, `enter` and `begin`, goes round through
 * `hit`, `killed` and `reborn`, and goes out through `leave`, or through `lose` if his connection
 * breaks. The flags `entered`, `playing` and `away` record how far he is and decide which messages
 * reach him. A timer started by the first invitation calls `tick`, which deals with missing
 * players and the time limit. The occasion supplies the settings and is told of arrivals and
 * departures, and `newBattle` chooses the class for the mode.
 */
#include "sample/battle/Battle.h"

#include "config/BoxConfig.h"
#include "config/MapConfig.h"
#include "config/PropConfig.h"
#include "config/RoomConfig.h"
#include "config/vip/VipAdvanceConfig.h"
#include "constants/BattleConstants.h"
#include "constants/BuffConstants.h"
#include "constants/CommodityConstants.h"
#include "constants/CommodityTypeConstants.h"
#include "mvc/vo/box/BoxVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "platform/core/Numbers.h"
#include "platform/services/Random.h"
#include "sample/battle/BombBattle.h"
#include "sample/battle/FreeForAll.h"
#include "sample/battle/InfectionBattle.h"
#include "sample/battle/Perks.h"
#include "sample/battle/ResidentFighters.h"
#include "sample/battle/SurvivalBattle.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Evil.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Warehouse.h"
#include "zgamenet/zgame/executor/io/StatusUnit.h"

#include <algorithm>

namespace qm::sample {

namespace {

constexpr int32_t FULL_HEALTH = 100;
constexpr int32_t INVINCIBLE = 3;           // seconds of invulnerability after a spawn
constexpr double APART = 170;               // distance to others that a spawn point should have
constexpr int64_t LONGEST_WAIT = 20'000;    // ms until a battle starts even if players are missing
constexpr int64_t LONGEST_ABSENCE = 60'000; // ms until a disconnected player is removed
constexpr int32_t DIES = 0, LIVES = 1;      // whether the victim of a hit survives

// Nine digits from 1 to 9 stay below the limit of an `int32_t` (999,999,999 against
// 2,147,483,647), and the pass is never 0.
int32_t newPass() { return toInt32(Random::secureToken(9, "123456789")); }

bool isAllowed(int32_t mode, int32_t weapon) {
    // Melee weapons are allowed in every mode, which is why `arm` can fall back on the knife.
    const bool melee = WeaponVO::isMeleeWeapon(weapon);
    switch (mode) {
    case RoomMode::KNIFE:
    case RoomMode::DUEL_KNIFE: return melee;
    case RoomMode::SNIPER:
    case RoomMode::PERSONAL_SNIPER: return melee || WeaponVO::isSniper(weapon) || WeaponVO::isSnipeRifle(weapon);
    case RoomMode::GRENADE: return melee || WeaponVO::isThorwingWeapon(weapon);
    case RoomMode::PISTOL:
    case RoomMode::PERSONAL_PISTOL:
    case RoomMode::DUEL_PISTOL: return melee || WeaponVO::isSecondaryWeapon(weapon);
    default: return true;
    }
}

/// Whether the start message must leave out weapons that the mode forbids, because clients would allow them.
bool limitsPackages(int32_t mode) {
    return mode == RoomMode::PERSONAL_SNIPER || mode == RoomMode::PERSONAL_PISTOL || mode == RoomMode::DUEL_KNIFE;
}

/// The unexpired weapons in a player's package (set of weapons). In grenade battles, a package without an explosive
/// grenade also gets a common one: otherwise the player could only kill with his knife.
std::vector<Ref<WeaponInfo>> weaponsIn(const List<int32_t>& package, const RequestInventoryRe& goods, int32_t mode,
                                       double now) {
    std::vector<Ref<WeaponInfo>> weapons;
    // A package lists slots of the inventory, not ids of weapons. Slots that are empty or hold an
    // expired weapon are skipped.
    for (const int32_t slot : package.items())
        if (const Ref<WeaponInfo> weapon = goods.wps.get(slot); weapon && !hasEnded(weapon->et, now))
            weapons.push_back(weapon);
    const bool isArmed = std::ranges::any_of(weapons, WeaponVO::isGrenadeWeapon, &WeaponInfo::id);
    // A package without any usable weapon stays empty even in grenade battles.
    if (mode != RoomMode::GRENADE || weapons.empty() || isArmed) return weapons;
    // The grenade exists only in the returned list, and the inventory isn't changed. It therefore
    // needs its id and durability set here.
    const Ref<WeaponInfo> common = *weapons.insert(weapons.begin(), make<WeaponInfo>());
    common->id = PropIDConstants::QM_BOMB;
    common->njd = toInt32(PropConfig::instance().getWeapon(common->id)->durability);
    return weapons;
}

/// The player's weapon packages, as the start message lists them.
List<Value> packagesOf(Player& player, int32_t mode, double now) {
    const RequestInventoryRe& goods = *Storehouse::of(player).goods;
    List<Value> packages = List<Value>::of();
    for (const List<int32_t>& package : goods.ps.items()) {
        std::vector<Value> weapons;
        for (const Ref<WeaponInfo>& weapon : weaponsIn(package, goods, mode, now))
            if (!limitsPackages(mode) || isAllowed(mode, weapon->id))
                weapons.push_back(Value::record({{"id", weapon->id}, {"njd", weapon->njd}}));
        // A package is listed even if no weapon is left in it, because packages are addressed by
        // their position.
        packages.push(Value::record({{"wps", Value::list(std::move(weapons))}}));
    }
    return packages;
}

/// The weapon in hand when a player takes a package (set of weapons): the main weapon, or the next one that the mode
/// allows. 0 if there is none or the package isn't unlocked.
int32_t firstWeapon(Player& player, int32_t package, int32_t mode, bool knivesToo, double now) {
    const RequestInventoryRe& goods = *Storehouse::of(player).goods;
    // Packages are numbered from 1, the lists from 0.
    const Ref<PackInfo> state = goods.pis.get(package - 1);
    if (!state || !state->io || hasEnded(state->et, now)) return 0;
    // The weapon with the lowest `weaponType` wins, and the first one if two are equal: types 3, 1
    // and 2 give the second weapon.
    int32_t first = 0, least = INT32_MAX;
    for (const Ref<WeaponInfo>& weapon : weaponsIn(goods.ps.get(package - 1), goods, mode, now)) {
        if (!isAllowed(mode, weapon->id) || (!knivesToo && WeaponVO::isMeleeWeapon(weapon->id))) continue;
        const int32_t place = PropConfig::instance().getWeapon(weapon->id)->weaponType();
        if (place < least) first = weapon->id, least = place;
    }
    return first;
}

} // namespace

// The id that messages use for a fighter. Bots have no link and take their negated number, so bot
// 7 is -7. A real player without a link gives 0, so his link must be set before he is described to
// others.
int32_t Fighter::bid() const {
    return player->battleLink ? toInt32(player->battleLink->broadcastId) : -player->residentId;
}
void Fighter::hear(const Value& message) const {
    // Bots have no link, so messages to them are dropped here and callers needn't leave them out.
    if (player->battleLink) player->battleLink->notify(message);
}

// The settings are copied, so the overrides below affect this battle and not the occasion that it
// came from.
Battle::Battle(World& world, const Ref<Occasion>& occasion)
    : id(occasion->id),
      world_(world),
      occasion_(occasion),
      settings_(make<CreateRoom>(*occasion->settings)),
      map_(RoomConfig::instance().mapById(occasion->settings->mid)),
      created_(world.time()) {
    // Values of 0 or less leave the goal and the time of the room as they are.
    if (world.battleGoal > 0) settings_->wT = world.battleGoal;
    if (world.battleTime > 0) settings_->tT = world.battleTime;
}

// Stops the repeating `tick` that `invite` started, so that the event loop doesn't keep the timer
// of a battle that is gone.
Battle::~Battle() { EventLoop::current().cancel(steps_); }

// Returns null if the player isn't in this battle. The methods called for requests rely on this to
// ignore him.
Ref<Fighter> Battle::fighterOf(const Ref<Player>& player) const {
    auto found = std::ranges::find(fighters_, player, &Fighter::player);
    return found == fighters_.end() ? Ref<Fighter>() : *found;
}

Ref<Fighter> Battle::byAccount(const std::string& account) const {
    auto found = std::ranges::find_if(fighters_, [&](auto& one) { return one->player->account == account; });
    return found == fighters_.end() ? Ref<Fighter>() : *found;
}

void Battle::tell(const Value& message) const {
    for (const Ref<Fighter>& fighter : fighters_)
        if (fighter->playing) fighter->hear(message);
}

Vector3 Battle::placeOf(const Fighter& fighter) const {
    // The world holds the last reported position. Until there is one in this life, the spawn point
    // counts.
    const auto seen = world_.places.find(fighter.bid());
    return seen == world_.places.end() ? fighter.place : seen->second;
}

const Terrain& Battle::terrain() const { return Terrain::of(map_ ? *map_ : MapConfig()); }

/// The foes that a resident (one of the server's bots) may attack. Players who are still at their spawn point are
/// spared for some seconds after their invulnerability.
std::vector<Target> Battle::targetsOf(const Fighter& fighter) const {
    constexpr double longer = 4000, around = 100; // `longer`: ms; `around`: world units from the spawn point
    std::vector<Target> targets;
    for (const Ref<Fighter>& other : fighters_) {
        if (!other->playing || other->hp <= 0 || !areFoes(fighter, *other)) continue;
        const Vector3 place = placeOf(*other);
        const bool isSpared = (place - other->born).length() < around;
        // Example: with `safeUntil` at 10,000, a player 50 units from his spawn point is a target
        // from 14,000 on, and one 100 units away from 10,000 on.
        if (world_.time() >= other->safeUntil + (isSpared ? longer : 0)) targets.push_back({other->bid(), place});
    }
    return targets;
}
std::optional<Errand> Battle::errandOf(Fighter&) { return {}; }

void Battle::move(const ByteArray& envelope) const {
    Ref<ByteArray> batch = make<ByteArray>();
    batch->writeInt8(StatusUnit::PROTOCOL_STATUSUNIT);
    batch->writeInt8(1);
    batch->writeBytes(envelope);
    for (const Ref<Fighter>& fighter : fighters_)
        if (fighter->playing && world_.toFighter) world_.toFighter(fighter->bid(), batch);
}

// Means something only after the first `begin`, because `beginTime_` is 0 until then.
int32_t Battle::runningMs() const { return toInt32(world_.time() - beginTime_); }

// --- Joining -----------------------------------------------------------------------------------------------------

void Battle::invite(const Ref<Player>& player) {
    leaveBattle(world_, player); // removes him from his previous battle
    // Only the first invitation starts the timer, which then calls `tick` once a second.
    if (!steps_) steps_ = EventLoop::current().every(1000, guarded(this, [this] { tick(); }));
    Ref<Fighter> fighter = fighters_.emplace_back(make<Fighter>());
    fighter->player = player;
    fighter->pass = newPass();
    fighter->side = sideOf(*player);
    arm(*fighter);
    // Must follow `leaveBattle`, which sets `battle` to 0 when it removes him from another battle.
    player->battle = id;
    // A real player's part ends here. His client gets the pass and comes back with it through
    // `enter`.
    if (!player->residentId) return occasion_->call(player, fighter->pass, false);
    fighter->entered = true; // a resident (bot) has no client that must load
    if (!residents_) residents_ = make<ResidentFighters>(*this);
    residents_->add(fighter);
    if (opened_) tellEntered(*fighter);
    // In a running battle the bot starts at once. Otherwise it waits for the first real player,
    // whose `begin` also starts the bots.
    if (beginTime_ > 0) begin(player);
}

bool Battle::enter(int32_t pass, const Ref<RelayLink>& link) {
    auto found = std::ranges::find(fighters_, pass, &Fighter::pass);
    // A pass works once while the player is in. `lose` clears `entered`, so the same pass lets him
    // return.
    if (found == fighters_.end() || (*found)->entered) return false;
    const Ref<Fighter> fighter = *found;
    fighter->entered = true;
    fighter->away = false;
    fighter->since = world_.time();
    world_.linkEnded(link); // removes the placeholder player that was created for the new link
    // Must be set before the messages below: `hear` sends through this link, and `bid` takes the
    // id from it.
    fighter->player->battleLink = link;
    // In an open battle, the newcomer gets the full list and the others get only his entry.
    if (opened_) {
        tellStart(*fighter);
        tellEntered(*fighter);
    } else if (std::ranges::all_of(fighters_, &Fighter::entered)) {
        // The last missing player has arrived. Bots count as entered from the start, so they never
        // hold this up.
        open();
    }
    return true;
}

void Battle::open() {
    opened_ = true;
    // Taken once, so that the ranks in all start messages of this battle come from the same list,
    // even for players who arrive later.
    ranking_ = Ladder::of(world_).ranking();
    for (const Ref<Fighter>& fighter : fighters_)
        if (fighter->entered) tellStart(*fighter);
}

void Battle::tellEntered(const Fighter& fighter) const {
    Ref<LdBgnReB> news = make<LdBgnReB>();
    news->inf = describe(fighter);
    // Goes to everyone who has entered, not just to those who are playing: clients that are still
    // loading already have a list of fighters, which must stay complete.
    for (const Ref<Fighter>& other : fighters_)
        if (other->entered && other.get() != &fighter) other->hear(news);
}

void Battle::tellStart(const Fighter& fighter) const {
    Ref<LdBgnRe> start = make<LdBgnRe>();
    Ref<BtlIf> info = start->ri = make<BtlIf>();
    info->mId = settings_->mN;
    info->mpId = settings_->mid;
    info->wr = settings_->wR;
    info->wt = settings_->wT;
    info->tT = settings_->tT;
    info->wTm = 0; // seconds of invulnerability for everybody; each player's own (`inT`) are added
    info->rTm = occasion_->rebirth;
    info->sid = 1;
    start->brs = List<Ref<LdBgnReI>>::of();
    for (const Ref<Fighter>& one : fighters_)
        if (one->entered) start->brs.push(describe(*one));
    start->len = start->brs.size();
    // Called when the list and its length are complete, so the occasion can still change any of it
    // before it is sent.
    occasion_->begin(*start);
    fighter.hear(start);
}

Ref<LdBgnReI> Battle::describe(const Fighter& fighter) const {
    constexpr int32_t inBattle = 2;
    Player& player = *fighter.player;
    const LoginRe& data = *player.data;
    Ref<LdBgnReI> info = make<LdBgnReI>();
    info->bID = fighter.bid();
    // Uses the time at which the battle was created, as `arm` does. With the current time, a
    // weapon that expires during the battle would be missing from the list but still be chosen for
    // a new life.
    info->pks = packagesOf(player, settings_->mN, created_);
    info->inT = INVINCIBLE;
    info->hj = 0;
    info->rId = data.amid;
    info->ornaments = Storehouse::of(player).adornments();
    info->brId = PropIDConstants::QM_EVIL; // his infected character, unless he chooses another one
    info->vip = data.vip;
    info->quality = data.vipquality;
    info->ct = data.ct;
    info->isC4p = Perks{player, world_.time()}.worn(CommodityTypeConstants::C4_PLIER) != 0;
    info->pID = make<UserID>();
    info->pID->aid = player.account;
    // A bot has no link and so no address; its account takes that place.
    info->p2pID = player.battleLink ? player.battleLink->zAddress : player.account;
    info->sd = fighter.side;
    info->st = inBattle;
    info->x = info->y = info->z = 0;
    info->n = data.n;
    info->l = data.lv;
    info->ls = Standing::of(player).points;
    info->rk = Ladder::rankIn(ranking_, player);
    info->tn = data.zd;
    info->kC = fighter.kills;
    info->dC = fighter.deaths;
    // Comes last, so the occasion can overwrite what is set above.
    occasion_->describe(fighter, *info);
    return info;
}

void Battle::begin(const Ref<Player>& player) {
    const Ref<Fighter> fighter = fighterOf(player);
    // Ignoring fighters who are already playing also ends the recursion below, in which each bot's
    // `begin` goes through all bots again.
    if (!fighter || !fighter->entered || fighter->playing) return;
    const double now = world_.time();
    // The first fighter to begin starts the clock of the battle and of its first round. Later ones
    // receive these times.
    if (beginTime_ == 0) beginTime_ = roundBegan_ = now;

    Ref<BattleBeginState> state = make<BattleBeginState>();
    state->bST = beginTime_;
    state->cST = now;
    state->fm = make<BattleModeData>();
    state->fm->bgnT = roundBegan_;
    state->fm->t1kc = kills_[1];
    state->fm->t2kc = kills_[2];
    state->fm->t1wn = wins_[1];
    state->fm->t2wn = wins_[2];
    state->ps = List<Ref<PlayerBattleState>>::of();
    for (const Ref<Fighter>& other : fighters_) {
        // The newcomer isn't playing yet, so he doesn't appear in his own list.
        if (!other->playing) continue;
        Ref<PlayerBattleState> one = make<PlayerBattleState>();
        one->bid = other->bid();
        one->hp = other->hp;
        const Vector3 place = placeOf(*other);
        one->x = place.x, one->y = place.y, one->z = place.z;
        one->ct = other->type;
        one->bcId = other->type == 1 ? other->player->data->amid : other->role;
        one->kcnt = other->kills, one->dcnt = other->deaths;
        one->wp = other->weapon;
        one->lc = other->life;
        state->ps.push(one);
    }
    state->len = state->ps.size();
    state->ds = ground_.weapons();
    state->dsLen = state->ds.size();
    state->bcc = COMPLAINTS;
    state->dcc = COMPLAINTS - player->complaints;
    fighter->hear(state);
    boxes_.show(*fighter);
    // Set after the state and the boxes are sent. From here on he receives what `tell` sends, and
    // those messages build on that state.
    fighter->playing = true;
    begun(*fighter);
    // Goes through a copy, so the loop stays valid if a nested call changes `fighters_`.
    for (const Ref<Fighter>& other : std::vector(fighters_))
        if (other->player->residentId) begin(other->player); // bots start together with the first real player
    if (world_.renameAfter > 0 && !player->residentId)
        after(world_.renameAfter, [this, fighter] { askForName(*fighter); });
}

void Battle::askForName(Fighter& fighter) const {
    // The question is asked after a delay, in which the player may have left.
    if (!fighter.playing) return;
    fighter.mayRename = true;
    const auto question = make<CNA>();
    question->bid = fighter.bid();
    tell(question);
}

void Battle::rename(const Ref<Player>& player, const std::string& name) {
    const Ref<Fighter> fighter = fighterOf(player);
    // One question allows one new name, because `std::exchange` withdraws the permission. An empty
    // name is refused before that and doesn't use it up.
    if (!fighter || name.empty() || !std::exchange(fighter->mayRename, false)) return;
    const auto news = make<PNN>();
    news->bid = fighter->bid();
    // `std::exchange` stores the new name and returns the old one, so the message can carry both.
    news->invitename = std::exchange(player->data->n, name);
    news->newname = name;
    tell(news);
}

// --- Lives -------------------------------------------------------------------------------------------------------

/// The distance from `place` to the nearest other living player. Both the players' positions and the points where they
/// spawned count.
double Battle::roomAt(const Vector3& place, const Fighter& by) const {
    // Stays infinite if nobody else is alive, which makes every point roomy enough.
    double room = INFINITY;
    for (const Ref<Fighter>& other : fighters_) {
        if (other.get() == &by || !other->playing || other->hp <= 0) continue;
        room = std::min({room, (other->born - place).length(), (placeOf(*other) - place).length()});
    }
    return room;
}

Vector3 Battle::bornPlace(const Fighter& fighter) const { return bornPlaceOf(fighter.side, fighter); }

/// Returns the side's next spawn point with enough room around it, or the one with the most room if none has enough.
/// Points outside `area` are moved to the nearest ground inside.
Vector3 Battle::bornPlaceOf(int32_t side, const Fighter& fighter) const {
    if (!map_) return {};
    // Side 2 has its own points; any other side uses those of team 1.
    std::vector<Vector3> places = side == 2 ? map_->team2Borns : map_->team1Borns;
    if (places.empty()) return {};
    for (Vector3& place : places)
        if (!area().holds(place)) place = terrain().nearest(place, area());
    // Puts the next point in line first: with 4 points and `life` 5, the list starts at index 1.
    // `reborn` raises `life` only after this, so each spawn moves on by one.
    std::ranges::rotate(places,
                        places.begin() + static_cast<ptrdiff_t>(static_cast<size_t>(fighter.life) % places.size()));
    // Room beyond `APART` doesn't count, and the first of equal points wins. Rooms of 120, 300 and
    // 200 become 120, 170 and 170, so the second point is chosen, although only its place in line
    // sets it apart from the third.
    return std::ranges::max(places, {}, [&](const Vector3& place) { return std::min(APART, roomAt(place, fighter)); });
}

/// Chooses the package and weapon for a new life: the last package used, or the next one with a weapon that the mode
/// allows. Packages with nothing but a knife come last. Rented weapons that expire during the battle serve until its
/// end.
void Battle::arm(Fighter& fighter) const {
    const int32_t count = Storehouse::of(*fighter.player).goods->ps.size();
    // The first round looks for a package with more than a knife; only if there is none does the
    // second round accept knives.
    for (const bool knivesToo : {false, true})
        for (int32_t i = 0; i < count; ++i) {
            // Starts with the last package and wraps around: from package 2 of 3, the order is 2,
            // 3, 1.
            const int32_t package = (fighter.package - 1 + i) % count + 1;
            fighter.weapon = firstWeapon(*fighter.player, package, settings_->mN, knivesToo, created_);
            if (fighter.weapon == 0) continue;
            fighter.package = package;
            return;
        }
    // No package has a usable weapon. `package` keeps its value and the fighter gets a plain
    // knife.
    fighter.weapon = PropIDConstants::QM_KNIFE;
}

Protection Battle::protectionOf(const Fighter& fighter) const { return Protection::of(fighter.player, world_.time()); }

/// The heading, in degrees, of a player who spawns at `place`: towards the middle of the map, but turned by up to
/// `most` degrees to where the view is most open.
static int32_t viewFrom(const Vector3& place, const Terrain& terrain) {
    constexpr int32_t step = 10, most = 40, rays = 7; // `step` and `most`: degrees; `rays`: number for each view
    const Vector3 way = terrain.next(place, {}) - place;
    // Heading 0 points towards negative y and 90 towards positive x, hence the swapped arguments
    // and the minus sign. `pace` below uses the same convention.
    const int32_t ahead = toInt32(std::round(std::atan2(way.x, -way.y) * 180 / std::numbers::pi));
    std::vector<int32_t> sights; // free distance in each direction, in steps of 250 world units
    // Looks from -70 to 70 degrees, which gives 15 directions. The outermost views, at -40 and 40,
    // need 30 degrees more on their outer side for their 7 rays.
    for (int32_t turn = -most - step * (rays / 2); turn <= most + step * (rays / 2); turn += step) {
        const double angle = (ahead + turn) * std::numbers::pi / 180;
        const Vector3 pace{std::sin(angle) * 250, -std::cos(angle) * 250, 0};
        // Counts up to 6 steps, so anything beyond 1,500 units is as good as open.
        int32_t paces = 0;
        while (paces < 6 && terrain.isFree(place, place + pace * (paces + 1))) ++paces;
        sights.push_back(paces);
    }
    int32_t best = 0, widest = -100;
    for (int32_t turn = -most; turn <= most; turn += step) {
        // Each 10 degrees of turning costs one point, so among equally open views the one straight
        // ahead wins.
        int32_t wide = -std::abs(turn) / step;
        for (int32_t ray = 0; ray < rays; ++ray) // the middle of the view counts most
            wide += (rays / 2 + 1 - std::abs(ray - rays / 2)) * sights[static_cast<size_t>((turn + most) / step + ray)];
        if (wide > widest) widest = wide, best = turn;
    }
    // The sum can be negative, and `%` would keep the sign. Adding 720 prevents this: -170 and -20
    // give 530, then 170.
    return (ahead + best + 720) % 360;
}

void Battle::reborn(Fighter& fighter) {
    fighter.place = fighter.born = bornPlace(fighter);
    // Must be erased, because `placeOf` prefers this entry to the new spawn point.
    world_.places.erase(fighter.bid()); // forgets where he died
    const Perks perks{*fighter.player, world_.time()};
    const Ref<VipAdvanceVO> tier = perks.membership();
    // `fullHp` is also the limit up to which a health box heals. A tier with 20 extra points
    // starts at 120.
    fighter.hp = fighter.fullHp = FULL_HEALTH + (tier ? tier->hp : 0);
    fighter.level = 1;
    arm(fighter);
    fighter.protection = protectionOf(fighter);
    // The number of the life goes out with the message. Clients send it back when they drop a
    // weapon, so `drop` can tell a late message from an earlier life.
    ++fighter.life;
    fighter.type = 1;
    fighter.streak = fighter.dropped = 0;
    // From seconds to the milliseconds of the world's clock: 3 seconds add 3,000.
    fighter.safeUntil = world_.time() + perks.withCards(BuffConstants::zybl_invinc, INVINCIBLE) * 1000;
    PlayerReborn news;
    news.bid = fighter.bid();
    news.hp = fighter.hp;
    news.amr = fighter.protection.armour;
    news.x = toInt32(fighter.place.x), news.y = toInt32(fighter.place.y), news.z = toInt32(fighter.place.z);
    news.r = viewFrom(fighter.place, terrain());
    news.sd = fighter.side;
    news.pk = fighter.package;
    news.wp = fighter.weapon;
    news.lc = fighter.life;
    tell(news.encode());
}

void Battle::rebornLater(Fighter& fighter) {
    after(occasion_->rebirth, [this, fighter = Ref(&fighter)] {
        // Tested again after the wait, because the player may have left or be alive again by then.
        // The captured `Ref` keeps the fighter in existence until that moment.
        if (fighter->playing && fighter->hp <= 0) reborn(*fighter);
    });
}

void Battle::after(double seconds, const std::function<void()>& call) {
    EventLoop::current().after(toInt64(seconds * 1000), guarded(this, [this, call] {
                                   // A call whose delay ends when the battle's timer is no longer
                                   // set is dropped, so a finished battle sends no late respawns
                                   // or questions.
                                   if (steps_) call();
                               }));
}

// Counts the dead too, while they wait for their next life; `living` leaves them out.
int32_t Battle::playing(int32_t side) const {
    return static_cast<int32_t>(
        std::ranges::count_if(fighters_, [&](auto& one) { return one->playing && one->side == side; }));
}
int32_t Battle::living(int32_t side) const {
    return static_cast<int32_t>(
        std::ranges::count_if(fighters_, [&](auto& one) { return one->playing && one->side == side && one->hp > 0; }));
}

bool Battle::areFoes(const Fighter& one, const Fighter& other) const { return one.side != other.side; }

/// The shooter is the player who reports a hit, except in explosions: the victims report these, and name the thrower in
/// `fID`.
Ref<Fighter> Battle::shooterOf(const Ref<Fighter>& reporter, const BulletHit& shot) const {
    const auto onHimself = [&](const Ref<HitOne>& hit) { return hit->hiT != "mon" && hit->id == reporter->bid(); };
    // A single hit on somebody else makes the reporter the shooter. Example: player 12 reports
    // only a hit on himself and names 30 in `fID`, so 30 is the shooter; if the report also has a
    // hit on 15, it is 12.
    if (!std::ranges::all_of(shot.hPR.items(), onHimself)) return reporter;
    auto thrower = std::ranges::find(fighters_, shot.fID, &Fighter::bid);
    // If the named thrower is unknown or no longer playing, the reporter is taken, so the result
    // is never null.
    return thrower == fighters_.end() || !(*thrower)->playing ? reporter : *thrower;
}

/// Clients report hits and their damage. Protection, health and deaths are worked out here.
void Battle::hit(const Ref<Player>& player, BulletHit& shot) {
    const Ref<Fighter> reporter = fighterOf(player);
    if (!reporter || !reporter->playing || !steps_) return;
    const Ref<Fighter> shooter = shooterOf(reporter, shot);
    // Overwrites what the client wrote, so that everyone is told the same shooter who gets the
    // credit here.
    shot.fID = shooter->bid();
    List<Ref<HitOne>> hits = List<Ref<HitOne>>::of();
    std::vector<Ref<Fighter>> dead;
    for (const Ref<HitOne>& hit : shot.hPR.items()) {
        if (hit->hiT == "mon") {
            // A hit that the battle refuses is left out of the message to the others.
            if (!hitMonster(*shooter, *hit)) continue;
            hits.push(hit);
            if (hit->hp > 0) continue;
            count(*shooter, *hit);
            lastKiller_ = shooter;
            continue;
        }
        auto found = std::ranges::find(fighters_, hit->id, &Fighter::bid);
        // Hits on the dead are dropped. If the first of two hits in a shot kills, the second no
        // longer counts, so a target gets into `dead` only once.
        if (found == fighters_.end() || !(*found)->playing || (*found)->hp <= 0) continue;
        const Ref<Fighter> target = *found;
        const bool byHimself = target == shooter;
        // A player can hurt himself even during his invulnerability. Anybody else must be a foe,
        // and the target's `safeUntil` must have passed.
        if (!byHimself && (!areFoes(*shooter, *target) || world_.time() < target->safeUntil)) continue;
        // Replaces the reported damage with what gets through the protection; health, statistics
        // and the message all use this value.
        hit->dmgHp = target->protection.harmOf(*hit);
        // A suicide kills whatever the damage is. Otherwise health stops at 0: 30 points less 45
        // give 0.
        target->hp = hit->wID == KillTypeConstants::TYPE_SUICIDE ? 0 : std::max(0, target->hp - hit->dmgHp);
        target->lastHit = world_.time();
        hit->hp = target->hp;
        hit->amr = target->protection.armour;
        hit->s = target->hp > 0 ? LIVES : DIES;
        if (!byHimself) {
            shooter->damage += hit->dmgHp;
            if (target->hp == 0) count(*shooter, *hit);
        }
        // Read after `count`, so the streak in the message includes this kill.
        hit->ls = shooter->streak;
        hits.push(hit);
        if (target->hp == 0) dead.push_back(target);
    }
    if (hits.empty()) return;
    shot.hPR = hits;
    // The hit is sent before the deaths are handled, so clients learn of the shot before the new
    // score that results from it.
    tell(shot.encode());
    for (const Ref<Fighter>& target : dead) {
        if (target != shooter) lastKiller_ = shooter;
        // Without a killer, the death counts for the victim but no side scores.
        killed(*target, target == shooter ? Ref<Fighter>() : shooter);
    }
    // Checked once, after all deaths of the shot have been counted.
    if (isWon()) end();
}

void Battle::count(Fighter& killer, const HitOne& hit) {
    const int32_t weapon = toInt32(hit.wID);
    ++killer.kills;
    // The streak is raised inside the comparison: with both at 4, both become 5. `reborn` sets
    // only `streak` back to 0.
    killer.longestStreak = std::max(killer.longestStreak, ++killer.streak);
    if (hit.hiW == "head") ++killer.headshots;
    // The counters don't exclude each other: a hit on the head with a knife raises both.
    if (WeaponVO::isMeleeWeapon(weapon)) ++killer.byKnife;
    if (WeaponVO::isGrenadeWeapon(weapon)) ++killer.byGrenade;
}

void Battle::killed(Fighter& dead, const Ref<Fighter>& killer) {
    ++dead.deaths;
    // The index is the killer's side, and `tellKills` reads entries 1 and 2.
    if (killer) ++kills_[killer->side];
    tellKills();
    rebornLater(dead);
}

void Battle::tellKills() const {
    PlayerDie news;
    news.s1 = kills_[1];
    news.s2 = kills_[2];
    tell(news.encode());
}

// --- Weapons -----------------------------------------------------------------------------------------------------

void Battle::hold(const Ref<Player>& player, int32_t package, int32_t weapon) {
    const Ref<Fighter> fighter = fighterOf(player);
    if (!fighter || !fighter->playing) return;
    fighter->package = package;
    fighter->weapon = weapon;
    // Taking a weapon in hand lets the player drop the same kind again; see `drop`.
    fighter->dropped = 0;
    BattleChangeWeaponReB news;
    news.bid = fighter->bid();
    news.pk = package;
    news.wp = weapon;
    tell(news.encode());
}

void Battle::throwIt(const Ref<Player>& player, const FireInTheHole& thrown) {
    const Ref<Fighter> fighter = fighterOf(player);
    if (!fighter || !fighter->playing || fighter->hp <= 0) return;
    // `thrown.wp` becomes the weapon in hand. The previous one is kept, because the bots must know
    // what is going to burst.
    const int32_t weapon = std::exchange(fighter->weapon, thrown.wp);
    FireInTheHoleReB news;
    news.bid = fighter->bid();
    news.x = thrown.x, news.y = thrown.y, news.z = thrown.z;
    news.dx = thrown.dx, news.dy = thrown.dy, news.dz = thrown.dz;
    news.v = thrown.v;
    news.wp = thrown.wp;
    tell(news.encode());
    // Explosions are reported by their victims, and bots have no client to do so. They have to be
    // told of the throw here.
    if (residents_) residents_->awaitBurst(fighter, weapon, thrown);
}

void Battle::useSkill(const Ref<Player>& player, int32_t skill) {
    const Ref<Fighter> fighter = fighterOf(player);
    if (!fighter || fighter->hp <= 0) return;
    BattleSkillRe news;
    news.bid = fighter->bid();
    news.sid = skill;
    tell(news.encode());
    if (residents_) residents_->awaitJet(fighter, skill);
}

void Battle::drop(const Ref<Player>& player, const DiscardWeapon& dropped) {
    const Ref<Fighter> fighter = fighterOf(player);
    const bool canBeDropped = WeaponVO::isShootingWeapon(dropped.wId) || WeaponVO::isC4(dropped.wId);
    // The number of the life must match, so a message that arrives after a respawn can't lay down
    // a weapon of the new life.
    if (!fighter || !fighter->playing || dropped.lc != fighter->life || !canBeDropped || !mayDrop(dropped.wId)) return;
    // A repeated message for the same weapon is ignored until the player takes a weapon in hand,
    // drops another one or is reborn.
    if (std::exchange(fighter->dropped, dropped.wId) == dropped.wId) return;
    DiscardWeaponRe news;
    news.bID = fighter->bid();
    // `lay` gets the message as well, so it has to run before the message is sent.
    const Ref<DiscardedWeapon> weapon = ground_.lay(newId(), dropped, news);
    tell(news.encode());
    // `this->` is needed because the parameter `dropped` hides the method of that name.
    this->dropped(*fighter, *weapon, dropped.doPick);
}

void Battle::pickUp(const Ref<Player>& player, int32_t groundId) {
    const Ref<Fighter> fighter = fighterOf(player);
    const Ref<DiscardedWeapon> weapon = ground_.find(groundId);
    if (!fighter || fighter->hp <= 0 || !weapon || !mayPickUp(*fighter, *weapon)) return;
    PickUpWeaponRe news;
    news.bID = fighter->bid();
    // `take` runs before the message is sent, and the weapon's id for `pickedUp` is read from
    // `news` afterwards.
    ground_.take(groundId, news);
    tell(news.encode());
    pickedUp(*fighter, news.wId);
}

std::vector<int32_t> Battle::boxTypes() const {
    return settings_->mN == RoomMode::TEAM ? std::vector{Boxes::HEALTH, Boxes::HEALTH} : std::vector<int32_t>();
}

void Battle::takeBox(const Ref<Player>& player, int32_t boxId) {
    const Ref<Fighter> fighter = fighterOf(player);
    const Ref<BattleBox> box = boxes_.find(boxId);
    // `opened` has effects and so must come last. If it returns false, the box stays for others,
    // for example when the player already has full health.
    if (fighter && fighter->playing && fighter->hp > 0 && box && opened(*fighter, *box)) boxes_.remove(boxId);
}

bool Battle::opened(Fighter& fighter, const BattleBox& box) {
    if (box.type == Boxes::HEALTH) {
        if (fighter.hp >= fighter.fullHp) return false;
        CharacterHP news;
        news.bid = fighter.bid();
        news.hp = fighter.hp = fighter.fullHp;
        tell(news.encode());
        return true;
    }
    if (box.type != Boxes::WEAPON) return false;
    // The box's weapon is laid on the ground, visible to all. The client of the player who opened the box is told to
    // pick it up.
    const Ref<BoxVO> row = BoxConfig::instance().boxes.getValue(toText(box.type));
    const Ref<WeaponVO> weapon = row ? PropConfig::instance().weapons.getValue(toText(row->weapon)) : nullptr;
    if (!weapon) return false;
    WBoxRe news;
    // The same id goes into both messages, so the client can find the weapon that it is told to
    // pick up. The weapon is therefore announced first.
    news.id = newId();
    tell(ground_.lay(news.id, *weapon, Vector3(box.x, box.y, box.z)));
    fighter.hear(news.encode());
    return true;
}

// --- Leaving -----------------------------------------------------------------------------------------------------

/// Everyone is told that the player leaves, even he himself: his client waits for this message.
void Battle::leave(const Ref<Player>& player) {
    // Keeps the battle in existence until the method returns, because the calls below may release
    // the last other reference to it.
    const Ref<Battle> keep(this);
    const Ref<Fighter> fighter = fighterOf(player);
    if (!fighter) return;
    // The others were already told about an absent player by `lose`.
    if (!fighter->away) tellLeft(*fighter);
    // Must follow `tellLeft`, which reaches only those who are in the list. The local `Ref` keeps
    // the fighter for the lines below.
    std::erase(fighters_, fighter);
    fighter->playing = false; // prevents a pending respawn
    left(*fighter);
    player->battle = 0;
    player->ready = false;
    occasion_->left(*fighter);
    // Also true for an empty list, so the battle ends when only bots or nobody is left.
    const bool isDeserted = std::ranges::all_of(fighters_, [](auto& one) { return one->player->residentId != 0; });
    if (isDeserted || occasion_->isDecided(fighters_)) end();
}

void Battle::tellLeft(const Fighter& fighter) const {
    Ref<LdQBtl> news = make<LdQBtl>();
    news->bid = fighter.bid();
    for (const Ref<Fighter>& other : fighters_)
        if (other->entered) other->hear(news);
}

/// Removes a disconnected player. If he may return (`keepsPlaces`), he keeps his place in the battle, but the others
/// are told that he has left.
void Battle::lose(const Ref<Player>& player) {
    const Ref<Fighter> fighter = fighterOf(player);
    if (!fighter || fighter->away) return;
    if (!occasion_->keepsPlaces()) return leave(player);
    tellLeft(*fighter);
    fighter->away = true;
    fighter->lost = world_.time();
    // Clearing `entered` makes his pass valid again for `enter`. Clearing `playing` stops messages
    // and a pending respawn.
    fighter->entered = fighter->playing = false;
    left(*fighter);
}

bool Battle::recall(const Ref<Player>& player) {
    const Ref<Fighter> fighter = fighterOf(player);
    // Tells the caller whether there is a place to return to: only players marked by `lose` are
    // called back.
    if (!fighter || !fighter->away) return false;
    fighter->lost = world_.time(); // gives him another `LONGEST_ABSENCE` to return
    occasion_->call(player, fighter->pass, true);
    return true;
}

void Battle::tick() {
    // As in `leave`, which is called below and may end the battle.
    const Ref<Battle> keep(this);
    if (!opened_ && world_.time() - created_ > LONGEST_WAIT) {
        // The battle starts without the players whose clients haven't arrived.
        for (const Ref<Fighter>& fighter : std::vector(fighters_))
            if (!fighter->entered) leave(fighter->player);
        // Bots and players who have entered remain. If nobody does, there is nothing to open.
        if (!fighters_.empty()) open();
    }
    for (const Ref<Fighter>& fighter : std::vector(fighters_))
        if (fighter->away && world_.time() - fighter->lost > LONGEST_ABSENCE) leave(fighter->player);
    // `steps_` is tested again, because a departure above may have ended the battle.
    if (steps_ && beginTime_ > 0) step();
}

void Battle::step() {
    // Battles by rounds have no overall time limit, unless the world sets one. `tT` is in seconds,
    // so 300 means 300,000 ms.
    const bool byTime = settings_->wR != WinRule::ROUNDS || world_.battleTime > 0;
    if (byTime && world_.time() - beginTime_ > settings_->tT * 1000.0) return end();
    boxes_.step(boxTypes());
}

// A start message without fighters. `brs` is an empty list and not null, so it can be read like a
// filled one.
Ref<LdBgnRe> nobody() {
    Ref<LdBgnRe> start = make<LdBgnRe>();
    start->ri = make<BtlIf>();
    start->brs = List<Ref<LdBgnReI>>::of();
    return start;
}

Ref<Battle> newBattle(World& world, const Ref<Occasion>& occasion) {
    switch (occasion->settings->mN) {
    case RoomMode::BOMB: return make<BombBattle>(world, occasion);
    case RoomMode::PERSONAL:
    case RoomMode::PERSONAL_SNIPER:
    case RoomMode::PERSONAL_PISTOL: return make<FreeForAll>(world, occasion);
    case RoomMode::SURVIVAL: return make<SurvivalBattle>(world, occasion);
    case RoomMode::INFECTION:
    case RoomMode::INFECTION_VARIANT: return make<InfectionBattle>(world, occasion);
    // Modes without rules of their own use the base class, whose two sides fight each other.
    default: return make<Battle>(world, occasion);
    }
}

Ref<Battle> battleOf(World& world, const Ref<Player>& player) {
    auto found = world.battles.find(player->battle);
    // Null if the player is in no battle, since `leave` sets his `battle` to 0. The functions
    // below rely on this and then do nothing.
    return found == world.battles.end() ? Ref<Battle>() : found->second;
}

void leaveBattle(World& world, const Ref<Player>& player) {
    if (const Ref<Battle> battle = battleOf(world, player)) battle->leave(player);
}
bool hasEntered(World& world, const Ref<Player>& player) {
    const Ref<Battle> battle = battleOf(world, player);
    const Ref<Fighter> fighter = battle ? battle->fighterOf(player) : nullptr;
    // False for a player who lost his connection, even while his place is kept, because `lose`
    // clears the flag.
    return fighter && fighter->entered;
}
void loseFighter(World& world, const Ref<Player>& player) {
    if (const Ref<Battle> battle = battleOf(world, player)) battle->lose(player);
}

} // namespace qm::sample
