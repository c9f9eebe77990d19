#include "sample/battle/BombBattle.h"

#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Hit.h"

namespace qm::sample {

static constexpr int32_t BOMB = 1000; // goods id
static constexpr int32_t DEFENDERS = 1, BOMBERS = 2;
static constexpr double FUSE = 40; // seconds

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

/// To who comes late. Nobody can defuse what he hasn't heard to be planted.
void BombBattle::showBomb(const Fighter& fighter) const {
    if (!isRunning() || state_ == NONE) return;
    if (state_ == BEING_DEFUSED) fighter.hear(newsOf(PLANTED, {}));
    fighter.hear(newsOf(state_, holder_));
}

void BombBattle::giveBomb() {
    if (state_ != NONE || !isRunning()) return;
    for (const Ref<Fighter>& fighter : fighters_)
        if (fighter->playing && fighter->side == BOMBERS && fighter->hp > 0) return setBomb(HELD, fighter);
}

void BombBattle::dropped(Fighter& fighter, const DiscardedWeapon& weapon, int32_t kind) {
    constexpr int32_t plants = 4;
    if (weapon.wId != BOMB || holder_.get() != &fighter) return;
    bomb_ = {weapon.x, weapon.y, weapon.z};
    holder_ = nullptr;
    state_ = kind == plants ? PLANTED : ON_GROUND; // the message of the drop has told it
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

// --- Rounds ------------------------------------------------------------------------------------------------------

void BombBattle::roundStarted() {
    state_ = NONE;
    giveBomb();
}

void BombBattle::begun(Fighter& fighter) {
    showBomb(fighter);
    RoundBattle::begun(fighter);
    giveBomb();
}

/// With each birth all clients begin the round's time anew.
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
    checkSides();
}

/// Nobody is left to plant it, or to defuse it.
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
