#include "sample/Career.h"

#include "config/AchievementConfig.h"
#include "mvc/vo/achi/AchiVO.h"
#include "platform/core/Numbers.h"
#include "sample/Ladder.h"
#include "zgamenet/logicServerData/Achi.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Player.h"

namespace qm::sample {

// --- Battles -----------------------------------------------------------------------------------------------------

static List<Ref<BattleRecord>> formerBattles(Player& player) {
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
    battle->result = !won;
    if (kind == BattleRecord::Team) battle->stats = battle->result;
    if (result.lrt) battle->stats = result.lrt->gaiS;
    if (result.crt) battle->stats = result.crt->vd;
    battles.insert(0, battle);
    while (battles.size() > shown) battles.remove(battles.at(shown));
}

// --- Achievements ------------------------------------------------------------------------------------------------

List<Ref<Achi>> Career::achievements(const LoginRe& data) {
    const std::pair<int32_t, int32_t> progress[] = {{101, data.kc}, {102, data.kc}, {103, data.kc}, {104, data.hc},
                                                    {105, data.hc}, {106, data.nc}, {107, data.gc}, {201, data.wc},
                                                    {202, data.wc}, {301, data.lv}, {302, data.lv}, {303, data.lv}};
    auto all = List<Ref<Achi>>::of();
    for (const auto& [id, reached] : progress) {
        const Ref<Achi> achievement = make<Achi>();
        achievement->id = id;
        achievement->pgr = reached;
        all.push(achievement);
    }
    return all;
}

void Career::count(const World& world, const Ref<Player>& player) {
    const Ref<CpAchiRe> news = make<CpAchiRe>();
    news->id = List<int32_t>::of();
    for (const Ref<Achi>& one : achievements(*player->data).items()) {
        const Ref<AchiVO> row = AchievementConfig::instance().achis.getValue(toText(one->id));
        if (!row || one->pgr < row->target) continue;
        news->pt += toInt32(row->reward->achiPoints);
        if (reached_.insert(one->id).second) news->id.push(one->id);
    }
    player->data->ap = news->pt;
    if (std::exchange(counted_, true) && !news->id.empty()) world.push(player, news);
}

} // namespace qm::sample
