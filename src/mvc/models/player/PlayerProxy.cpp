/*
 * Keeps the current player's record in step with the server, and fetches profiles, battle records
 * and rankings. The record is the hub's `chaPlayer`, reached through `player()`. Queries end in a
 * callback, while changes that the server makes by itself come in through `onPush`, which picks
 * the handler by message type. Handlers that change the record or the warehouse do so before they
 * notify the views. Two timers run beside this: one checks the buffs, the other counts a minor's
 * minutes online.
 */
#include "mvc/models/player/PlayerProxy.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/player/Career.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/AmberCrestVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Team.h"
#include "zgamenet/logicServerData/Warehouse.h"

// The current player's record, profiles and rankings.
namespace qm {

using Scenes = SceneStateConstants;

namespace {

// There is no null check, so the hub must hold a record before this is called. Reading it from the
// hub each time lets a late callback reach the current record instead of one from an earlier
// login.
PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }

Ref<PlayerVO> profileOf(const UserID& account, const GetOtherPlayerInfoRe& reply) {
    Ref<PlayerVO> player = make<PlayerVO>();
    fillCareer(*player, reply);
    // The account and platform come from the id that was asked for, which is why
    // `queryOtherPlayer` keeps `aid` in its callback.
    player->account = account.aid;
    player->platform = account.pf;
    player->name = reply.n;
    player->teamName = reply.zd;
    // One value fills both fields here, whereas a login reply carries them separately.
    player->title = player->ct = reply.ch;
    player->level = reply.lv;
    player->exp = reply.exp;
    player->setVipIntegral(reply.vip);
    player->rid = reply.rid;
    player->wid = toText(reply.wid);
    player->backpack = reply.bagId;
    player->head = reply.headId;
    player->buffs = List<Ref<Buff>>::of();
    return player;
}

/// Whether the store or the warehouse is open: in the mobile lobby each is a scene, in the desktop lobby an overlay
/// over the scene.
bool showsMoney() {
    constexpr int32_t screens[] = {Scenes::STORE_STATE, Scenes::WAREHOUSE_STATE, Scenes::MOBILE_STORE_STATE,
                                   Scenes::MOBILE_STORAGE_STATE};
    // With the desktop store open over a room, `fuState()` is the store while `state()` is still
    // the room, so both are compared.
    return std::ranges::any_of(screens, [](int32_t one) { return one == Scenes::state() || one == Scenes::fuState(); });
}

} // namespace

// --- Profiles ----------------------------------------------------------------------------------------------------

void PlayerProxy::queryInfo(const Callback& callback) {
    // Refreshes only the counts, the money and the crest. Name, level, experience, medals and
    // buffs keep the values they had.
    askServer<GetPlayerInfoRe>("GetPlayerInfo", {}, [callback](GetPlayerInfoRe& reply) {
        fillCareer(player(), reply);
        player().battleCount = reply.bc;
        player().gold = reply.yxb;
        player().realMoney = reply.rmb;
        player().integral = reply.jf;
        player().achiIntegral = reply.ap;
        player().amberCrest = make<AmberCrestVO>(reply.isvip, reply.viplevel, reply.isyearvip, reply.ishighvip);
        callback();
    });
}

void PlayerProxy::queryOtherPlayer(const Ref<UserID>& aid, const Function<void(const Ref<PlayerVO>&)>& callback) {
    Ref<GetOhterPlayerInfo> request = make<GetOhterPlayerInfo>();
    request->pid = aid;
    askServer<GetOtherPlayerInfoRe>(request, [aid, callback](GetOtherPlayerInfoRe& reply) {
        // A `suc` other than 0 means failure: the callback does not run, and the busy sign is
        // closed here. After a success, closing it is left to the callback.
        if (reply.suc == 0) callback(profileOf(*aid, reply));
        else closeBusy();
    });
}

void PlayerProxy::getRecentBattleRecord(const std::string& aid, int32_t pf) {
    Ref<GRBR> request = make<GRBR>();
    request->aid = make<UserID>();
    request->aid->aid = aid;
    request->aid->pf = pf;
    // The wait is set up before the request is sent, so that a quick reply is not missed.
    // `setPlayerTitle` keeps the same order.
    awaitMessage<GRBRre>(guarded(this, [](const Value& reply) {
        // The whole reply becomes the body of the notification. If it has no list, nothing is
        // sent, so a view must not wait for an answer.
        if (!reply.as<GRBRre>()->infos.none()) sendNotification(Names::GET_INFO_BATTLE_RECORD, reply);
    }));
    tellServer(request);
}

// The reply is handed on as it is and the record's title is not changed here, so the callback has
// to check the result and act on it.
void PlayerProxy::setPlayerTitle(const std::string& title, const Function<void(StTlR&)>& callback) {
    Ref<StTl> request = make<StTl>();
    request->t = title;
    awaitMessage<StTlR>([callback](const Value& reply) { callback(*reply.as<StTlR>()); });
    tellServer(request);
}

// --- Rankings ----------------------------------------------------------------------------------------------------

namespace {
// Turns the rows of either kind of ranking into one list of their base type `Record`. Null rows
// are dropped and later ones move up: {a, null, b} becomes {a, b}.
template <class T>
List<Ref<Record>> ranking(const List<Ref<T>>& rows) {
    List<Ref<Record>> list = List<Ref<Record>>::of();
    for (const Ref<T>& row : rows.items())
        if (row) list.push(row);
    return list;
}
} // namespace

void PlayerProxy::getTops(int32_t baseType, int32_t childType, const Callback& callback) {
    // Emptied before the request, so that the previous ranking is not shown while the new one
    // loads.
    _tops = List<Ref<Record>>::of();
    Ref<Tops> request = make<Tops>();
    request->bt = baseType;
    request->ct = childType;
    askServer<TopsRe>(request, guarded(this, [this, callback](TopsRe& reply) {
                          _tops = ranking(reply.tops);
                          callback();
                      }));
}

void PlayerProxy::getTeamTops(int32_t baseType, int32_t type, const Callback& callback) {
    // Shares `_tops` with `getTops`, so a request of one kind replaces the list of the other.
    _tops = List<Ref<Record>>::of();
    Ref<TTops> request = make<TTops>();
    request->bt = baseType;
    request->type = type;
    askServer<TTopsRe>(request, guarded(this, [this, callback](TTopsRe& reply) {
                           _tops = ranking(reply.tops);
                           callback();
                       }));
}

// --- Buffs -------------------------------------------------------------------------------------------------------

void PlayerProxy::removeBuff(int32_t index) {
    // The buff itself is kept for the reply, not its index: `checkBuffs` may shorten the list in
    // the meantime, and the buff at index 2 could then be at 1.
    Ref<Buff> buff = player().buffs.get(index);
    if (!buff) return;
    Ref<RemoveBuff> request = make<RemoveBuff>();
    request->from = buff->dj;
    askServer<RemoveBuffRe>(request, guarded(this, [buff](RemoveBuffRe& reply) {
                                if (reply.sts != 0) return;
                                // If the goods are not in the table or are not a `PropsVO`, only
                                // the message is skipped; the buff is still removed.
                                if (auto item = PropConfig::instance().getCommodity(buff->dj).as<PropsVO>())
                                    showToast("removeBuffSucc", item->displayName());
                                player().buffs.remove(buff);
                                sendNotification(Names::REFRESH_BUFF);
                            }));
}

void PlayerProxy::startBuffChecker() {
    _buffCheckTimer->addEventListener(Timer::TIMER, bind(this, &PlayerProxy::checkBuffs));
    _buffCheckTimer->start();
}

void PlayerProxy::checkBuffs() {
    for (const Ref<Buff>& buff : player().buffs.items())
        if (!buff || buff->et <= QMGameEngine::getServerTime()) player().buffs.remove(buff);
    // Sent at each tick, whether or not a buff was dropped.
    sendNotification(Names::REFRESH_BUFF);
}

// --- A minor's time online ---------------------------------------------------------------------------------------

void PlayerProxy::startAvoidAddictionTimer() {
    // `isTimeUsedUp` sets this during the login, so the login must come first. For an adult no
    // timer is made.
    if (!player().isUnderAge) return;
    // Without this, a second call would leave two timers running, and each minute would be counted
    // twice.
    if (_addictionTimer) _addictionTimer->stop();
    // 60,000 ms make one minute, the unit in which `onlineTime` is counted.
    _addictionTimer = make<Timer>(60'000);
    _addictionTimer->addEventListener(Timer::TIMER, bind(this, &PlayerProxy::countMinute));
    _addictionTimer->start();
}

void PlayerProxy::countMinute() {
    // Goes on from the value in the login reply, so the count does not start at 0 with each login.
    ++player().onlineTime;
    switch (player().onlineTimeType()) {
    case PlayerVO::ONLINE_TIME_1: return sendNotification(Names::SHOW_ONLINE_TIME_TIP_1);
    case PlayerVO::ONLINE_TIME_2: return sendNotification(Names::SHOW_ONLINE_TIME_TIP_2);
    case PlayerVO::ONLINE_TIME_3:
        // Once the last stage is reached there is nothing more to count, so the timer is stopped
        // and released before the notice is sent.
        _addictionTimer->stop();
        _addictionTimer = nullptr;
        return sendNotification(Names::SHOW_ONLINE_TIME_TIP_3);
    default: return;
    }
}

// --- What the server changes by itself ---------------------------------------------------------------------------

PlayerProxy::PlayerProxy() : BaseProxy(NAME) {
    // Registered on creation, so the server's messages are handled from then on without a separate
    // call to start.
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &PlayerProxy::onPush));
}

void PlayerProxy::onPush(const Value& message) {
    // The message type `M` is deduced from the handler's parameter, so a new kind of message needs
    // only its handler and one more line below. `as<M>()` gives null for a message of another
    // type, and that line then does nothing.
    const auto on = [this, &message]<class M>(void (PlayerProxy::*handler)(const M&)) {
        Ref<M> push = message.as<M>();
        if (!push) return;
        // Set before the handler runs, so the name of the message is already known while it is
        // being handled.
        ZNetManager::s().ServerMsgStackInfo = M::describe().name;
        (this->*handler)(*push);
    };
    on(&PlayerProxy::onMoney);
    on(&PlayerProxy::onNewItems);
    on(&PlayerProxy::onWear);
    on(&PlayerProxy::onIncrease);
    on(&PlayerProxy::onMembership);
    on(&PlayerProxy::onAddedAsFriend);
}

void PlayerProxy::onMoney(const Mn& message) {
    // This is the new total and replaces the old one, unlike the amounts in `onIncrease`, which
    // are added.
    player().realMoney = message.m;
    if (showsMoney()) sendNotification(Names::UPDATE_MONEY);
}

void PlayerProxy::onIncrease(const StUp& message) {
    // Negative amounts count as 0, so this message cannot lower a balance: 100 gold with `g` = 20
    // becomes 120, and with `g` = -5 it stays 100.
    player().gold += std::max(message.g, 0);
    player().integral += std::max(message.s, 0);
    player().medal += std::max(message.m, 0);
    if (message.e > 0) {
        // The experience is added first, because `execLevelUp` has to work with the new sum.
        player().exp += message.e;
        player().execLevelUp();
    }
    if (showsMoney()) sendNotification(Names::UPDATE_MONEY);
}

// Updates the same values as `fillMembership` at login, except `vipIsRcv` and `amberCrest`, which
// stay as they were.
void PlayerProxy::onMembership(const VN& message) {
    player().setVipIntegral(message.vip);
    player().setVipTimeout(message.vid);
    player().setVipAdvance(message.quality);
    player().vipTopTimeout = message.tvid;
    sendNotification(Names::RESET_NAME);
}

void PlayerProxy::onWear(const NjdR& message) {
    List<Ref<WeaponVO>> worn = List<Ref<WeaponVO>>::of();
    // The smaller of the announced count and the real length is the bound, so `wl` = 3 with two
    // entries reads only two.
    for (int32_t i = 0; i < std::min(message.wl, message.njd.size()); ++i) {
        Ref<WpNjd> entry = message.njd.at(i);
        // Weapons are stored under their slot as text, so slot 7 is looked up as "7". A null
        // entry, or a slot without a weapon, is skipped.
        Ref<WeaponVO> weapon = entry ? warehouseProxy()->weapons.getValue(toText(entry->slot)) : Ref<WeaponVO>();
        if (!weapon) continue;
        weapon->currDurable = entry->njd;
        worn.push(weapon);
    }
    // The new durability is already stored by now. Only the notification depends on the screen: it
    // goes out in a room with nothing open over it, and its list may be empty.
    if (message.wl > 0 && Scenes::state() == Scenes::ROOM_STATE && Scenes::fuState() == 0)
        sendNotification(Names::UPDATE_DURABLE, toBody(worn));
}

void PlayerProxy::onNewItems(const InUp& message) {
    WarehouseProxy& warehouse = *warehouseProxy();
    const bool loaded = warehouse.packages.size() > 0;
    // A message without items passes the check below even before the inventory has loaded. The
    // loops then do nothing, and only the notifications go out.
    const bool any = !message.w.empty() || !message.d.empty() || !message.e.empty();
    if (any && !loaded) return; // the inventory is still loading, and will contain these items
    // The two lists belong together by index, and the shorter one sets the end: three entries in
    // `w` with two in `ws` grant two weapons. The loops below work alike.
    for (int32_t i = 0; i < std::min(message.w.size(), message.ws.size()); ++i)
        warehouse.grantWeapon(message.w.at(i), message.ws.at(i), true);
    for (int32_t i = 0; i < std::min(message.d.size(), message.ds.size()); ++i)
        warehouse.grantCounted(message.d.at(i), message.ds.at(i), true);
    for (int32_t i = 0; i < std::min(message.e.size(), message.es.size()); ++i)
        warehouse.grantEquipment(message.e.at(i), message.es.at(i), true);
    sendNotification(Names::SHOW_NEW_ITEMS);
    sendNotification(Names::REFRESH_WAREHOUSE);
}

void PlayerProxy::onAddedAsFriend(const AdFrN&) { sendNotification(Names::ON_OTHERPLAYER_ADDED_ME); }

} // namespace qm
