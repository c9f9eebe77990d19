/*
 * Splits a battle's results into two ranked lists and adds the player's own gains to his profile.
 * `initBattleResult` sorts the rows and passes them to `place`, which files a row by team and then
 * either credits it to this player or raises the level of another player in the room. The gains
 * are added anew on every call, so the results of one battle must come in only once.
 */
#include "mvc/models/result/ResultProxy.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/ZNetManager.h"

#include <algorithm>

namespace qm {

static constexpr int32_t PLACES = 16, SIDE = 8;

// Adds at most one empty row per call. With 10 results split 6 to 4, the six places left over call
// this six times for each side: the left list is full after two calls, the right one after four.
static void fillUp(List<Ref<BattleResultVo>>& side, int32_t team) {
    if (side.size() >= SIDE) return;
    auto empty = make<BattleResultVo>();
    empty->isNull = true;
    empty->team = team;
    side.push(empty);
}

void ResultProxy::initBattleResult(Rows& results, int32_t t1, int32_t t2) {
    topKillCount = t1;
    bottomKillCount = t2;
    leftArr_ = Rows::of();
    rightArr_ = Rows::of();
    std::vector<Ref<BattleResultVo>> rows = results.items();
    // Stable, so players with equal kills keep the order they came in.
    std::ranges::stable_sort(rows, std::greater(), &BattleResultVo::killCount);
    results = Rows::of();
    for (const Ref<BattleResultVo>& row : rows) results.push(row);
    for (int32_t i = 0; i < PLACES; ++i) {
        if (i < results.size()) {
            place(results.at(i));
        } else {
            fillUp(leftArr_, 1);
            fillUp(rightArr_, 2);
        }
    }
}

void ResultProxy::place(const Ref<BattleResultVo>& row) {
    constexpr int32_t highest = 100;
    if (row->team == 1 || row->team == 2) {
        Rows& side = row->team == 1 ? leftArr_ : rightArr_;
        // Taken before the push, so the best row of a side gets 1, the next one 2.
        row->top = side.size() + 1;
        side.push(row);
    }
    if (row->bid == ZNetManager::instance().selfBroadcastID()) {
        selfBattleVo_ = row;
        credit(*row);
    } else if (const Ref<PlayerBattleVO> other = roomProxy()->players.getValue(row->bid)) {
        // The level stops at 100: 99 with a `levelUp` of 3 gives 100.
        other->player->level = std::min(other->player->level + row->levelUp, highest);
    }
}

void ResultProxy::credit(const BattleResultVo& own) {
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    // A gain of zero or less is still added to the profile but not announced.
    const auto tell = [](const char* key, int32_t number) {
        if (number > 0) sendNotification(Names::GET_SYS_MSG, text(key) + toText(number));
    };
    player.killCount += own.killCount;
    player.bombKill += own.zhadan;
    player.knifeKill += own.daosha;
    player.hsCount += own.baotou;
    player.deadCount += own.deathCount;
    player.exp += own.exp;
    player.execLevelUp();
    tell("get_exp", own.exp);
    player.gold += own.gold;
    tell("get_coins", own.gold);
    player.integral += own.jifen;
    tell("get_jifen", own.jifen);
    if (own.levelUp <= 0) return;
    ++player.allProducePoint; // one point, even for several levels
    sendNotification(Names::GET_SYS_MSG, text("level_up"));
}

} // namespace qm
