/*
 * Loads missions and login rewards, claims rewards and exchanges medals, and books the results on
 * the player and in the warehouse. getTasks rebuilds the list from the reply; getReward and
 * getActivityReward share claim, which books through rewarded. Money and points come from amounts
 * in the client's tables through give, while goods come from the reply through giveGoods. After a
 * load or a claim, findNewMission recounts the missions whose reward waits, so their status must
 * be up to date by then.
 */
#include "mvc/models/task/TaskProxy.h"

#include "config/LanManager.h"
#include "config/PropLogVO.h"
#include "config/TaskConfig.h"
#include "constants/TaskConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/task/TaskVO.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Task.h"

// Missions and medals.
namespace qm {

namespace {

// Success in the replies to both reward claims and medal exchanges.
constexpr int32_t DONE = 1;
constexpr int32_t LOGIN_REWARDS = 5000; // login rewards have the ids 5001, 5002...

PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }

/// Adds a reward to the player's money, experience, points or medals, and returns the toast's text for it. Returns ""
/// for goods, which `giveGoods` adds.
std::string give(int32_t id, int32_t amount) {
    // The trailing spaces separate the parts when callers join several gains: 50 gives "+50  ".
    const std::string count = toText(amount), gain = "+" + count + "  ";
    switch (id) {
    case CommodityVO::MEDAL_ID: player().medal += amount; return text("medal") + gain;
    case CommodityVO::GB_ID:
        player().gold += amount;
        showChatLine(text("get_coins") + count);
        return text("youxibi") + gain;
    case CommodityVO::EX_ID:
        player().exp += amount;
        // Must follow the addition, so that the level check sees the new experience.
        player().execLevelUp();
        showChatLine(text("get_exp") + count);
        return text("exp") + gain;
    case CommodityVO::SCORE_ID:
        player().integral += amount;
        showChatLine(text("get_jifen") + count);
        return text("jifen") + gain;
    default: return "";
    }
}

} // namespace

// --- Loading -----------------------------------------------------------------------------------------------------

void TaskProxy::getTasks(const Function<void(int32_t)>& callback) {
    askServer<GetTasksRe>(make<GetTasks>(), guarded(this, [this, callback](GetTasksRe& reply) {
                              take(reply);
                              // The callback finds the new list, but hasNewMision still has its
                              // earlier value, because findNewMission runs after it.
                              callback(1);
                              findNewMission();
                          }));
}

void TaskProxy::take(const GetTasksRe& reply) {
    const int32_t edition = PreLoader::s().PLATFORM;
    tasks.removeAll();
    loginDays = 1;
    // Six places, for the ids 5001 to 5006. A reward that the reply leaves out keeps 0.
    loginRewards = {0, 0, 0, 0, 0, 0};
    for (const Ref<TaskInfo>& info : reply.tasks.items()) {
        if (!info) continue;
        // Whole division puts 5000 to 5999 into this group, since each gives 5; 6000 gives 6 and
        // is treated as a mission.
        if (info->id / 1000 == LOGIN_REWARDS / 1000) {
            takeLoginReward(*info);
            continue;
        }
        if (info->id == TaskVO::MICRO_RUNTIME_TASK_ID && edition != 3 && edition != 10) continue;
        Ref<TaskVO> entry = TaskConfig::s().tasks.getValue(toText(info->id));
        // Cloned, so that the progress and status written below do not change the shared table. An
        // id that the table lacks is skipped.
        Ref<TaskVO> task = entry ? entry->clone() : Ref<TaskVO>();
        if (!task) continue;
        task->progress = info->progress;
        task->status = info->status;
        tasks.push(toText(info->id), task);
    }
}

void TaskProxy::takeLoginReward(const TaskInfo& info) {
    // The id 5000 has no place in the list: the index below would be -1. For 5003 the index is 2.
    if (info.id == LOGIN_REWARDS) return;
    loginRewards.set(info.id - LOGIN_REWARDS - 1, info.status);
    // Each login entry overwrites the last, so the final one in the reply decides.
    loginDays = info.progress;
}

void TaskProxy::findNewMission() {
    // Starts from false so that the flag can also go down; the notification is sent either way.
    // Login rewards do not count, as they are not in tasks.
    hasNewMision = false;
    for (const Ref<TaskVO>& task : tasks.getArray()) hasNewMision |= task->status == TaskStatus::FINISHED;
    sendNotification(Names::SHOW_NEW_MISSION);
}

void TaskProxy::checkNewMission() {
    askServer<GtNCMIfR>(servletOf<GtNCMIfR>(), {}, guarded(this, [this](GtNCMIfR& reply) {
                            // This answer can only raise the flag. Lowering it is left to
                            // findNewMission.
                            if (!reply.hs) return;
                            hasNewMision = true;
                            sendNotification(Names::SHOW_NEW_MISSION);
                        }));
}

void TaskProxy::getExchanged(const Function<void(int32_t)>& callback) {
    askServer<GetExchangedRe>(make<GetExchanged>(), guarded(this, [this, callback](GetExchangedRe& reply) {
                                  // The position is the kind that exchange takes, so this order
                                  // must match the kinds of the request.
                                  exchanged = {reply.gold,  reply.exp,      reply.score,
                                               reply.props, reply.material, reply.weapon};
                                  // The missions are asked for only after this answer, so the
                                  // callback runs once both are loaded.
                                  getTasks(callback);
                              }));
}

// --- Rewards -----------------------------------------------------------------------------------------------------

/// Puts a reply's weapons and stackable goods into their slots, and returns what a toast says of them.
std::string TaskProxy::giveGoods(const List<Ref<WeaponInfo>>& weapons, const List<int32_t>& weaponSlots,
                                 const List<Ref<PropsInfo>>& props, const List<int32_t>& propSlots, PropLogVO* log) {
    constexpr const char* gap = "    ";
    std::string told;
    // The toast text and the log differ in form: for three pieces the toast has nameX3 and the log
    // name:3.
    const auto tell = [&](const std::string& name, const std::string& counted, int32_t count) {
        told += counted + gap;
        if (log) log->name.push_back(name + ":" + toText(count));
    };
    // Goods and slots are paired by position, and the shorter list sets the limit: three weapons
    // with two slots grant the first two.
    for (int32_t i = 0; i < std::min(weapons.size(), weaponSlots.size()); ++i)
        if (auto weapon = warehouseProxy()->grantWeapon(weapons.at(i), weaponSlots.at(i), true))
            tell(weapon->displayName(), weapon->displayName(), 1);
    for (int32_t i = 0; i < std::min(props.size(), propSlots.size()); ++i)
        if (auto item = warehouseProxy()->grantCounted(props.at(i), propSlots.at(i), true)) {
            // Taken from the reply, because it is the number gained that is told, not what the
            // slot holds.
            const int32_t count = props.at(i)->num;
            tell(item->displayName(), item->displayName() + "X" + toText(count), count);
        }
    return told;
}

void TaskProxy::getReward(const Ref<TaskVO>& task, const Function<void(GetRewardRe&)>& callback) {
    Ref<GetReward> request = make<GetReward>();
    request->taskID = task->id;
    claim(request, task->reward, "", guarded(this, [this, id = task->id, callback](GetRewardRe& reply) {
              // Looked up again by id, because getTasks may have replaced the list while the claim
              // was under way.
              if (Ref<TaskVO> listed = tasks.getValue(toText(id))) listed->status = TaskStatus::GETED;
              callback(reply);
          }));
}

void TaskProxy::getActivityReward(int32_t id, int32_t choice, const Function<void(GetRewardRe&)>& callback) {
    Ref<GetReward> request = make<GetReward>();
    request->taskID = id;
    request->ind = choice;
    const Ref<TaskVO> row = TaskConfig::s().tasks.getValue(toText(id));
    // An id without a row brings no money, but goods in the reply are still booked.
    claim(request, row ? row->reward : List<TaskRewardVO>(), "reward_fail",
          guarded(this, [this, index = id - LOGIN_REWARDS - 1, callback](GetRewardRe& reply) {
              // For 5001 the index is 0. Activities outside the login group, such as 6001 with
              // index 1000, fall out of range and change no status here.
              if (index >= 0 && index < loginRewards.size()) loginRewards.set(index, TaskStatus::GETED);
              callback(reply);
          }));
}

void TaskProxy::claim(const Ref<GetReward>& request, const List<TaskRewardVO>& money, std::string_view otherFailure,
                      const Function<void(GetRewardRe&)>& callback) {
    // The lambda keeps otherFailure as a view until the answer comes, so callers must pass text
    // that lives that long, as string literals do.
    askServer<GetRewardRe>(
        request, guarded(this, [=, this](GetRewardRe& reply) {
            // Matches the six entries of the list below; a new code needs both changed.
            constexpr int32_t lastKnown = 6;
            if (reply.status == DONE) {
                rewarded(money, reply);
                callback(reply);
                // Comes after the callback, which marks the mission as GETED; in the other order
                // the claimed reward would still count as waiting.
                findNewMission();
                sendNotification(Names::SHOW_NEW_ITEMS);
            }
            // The first entry stands for success and is empty, so code 1 shows no toast.
            toastCode(reply.status, {"", "task_uncomplete", "task_rewarded", "reward_exit", "wh_limit", "wr_choice"});
            // Codes such as 0 or 7 have no text of their own. getReward passes "" and so stays
            // silent on them.
            if ((reply.status < DONE || reply.status > lastKnown) && !otherFailure.empty()) showToast(otherFailure);
            closeBusy();
        }));
}

void TaskProxy::rewarded(const List<TaskRewardVO>& money, GetRewardRe& reply) {
    std::string told;
    for (const TaskRewardVO& reward : money.items()) {
        // Ids of goods add "" here; the goods themselves come with the reply.
        told += give(reward.id, reward.num);
        if (reward.id == CommodityVO::EX_ID) sendNotification(Names::RESET_MENU_INFO);
    }

    told += giveGoods(reply.w, reply.ws, {}, {});
    // Searches from the end and stops at the first hit, so one claim raises at most one alert, for
    // the last new weapon. Weapons are looked up by slot, after giveGoods has stored them.
    for (int32_t i = std::min(reply.w.size(), reply.ws.size()) - 1; i >= 0; --i)
        if (Ref<WeaponVO> weapon = warehouseProxy()->weapons.getValue(toText(reply.ws.at(i)));
            weapon && weapon->isNew) {
            sendNotification(Names::SHOW_EQUIP_WEAPON_ALERT, weapon);
            break;
        }
    for (int32_t i = 0; i < std::min(reply.e.size(), reply.es.size()); ++i)
        if (auto item = warehouseProxy()->grantEquipment(reply.e.at(i), reply.es.at(i), true))
            told += item->displayName() + "    ";
    // A second call, so that the text lists weapons, then equipment, then stackable goods.
    told += giveGoods({}, {}, reply.d, reply.ds);
    sendNotification(Names::SHOW_TIP_VIEW, told);
}

// --- Medals ------------------------------------------------------------------------------------------------------

void TaskProxy::exchange(int32_t kind, const Function<void(int32_t)>& callback) {
    constexpr int32_t tooFewMedals = 2, doneToday = 3;
    Ref<Exchange> request = make<Exchange>();
    request->kind = kind;
    askServer<ExchangeRe>(request, guarded(this, [this, kind, callback](ExchangeRe& reply) {
                              switch (reply.status) {
                              case DONE:
                                  exchangedFor(kind, reply);
                                  callback(1);
                                  break;
                              case tooFewMedals: showToast("medal_lack"); break;
                              case doneToday: showToast("exchanged_today"); break;
                              default: showToast("exchange_fail");
                              }
                              closeBusy();
                          }));
}

void TaskProxy::exchangedFor(int32_t kind, const ExchangeRe& reply) {
    const TaskConfig::Statics& table = TaskConfig::s();
    // The key joins kind and rank as text: kind 1 at rank 12 reads "112".
    const int32_t amount = toInt32(table.reward.getValue(toText(kind) + toText(player().rank())));
    // A kind outside the cost table deducts nothing instead of reading past its end.
    if (kind >= 0 && kind < static_cast<int32_t>(table.reward_cost.size()))
        player().medal -= table.reward_cost[static_cast<size_t>(kind)];
    // The list is null until getExchanged has been answered; there is nothing to mark before that.
    if (!exchanged.none()) exchanged.set(kind, 1);

    std::string told;
    if (kind == 0) told = give(CommodityVO::GB_ID, amount);
    if (kind == 1 || kind == 2) told = give(CommodityVO::EX_ID, amount);
    Ref<PropLogVO> log = make<PropLogVO>(PropLogVO::LOG_TYPE_3);
    // Only goods go into the log; money and experience appear in the toast alone.
    told += giveGoods(reply.w, reply.ws, reply.d, reply.ds, log.get());
    sendNotification(Names::ADD_PROP_LOG, log);
    sendNotification(Names::SHOW_TIP_VIEW, told);
    sendNotification(Names::SHOW_NEW_ITEMS);
}

} // namespace qm
