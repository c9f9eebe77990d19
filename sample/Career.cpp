/*
 * Keeps a player's battle history, achievement progress and last known levels. Battles feed it
 * through record, which extends the history, and fought, which raises the counters that no other
 * statistic covers. achievements derives progress from those counters and from the player's data,
 * friends and goods; count compares it with the targets, stores the points and remembers what was
 * reached. tellLevels works apart from this: it compares the current levels with those of its
 * previous call.
 */
#include "sample/Career.h"

#include "config/AchievementConfig.h"
#include "constants/BannerConstants.h"
#include "mvc/vo/achi/AchiVO.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "platform/core/Numbers.h"
#include "sample/Ladder.h"
#include "sample/Missions.h"
#include "sample/People.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Achi.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Warehouse.h"

#include <algorithm>

namespace qm::sample {

// --- Battles -----------------------------------------------------------------------------------------------------

static List<Ref<BattleRecord>> formerBattles(Player& player) {
    // Makes seven battles whose figures follow from their place in the list. The fourth, at number
    // 3, is the ladder battle with 15 kills, 9 deaths and result 1, a loss. Its stats come from
    // the last ladder change, or 0 if there is none, so that the two histories agree.
    constexpr int32_t kinds[] = {BattleRecord::Free, BattleRecord::Free, BattleRecord::Evil, BattleRecord::Lder,
                                 BattleRecord::Life, BattleRecord::Team, BattleRecord::Free};
    const auto& ladder = Standing::of(player).recent;
    auto battles = List<Ref<BattleRecord>>::of();
    for (const int32_t kind : kinds) {
        const int32_t number = battles.size();
        const Ref<BattleRecord> battle = make<BattleRecord>();
        battle->mode = kind;
        battle->kill = 24 - 3 * number;
        battle->dead = 6 + number;
        battle->result = number % 2;
        if (kind == BattleRecord::Lder) battle->stats = ladder.empty() ? 0 : ladder.back().change;
        if (kind == BattleRecord::Team) battle->stats = battle->result;
        battles.push(battle);
    }
    return battles;
}

Career& Career::of(Player& player) {
    if (player.career) return *player.career;
    player.career = make<Career>();
    if (player.isOfOld || player.residentId) player.career->battles = formerBattles(player);
    return *player.career;
}

void Career::record(int32_t kind, const PlayerBattleResult& result, bool won) {
    constexpr int32_t shown = 30;
    const Ref<BattleRecord> battle = make<BattleRecord>();
    battle->mode = kind;
    battle->kill = result.kcnt;
    battle->dead = result.dcnt;
    // Inverted: 0 means won and 1 means lost.
    battle->result = !won;
    if (kind == BattleRecord::Team) battle->stats = battle->result;
    // The later assignments win: a ladder result replaces the team value, and a crt result
    // replaces both.
    if (result.lrt) battle->stats = result.lrt->gaiS;
    if (result.crt) battle->stats = result.crt->vd;
    // Newest goes first, so the entry at index 30, the thirty-first, is the oldest and is dropped.
    battles.insert(0, battle);
    while (battles.size() > shown) battles.remove(battles.at(shown));
}

// --- Achievements ------------------------------------------------------------------------------------------------

void Career::fought(const Fought& battle) {
    const int32_t mode = battle.settings.mN;
    defused_ += battle.result.rc4;
    exploded_ += battle.result.bc4;
    // The condition adds 1 or 0. Surviving as a human counts in the two infection modes alone.
    survived_ += battle.human && (mode == RoomMode::INFECTION || mode == RoomMode::INFECTION_VARIANT);
    withFriend_ += battle.withFriend;
}

List<Ref<Achi>> Career::achievements(World& world, Player& player) const {
    const LoginRe& data = *player.data;
    const Social& social = Social::of(world, player);
    const RequestInventoryRe& goods = *Storehouse::of(player).goods;
    // Counts the goods in an area that exist, haven't expired and pass the test. Expired goods
    // therefore lower the progress, which is why reached achievements are remembered separately.
    const auto owned = [&](const auto& area, const auto& isMeant) {
        return static_cast<int32_t>(std::ranges::count_if(
            area.items(), [&](auto& one) { return one && !hasEnded(one->et, world.time()) && isMeant(*one); }));
    };
    const int32_t weapons = owned(goods.wps, [](const WeaponInfo&) { return true; });
    const int32_t characters = owned(goods.eps, [](auto& one) { return CommodityVO::isRole(one.tp); });
    const int32_t adornments = owned(goods.eps, [](auto& one) { return CommodityVO::isAdornment(one.tp); });
    // Several ids share one figure and differ by the target in their table row: 101 to 103 all
    // look at data.kc.
    const struct {
        int32_t id, progress;
    } all[] = {{101, data.kc},
               {102, data.kc},
               {103, data.kc},
               {104, data.hc},
               {105, data.hc},
               {106, data.nc},
               {107, data.gc},
               {201, data.wc},
               {202, data.wc},
               {203, defused_},
               {204, exploded_},
               {205, survived_},
               {301, data.lv},
               {302, data.lv},
               {303, data.lv},
               {304, social.longestRun()},
               {305, social.daysOfAll()},
               {401, weapons},
               {402, weapons},
               {403, characters},
               {404, adornments},
               {501, data.fr.size()},
               {502, data.fr.size()},
               {503, !data.zd.empty()},
               {504, withFriend_}};
    auto list = List<Ref<Achi>>::of();
    for (const auto& [id, progress] : all) {
        const Ref<AchiVO> row = AchievementConfig::instance().achis.getValue(toText(id));
        const Ref<Achi> achievement = make<Achi>();
        achievement->id = id;
        // Progress of a reached achievement doesn't fall below its target. If the target is 10
        // friends and a player drops from 10 to 7, he still shows 10. Without a table row the
        // plain figure is used.
        achievement->pgr = row && reached_.contains(id) ? std::max(progress, row->target) : progress;
        list.push(achievement);
    }
    return list;
}

void Career::count(World& world, const Ref<Player>& player) {
    const Ref<CpAchiRe> news = make<CpAchiRe>();
    news->id = List<int32_t>::of();
    for (const Ref<Achi>& one : achievements(world, *player).items()) {
        const Ref<AchiVO> row = AchievementConfig::instance().achis.getValue(toText(one->id));
        if (!row || one->pgr < row->target) continue;
        // The sum starts from zero on each run and covers old and new achievements, so repeated
        // calls don't add points twice.
        news->pt += toInt32(row->reward->achiPoints);
        // insert reports true for a new id only, so an achievement enters the news once.
        if (reached_.insert(one->id).second) news->id.push(one->id);
    }
    player->data->ap = news->pt;
    // The exchange stands first so that the flag is set even if nothing was reached.
    if (std::exchange(counted_, true) && !news->id.empty()) world.push(player, news);
}

// --- Rankings ----------------------------------------------------------------------------------------------------

Periods::Figures Career::figures(const LoginRe& data) {
    return {data.exp, data.ap, data.wc, data.kc, data.yxb, data.jf};
}

void Career::tellLevels(World& world, Player& player) {
    const int32_t level = player.data->lv, points = Standing::of(player).points;
    const int32_t levelBefore = std::exchange(level_, level), ladderBefore = ladderLevel_;
    // The ladder level is looked up only when the points differ from the last call. The initial -1
    // makes the first call look it up.
    if (std::exchange(ladderPoints_, points) != points) ladderLevel_ = Ladder::of(world).levelOf(player);
    // A previous level of 0 means there is nothing to compare with yet, so the first call
    // announces nothing. A fall in level is stored silently.
    if (levelBefore && level > levelBefore) announce(world, player, BannerConstants::LEVEL_UP, level);
    if (ladderBefore && ladderLevel_ > ladderBefore)
        announce(world, player, BannerConstants::LADDER_LEVEL_UP, ladderLevel_);
}

} // namespace qm::sample
