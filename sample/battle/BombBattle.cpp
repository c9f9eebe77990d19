#include "sample/battle/BombBattle.h"

#include "config/MapConfig.h"
#include "platform/services/Random.h"
#include "sample/battle/ResidentFighters.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Hit.h"

namespace qm::sample {

static constexpr int32_t BOMB = 1000; // goods id of the bomb
static constexpr int32_t DEFENDERS = 1, BOMBERS = 2;
static constexpr double FUSE = 40; // seconds from planting to the explosion

int32_t BombBattle::longest() const { return isTicking() ? INT32_MAX : 150; }

// --- The bomb ----------------------------------------------------------------------------------------------------

void BombBattle::setBomb(State state, const Ref<Fighter>& holder) {
    state_ = state;
    holder_ = holder;
    tell(newsOf(state, holder));
}

Ref<ByteArray> BombBattle::newsOf(State state, const Ref<Fighter>& holder) const {
    C4Sync news;
    news.hlbID = holder ? holder->bid() : 0;
    news.state = state;
    if (state != HELD) news.x = bomb_.x, news.y = bomb_.y, news.z = bomb_.z;
    return news.encode();
}

/// Tells a latecomer about the bomb. If it is being defused, his client must first hear that it is planted, or he
/// couldn't defuse it later.
void BombBattle::showBomb(const Fighter& fighter) const {
    if (!isRunning() || state_ == NONE) return;
    if (state_ == BEING_DEFUSED) fighter.hear(newsOf(PLANTED, {}));
    fighter.hear(newsOf(state_, holder_));
}

/// Gives the bomb to an attacker, preferably to a real player. A resident (one of the server's bots) who carries the
/// bomb passes it on to a real player, unless he is planting it.
void BombBattle::giveBomb() {
    const bool isGiven = state_ != HELD || !holder_->player->residentId || holder_->weapon == BOMB;
    if (!isRunning() || (state_ != NONE && isGiven)) return;
    Ref<Fighter> taker = holder_;
    for (const Ref<Fighter>& fighter : fighters_)
        if (fighter->playing && fighter->side == BOMBERS && fighter->hp > 0 &&
            (!taker || (taker->player->residentId && !fighter->player->residentId)))
            taker = fighter;
    if (taker && taker != holder_) setBomb(HELD, taker);
}

/// Ignores a bomb that is dropped between rounds. This happens when the carrier's death ends a round, because his
/// client reports the drop after his death.
bool BombBattle::mayDrop(int32_t weapon) const { return weapon != BOMB || isRunning(); }

void BombBattle::dropped(Fighter& fighter, const DiscardedWeapon& weapon, int32_t kind) {
    constexpr int32_t plants = 4;
    if (weapon.wId != BOMB || holder_.get() != &fighter) return;
    bomb_ = {weapon.x, weapon.y, weapon.z};
    lying_ = weapon.id;
    dropped_ = world_.time();
    holder_ = nullptr;
    state_ = kind == plants ? PLANTED : ON_GROUND; // not sent, because the message about the drop implies it
    if (state_ != PLANTED) return;
    planted_ = world_.time();
    planter_ = Ref(&fighter);
    ++fighter.planted;
}

bool BombBattle::mayPickUp(const Fighter& fighter, const DiscardedWeapon& weapon) const {
    return weapon.wId != BOMB || (state_ == ON_GROUND && fighter.side == BOMBERS);
}
void BombBattle::pickedUp(Fighter& fighter, int32_t weapon) {
    if (weapon != BOMB) return;
    state_ = HELD;
    holder_ = Ref(&fighter);
}

void BombBattle::handle(const Ref<Player>& player, const C4Request& request) {
    const Ref<Fighter> fighter = fighterOf(player);
    if (!fighter || fighter->side != DEFENDERS) return;
    const bool defuses = state_ == BEING_DEFUSED && holder_ == fighter;
    if (request.state == BEING_DEFUSED && state_ == PLANTED && fighter->hp > 0) {
        setBomb(BEING_DEFUSED, fighter);
    } else if (request.state == PLANTED && defuses) {
        setBomb(PLANTED);
    } else if (request.state == DEFUSED && defuses) {
        ++fighter->defused;
        setBomb(DEFUSED, fighter);
        endRound(DEFENDERS);
    }
}

// --- Residents ---------------------------------------------------------------------------------------------------

std::optional<Errand> BombBattle::errandOf(Fighter& fighter) {
    constexpr double patience = 8'000; // ms in which bots leave a dropped bomb to real players
    const bool holds = holder_.get() == &fighter;
    if (fighter.weapon == BOMB && !(holds && state_ == HELD && isRunning())) takeGun(fighter);
    if (!isRunning()) return {};
    if (fighter.side == BOMBERS) {
        if (state_ == HELD && holds) return plant(fighter);
        if (state_ == HELD && holder_->player->residentId && comesAlong(fighter))
            return Errand{.place = holder_->place, .reach = 200};
        if (state_ == ON_GROUND && world_.time() - dropped_ > patience) return fetch(fighter);
    } else if (state_ == PLANTED || (state_ == BEING_DEFUSED && holds)) {
        return defuse(fighter);
    }
    return {};
}

/// Whether a resident (bot) escorts the bomb's carrier. One in three does, and not the same ones in each round. If all
/// did, the attackers would win two thirds of the rounds.
bool BombBattle::comesAlong(const Fighter& fighter) { return (fighter.bid() / 2 + fighter.life) % 3 == 0; }

Errand BombBattle::plant(Fighter& fighter) {
    return {.place = site_,
            .seconds = 5,
            .begin = [this, &fighter] { hold(fighter.player, fighter.package, BOMB); },
            .done = [this, &fighter] { lay(fighter, 4); },
            .isUrgent = fighter.weapon == BOMB};
}
Errand BombBattle::fetch(Fighter& fighter) {
    return {.place = terrain().nearest(bomb_), .done = [this, &fighter] { pickUp(fighter.player, lying_); }};
}
Errand BombBattle::defuse(Fighter& fighter) {
    const auto ask = [this, &fighter](State state) {
        C4Request request;
        request.state = state;
        handle(fighter.player, request);
    };
    return {.place = terrain().nearest(bomb_),
            .seconds = 7,
            .begin = [ask] { ask(BEING_DEFUSED); },
            .done = [ask] { ask(DEFUSED); },
            .isUrgent = state_ == BEING_DEFUSED};
}

/// Drops or plants the bomb of a resident (bot), who has no client to do it. `kind`: see `DiscardWeapon::doPick`.
void BombBattle::lay(Fighter& fighter, int32_t kind) {
    DiscardWeapon bomb;
    bomb.wId = BOMB;
    bomb.x = fighter.place.x, bomb.y = fighter.place.y, bomb.z = fighter.place.z;
    bomb.doPick = kind;
    bomb.lc = fighter.life;
    drop(fighter.player, bomb);
}

void BombBattle::takeGun(Fighter& fighter) {
    arm(fighter);
    hold(fighter.player, fighter.package, fighter.weapon);
}

// --- Rounds ------------------------------------------------------------------------------------------------------

/// Swaps the sides once, before the first round that can decide the battle. The teams keep their won rounds and kills.
void BombBattle::roundComes() {
    if (changed_ > 0 || std::max(wins_[1], wins_[2]) + 1 < settings_->wT || !occasion_->changesSides()) return;
    changed_ = world_.time();
    std::swap(wins_[1], wins_[2]);
    std::swap(kills_[1], kills_[2]);
    for (const Ref<Fighter>& fighter : fighters_) {
        fighter->side = 3 - fighter->side;
        if (fighter->entered) fighter->hear(ChangeSide().encode());
    }
    tellRoundOver(0); // no winner: this only updates the scoreboard
    tellKills();
}

void BombBattle::roundStarted() {
    state_ = NONE;
    holder_ = nullptr;
    if (map_ && map_->bombPoints().size() >= 6) {
        const double* const site = &map_->bombPoints()[Random::random() < 0.5 ? 0 : 3];
        site_ = terrain().nearest({site[0], site[1], site[2]});
    }
    constexpr double read = 3; // seconds to read that the sides were swapped, before the bomb's message replaces it
    if (world_.time() - changed_ < read * 1000) after(read, [this] { giveBomb(); });
    else giveBomb();
}

void BombBattle::begun(Fighter& fighter) {
    showBomb(fighter);
    RoundBattle::begun(fighter);
    giveBomb();
}

/// All clients restart the round's timer whenever somebody spawns, so the server does, too.
void BombBattle::reborn(Fighter& fighter) {
    roundBegan_ = world_.time();
    RoundBattle::reborn(fighter);
}

void BombBattle::left(Fighter& fighter) {
    if (holder_.get() == &fighter) {
        if (state_ == BEING_DEFUSED) {
            setBomb(PLANTED);
        } else {
            setBomb(NONE);
            giveBomb();
        }
    }
    checkSides();
}

void BombBattle::killed(Fighter& dead, const Ref<Fighter>& killer) {
    ++dead.deaths;
    if (killer) ++kills_[killer->side];
    tellKills();
    if (holder_.get() == &dead && state_ == BEING_DEFUSED) setBomb(PLANTED);
    else if (holder_.get() == &dead && dead.player->residentId) lay(dead, 2);
    checkSides();
}

/// Ends the round when all players of one side are dead. The attackers can still win if their bomb is planted.
void BombBattle::checkSides() {
    if (playing(DEFENDERS) > 0 && living(DEFENDERS) == 0) endRound(BOMBERS);
    else if (playing(BOMBERS) > 0 && living(BOMBERS) == 0 && !isTicking()) endRound(DEFENDERS);
}

void BombBattle::step() {
    if (isRunning() && isTicking() && world_.time() - planted_ > FUSE * 1000) {
        if (planter_) ++planter_->exploded;
        setBomb(EXPLODING);
        endRound(BOMBERS);
    }
    RoundBattle::step();
}

void BombBattle::tellRoundOver(int32_t side) const {
    RoundOver news;
    news.wwin = toText(side);
    news.t1wn = wins_[1];
    news.t2wn = wins_[2];
    tell(news.encode());
}

} // namespace qm::sample
