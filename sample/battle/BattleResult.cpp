/*
 * Settles a battle once it stops: `end` ranks the fighters, builds a result for each one whose
 * `playing` is set, pays it into his account, and then releases the players and the battle. The
 * winning side comes from `winner` and `hasWon`, which derived modes may override, as they may
 * `isWon`. The order in `end` matters, because its steps share `fighters_`: ranking, results and
 * messages all read that list, so it is emptied only near the end.
 */
#include "config/vip/VipAdvanceConfig.h"
#include "constants/BuffConstants.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"
#include "sample/battle/Battle.h"
#include "sample/battle/Perks.h"
#include "sample/battle/ResidentFighters.h"
#include "sample/Career.h"
#include "sample/Missions.h"
#include "sample/People.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Warehouse.h"

#include <algorithm>

// The winner of a battle, and what each player gets.
namespace qm::sample {

// A null fighter gives a name object whose `n` is left unset, so `end` can pass `lastKiller_` or
// the top of an empty list without a check.
static Ref<PlayerName> nameOf(const Ref<Fighter>& fighter) {
    Ref<PlayerName> name = make<PlayerName>();
    if (fighter) name->n = fighter->player->data->n;
    return name;
}

// Deaths are swapped between the two tuples because fewer is better: at equal score and kills, 2
// deaths rank ahead of 3. Full ties give false both ways, as a sort requires.
bool isAhead(const Ref<Fighter>& one, const Ref<Fighter>& other) {
    return std::tuple(other->score, other->kills, one->deaths) < std::tuple(one->score, one->kills, other->deaths);
}

// Under any other win rule this stays false, however many kills a side has.
bool Battle::isWon() const {
    return settings_->wR == WinRule::KILLS && (kills_[1] >= settings_->wT || kills_[2] >= settings_->wT);
}

std::string Battle::winner() const { return kills_[1] == kills_[2] ? "0" : kills_[1] > kills_[2] ? "1" : "2"; }

// In a draw `winner` gives "0", which matches neither side 1 nor side 2, so `reward` then adds to
// `lc` for both sides.
bool Battle::hasWon(const Fighter& fighter) const { return toText(fighter.side) == winner(); }

Ref<PlayerBattleResult> Battle::resultOf(const Fighter& fighter, bool won) const {
    Ref<PlayerBattleResult> result = make<PlayerBattleResult>();
    result->bid = fighter.bid();
    result->nm = make<PlayerName>();
    result->nm->n = fighter.player->data->n;
    result->tm = fighter.side;
    result->kcnt = fighter.kills;
    result->dcnt = fighter.deaths;
    // A win with 7 kills gives 20 + 70 + 50 = 140 experience and, below, 50 + 105 + 100 = 255
    // gold.
    result->exp = 20 + 10 * fighter.kills + (won ? 50 : 0);
    result->yxb = 50 + 15 * fighter.kills + (won ? 100 : 0);
    result->yxsc = fighter.damage;
    result->zdls = fighter.longestStreak;
    result->ds = fighter.byKnife;
    result->ls = fighter.byGrenade;
    result->bt = fighter.headshots;
    result->sc4 = fighter.planted, result->rc4 = fighter.defused, result->bc4 = fighter.exploded;
    result->teamname = fighter.player->data->zd;
    // Must run before `addBonus`, which calculates its extras from `exp` and `yxb` as the mode
    // leaves them.
    complete(fighter, *result);
    addBonus(*result, *fighter.player);
    return result;
}

/// Adds the bonuses of bonus cards and VIP membership. Extra gold is added to the gold itself (`yxb`), but extra
/// experience is listed apart from `exp`, in `expA`.
void Battle::addBonus(PlayerBattleResult& result, const Player& player) const {
    const Perks perks{player, world_.time()};
    // The base is subtracted so that only the surplus is listed: 140 raised to 210 leaves 70.
    result.cardexp = toInt32(std::ceil(perks.withCards(BuffConstants::zybl_exp, result.exp))) - result.exp;
    result.expA = result.cardexp + result.vipexp;
    const Ref<VipAdvanceVO> tier = perks.membership();
    if (!tier) return;
    result.vipLevel = memberLevel(*player.data);
    result.vipQuality = tier->level;
    // Rounded up: 255 gold at an `expandgb` of 0.1 gives 25.5, so 26, and `yxb` becomes 281.
    result.vipyxb = toInt32(std::ceil(result.yxb * tier->expandgb));
    result.yxb += result.vipyxb;
}

bool Battle::hasFriend(const Fighter& fighter) const {
    for (const Ref<UserID>& one : fighter.player->data->fr.items())
        for (const Ref<Fighter>& other : fighters_)
            if (one && other->player->account == one->aid && !areFoes(fighter, *other)) return true;
    return false;
}

/// Adds experience, gold and statistics to the player's account. Clients do the same by themselves, except for the
/// bonus experience (`expA`), which is therefore sent.
void Battle::reward(const PlayerBattleResult& result, const Ref<Player>& player, bool won) const {
    LoginRe& data = *player->data;
    credit(data, {CommodityVO::EX_ID, result.exp});
    if (result.expA > 0) give(world_, player, {{CommodityVO::EX_ID, result.expA}});
    // `yxb` already contains `vipyxb`, so that share must not be credited again.
    credit(data, {CommodityVO::GB_ID, result.yxb});
    ++data.bc;
    ++(won ? data.wc : data.lc);
    data.kc += result.kcnt;
    data.dc += result.dcnt;
    data.hc += result.bt;
    data.nc += result.ds;
    data.gc += result.ls;
}

/// Lowers the durability of all guns in the player's packages, used or not.
void Battle::wear(const Ref<Player>& player) const {
    constexpr int32_t loss = 10;
    const RequestInventoryRe& goods = *Storehouse::of(*player).goods;
    const Ref<NjdR> news = make<NjdR>();
    for (const List<int32_t>& package : goods.ps.items())
        for (const int32_t slot : package.items()) {
            const Ref<WeaponInfo> weapon = goods.wps.get(slot);
            if (!weapon || weapon->njd <= 0 || !WeaponVO::isShootingWeapon(weapon->id)) continue;
            // Stops at 0: a gun with 4 left drops to 0, and the check above skips it from then on.
            weapon->njd = std::max(0, weapon->njd - loss);
            const Ref<WpNjd> told = make<WpNjd>();
            told->slot = slot;
            told->njd = weapon->njd;
            news->njd.push(told);
        }
    news->wl = news->njd.size();
    if (news->wl > 0) world_.push(player, news);
}

void Battle::end() {
    // Clearing `steps_` below, before anything else happens, makes a repeated or nested call
    // return here, so nobody is rewarded twice.
    if (!steps_) return;
    // Erasing the battle from `world_.battles` may release the last other reference, yet
    // `occasion_` is still used after that.
    const Ref<Battle> keep(this);
    EventLoop::current().cancel(std::exchange(steps_, 0));
    if (residents_) residents_->ceaseFire();
    std::ranges::stable_sort(fighters_, isAhead);

    // When this is true, everyone who gets a result counts as a winner, whatever the kills say.
    const bool othersLeft = occasion_->isDecided(fighters_);
    Ref<BattleOver> over = make<BattleOver>();
    over->wwin = winner();
    over->lastk = nameOf(lastKiller_);
    over->mvp = over->ace = nameOf(fighters_.empty() ? Ref<Fighter>() : fighters_.front());
    over->pbrs = List<Ref<PlayerBattleResult>>::of();
    for (const Ref<Fighter>& fighter : fighters_) {
        if (!fighter->playing) continue;
        const bool won = othersLeft || hasWon(*fighter);
        Ref<PlayerBattleResult> result = resultOf(*fighter, won);
        // Counts the results pushed so far, so fighters who are skipped leave no gap in the
        // places.
        result->top = over->pbrs.size() + 1;
        // Read before `reward`, since the experience credited there can raise it; `lvup` is the
        // difference.
        const int32_t level = fighter->player->data->lv;
        reward(*result, fighter->player, won);
        if (!fighter->player->residentId && occasion_->kind != BattleRecord::Race) wear(fighter->player);
        Missions::fought(world_, fighter->player,
                         {.settings = *settings_,
                          .result = *result,
                          .won = won,
                          .ladder = occasion_->kind == BattleRecord::Lder,
                          .human = fighter->type == 1,
                          .withFriend = hasFriend(*fighter)});
        result->lvup = fighter->player->data->lv - level;
        result->totalExp = fighter->player->data->exp;
        over->pbrs.push(result);
    }
    if (opened_) occasion_->settle(*over, fighters_);
    for (const Ref<PlayerBattleResult>& result : over->pbrs.items()) {
        // The search always finds somebody, because each result was built from a fighter who is
        // still in the list.
        const Fighter& fighter = **std::ranges::find(fighters_, result->bid, &Fighter::bid);
        Career& career = Career::of(*fighter.player);
        career.record(occasion_->kind, *result, othersLeft || hasWon(fighter));
        if (!fighter.player->residentId) career.count(world_, fighter.player);
    }
    // If the battle ends before clients began to load, they get the empty start message instead of
    // a result.
    for (const Ref<Fighter>& fighter : fighters_)
        if (fighter->entered) fighter->hear(opened_ ? Value(over) : Value(nobody()));
    for (const Ref<Fighter>& fighter : std::exchange(fighters_, {})) {
        fighter->player->battle = 0;
        fighter->player->ready = false;
    }
    world_.battles.erase(id);
    // Comes last, when the players are free and the battle is no longer registered.
    occasion_->ended();
}

} // namespace qm::sample
