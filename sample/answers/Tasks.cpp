/*
 * Lets a player see his missions, take their rewards and exchange medals for goods. Each handler
 * works on the player's `Storehouse` and sends exactly one reply. The two handlers that pay out
 * first settle a status, and change the stored state only if that status is `REWARDED`. A mission
 * must be `WAITING` to be paid and becomes `TAKEN` with the payment, so it pays once.
 */
#include "config/TaskConfig.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/task/TaskVO.h"
#include "sample/Answers.h"
#include "sample/Missions.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Task.h"

namespace qm::sample {

namespace {

constexpr int32_t REWARDED = 1;
enum Status : int32_t { DOING = 1, WAITING = 2, TAKEN = 3 };

void getQuest(World&, const Request& request) {
    // The refresh comes before the list is read, so the reply shows the missions as they are
    // afterwards.
    Missions::refresh(*request.player);
    Ref<GetTasksRe> reply = make<GetTasksRe>();
    reply->tasks = List<Ref<TaskInfo>>::of();
    for (const auto& [id, mission] : Storehouse::of(*request.player).missions) reply->tasks.push(mission);
    request.reply(reply);
}

void newMissions(World&, const Request& request) {
    Ref<GtNCMIfR> reply = make<GtNCMIfR>();
    // One mission that is both waiting and listed is enough to set `hs`; later ones can't clear
    // it.
    for (const auto& [id, mission] : Storehouse::of(*request.player).missions)
        reply->hs |= mission->status == WAITING && Missions::isListed(*mission);
    request.reply(reply);
}

void gainReward(World& world, const Request& request) {
    constexpr int32_t uncompleted = 2, takenBefore = 3, unknown = 4, full = 5;
    Storehouse& house = Storehouse::of(*request.player);
    const int32_t id = request.as<GetReward>()->taskID;
    auto mission = house.missions.find(id);
    // Collected before the status is chosen, because the check for room needs the whole list. It
    // stays empty if the config has no row for the id.
    std::vector<Item> items;
    if (Ref<TaskVO> row = TaskConfig::s().tasks.getValue(toText(id)))
        for (const TaskRewardVO& reward : row->reward.items()) items.push_back({reward.id, reward.num});

    Ref<GetRewardRe> reply = make<GetRewardRe>();
    // The missing mission must be tested first: the branches after it dereference the iterator.
    if (mission == house.missions.end()) reply->status = unknown;
    else if (mission->second->status == DOING) reply->status = uncompleted;
    else if (mission->second->status == TAKEN) reply->status = takenBefore;
    else reply->status = house.hasRoomFor(items) ? REWARDED : full;
    if (reply->status == REWARDED) {
        mission->second->status = TAKEN;
        for (const Item& item : items) credit(*request.player->data, item);
        house.deliver(items, world.time()).fill(*reply);
        // Runs once the mission is `TAKEN` and paid, so the follow-up is worked out from the
        // finished state.
        reply->nms = Missions::after(*request.player, id);
    }
    request.reply(reply);
}

void exchangedToday(World&, const Request& request) {
    const bool* done = Storehouse::of(*request.player).exchanged;
    Ref<GetExchangedRe> reply = make<GetExchangedRe>();
    // The index of each flag is the `kind` that `exchange` uses: 0 is gold, 5 is weapon.
    reply->gold = done[0], reply->exp = done[1], reply->score = done[2];
    reply->props = done[3], reply->material = done[4], reply->weapon = done[5];
    request.reply(reply);
}

void exchange(World& world, const Request& request) {
    constexpr int32_t tooFewMedals = 2, doneToday = 3, failed = 4;
    Storehouse& house = Storehouse::of(*request.player);
    LoginRe& data = *request.player->data;
    const int32_t kind = request.as<Exchange>()->kind;
    const TaskConfig::Statics& table = TaskConfig::s();
    Ref<ExchangeRe> reply = make<ExchangeRe>();
    // This status remains if `kind` is out of range or if there is no room for the goods.
    reply->status = failed;
    // `kind` indexes both the price table and the flags, so the shorter of the two sets the limit.
    if (kind >= 0 && kind < static_cast<int32_t>(std::min(table.reward_cost.size(), std::size(house.exchanged)))) {
        Ref<PlayerVO> ranked = make<PlayerVO>();
        ranked->level = data.lv;
        // The key is the kind followed by the rank: kind 3 at rank 2 looks up "32". The temporary
        // `PlayerVO` exists only to turn the level into a rank.
        const int32_t won = toInt32(table.reward.getValue(toText(kind) + toText(ranked->rank())));
        const int32_t cost = table.reward_cost[static_cast<size_t>(kind)];
        if (house.exchanged[kind]) reply->status = doneToday;
        else if (data.md < cost) reply->status = tooFewMedals;
        else if (kind < 3 || house.hasRoomFor({{won}})) {
            reply->status = REWARDED;
            house.exchanged[kind] = true;
            data.md -= cost;
            if (kind < 3) credit(data, {kind == 0 ? CommodityVO::GB_ID : CommodityVO::EX_ID, won});
            else house.deliver({{won}}, world.time()).fill(*reply);
        }
    }
    request.reply(reply);
}

} // namespace

void addTasks(Answers& answers) {
    answers.add(servletOf<GetTasks>(), getQuest);
    answers.add(servletOf<GtNCMIfR>(), newMissions);
    answers.add(servletOf<GetReward>(), gainReward);
    answers.add(servletOf<GetExchanged>(), exchangedToday);
    answers.add(servletOf<Exchange>(), exchange);
}

} // namespace qm::sample
