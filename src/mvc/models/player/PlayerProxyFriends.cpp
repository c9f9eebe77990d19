/*
 * Fetches lists of players from the server and keeps the current player's friends and blacklist in
 * step with the answers. A requested list runs through `takeList`, which filters it with `shown`,
 * keeps it in `allPlayers`, updates the player's record for friends and blacklist, and then
 * notifies the views. The methods that add or remove an account change the record and the shown
 * list only after a reply that reports success. The filter reads the blacklist in the player's
 * record, so it hides nobody until that is filled.
 */
#include "config/LanManager.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/models/ServerReply.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"

// Friends, the blacklist and the other lists of players.
namespace qm {

using Scenes = SceneStateConstants;

namespace {

using Players = List<Ref<PlayerBroadcastInfo>>;
// These values travel in `tp` of the request and come back in `tp` of the reply, so they can't be
// renumbered on this side alone.
constexpr int32_t FRIENDS = 0, HALL = 1, BLACKLIST = 2, CLAN = 3;

PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }

/// The players of a reply; for halls and clans, without those on the blacklist.
Players shown(int32_t kind, const Players& players) {
    // The blacklist itself must pass unfiltered: accounts already known as blacklisted would
    // otherwise drop out of their own list.
    const bool filtered = kind == HALL || kind == CLAN;
    Players list = Players::of();
    // Null entries and entries without an account id are dropped for every kind of list.
    // `accounts` and `leaveShownList` rely on this when they read `entry->aid` unchecked.
    for (const Ref<PlayerBroadcastInfo>& entry : players.items())
        if (entry && entry->aid && !(filtered && player().inBlacks(entry->aid->aid))) list.push(entry);
    return list;
}

PlayerProxy::Accounts accounts(const Players& players) {
    PlayerProxy::Accounts list = PlayerProxy::Accounts::of();
    for (const Ref<PlayerBroadcastInfo>& entry : players.items()) list.push(entry->aid);
    return list;
}

// Builds a new `UserID` for each request, because `addFriend` and `addBlack` hand that same object
// on to the player's record once the server agrees.
template <class Request>
Ref<Request> about(const std::string& aid) {
    Ref<Request> request = make<Request>();
    request->aid = make<UserID>();
    request->aid->aid = aid;
    request->aid->pf = player().platform;
    return request;
}

} // namespace

// --- Lists -------------------------------------------------------------------------------------------------------

void PlayerProxy::getAllPlayers(int32_t type, bool, const Accounts& people, const Callback& callBack) {
    Ref<GetPlayers> request = make<GetPlayers>();
    request->tp = type;
    request->ps = people;
    const bool withRequests = static_cast<bool>(callBack);
    // After clicks on two tabs two lists arrive: only the list of this type answers this request.
    const auto answers = [type](const Value& message) {
        const Ref<PlayerBroadcastRe> list = message.as<PlayerBroadcastRe>();
        return list && list->tp == type;
    };
    awaitMessage(answers, guarded(this, [this, withRequests](const Value& list) {
                     ZNetManager::s().ServerMsgStackInfo = "PlayerBroadcastRe";
                     // During a battle the reply is dropped whole: `allPlayers` keeps the former
                     // list, no view is notified, and the friend requests aren't fetched either.
                     if (Scenes::state() == Scenes::BATTLE_STATE) return;
                     takeList(*list.as<PlayerBroadcastRe>());
                     if (withRequests) getAddMsg();
                 }));
    tellServer(request);
}

void PlayerProxy::takeList(PlayerBroadcastRe& reply) {
    // Must be read before `shown` replaces the list, since that returns a list of its own even
    // where the reply held none.
    if (reply.tp == HALL || reply.tp == CLAN) hasLeagon = !reply.pis.none();
    reply.pis = shown(reply.tp, reply.pis);
    allPlayers = Ref(&reply);
    if (reply.tp == FRIENDS) player().friends = accounts(reply.pis);
    if (reply.tp == BLACKLIST) player().black = accounts(reply.pis);
    // Larger `iv` comes first, and within the same `iv` larger `l`: the pairs (0, 30), (1, 5), (1,
    // 9) end up as (1, 9), (1, 5), (0, 30).
    reply.pis.sort([](const auto& a, const auto& b) { return std::tie(a->iv, a->l) > std::tie(b->iv, b->l); });
    sendNotification(Names::SHOW_FRIEND_DATA);
}

void PlayerProxy::serach(int32_t type, const std::string& text) {
    Ref<SP> request = make<SP>();
    request->tp = type;
    request->text = text;
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &PlayerProxy::onPlayersFound));
    tellServer(request);
}

/// Shows the players found, in place of those of the last search.
void PlayerProxy::onPlayersFound(const Value& message) {
    const Ref<SpRe> found = message.as<SpRe>();
    // The handler isn't registered for one kind of message, so whatever isn't an `SpRe` has to be
    // passed over here.
    if (!found) return;
    ZNetManager::s().ServerMsgStackInfo = "SpRe";
    found->pis = shown(found->tp, found->pis);
    searchPlayers = found;
    sendNotification(Names::SHOW_FRIEND_SEARCH);
}

void PlayerProxy::getNumber() {
    askServer<GPNR>("GetPlayerNumberServlet", {},
                    guarded(this, [](GPNR& reply) { sendNotification(Names::SHOW_FRIEND_NUM, Ref(&reply)); }));
}

// Compares only the account id, not the platform, and does nothing if no list has arrived or the
// account isn't in it. It returns right after the removal, because the loop must not go on over a
// changed list.
void PlayerProxy::leaveShownList(const std::string& aid) {
    if (!allPlayers) return;
    for (const Ref<PlayerBroadcastInfo>& entry : allPlayers->pis.items())
        if (entry->aid->aid == aid) {
            allPlayers->pis.remove(entry);
            return;
        }
}

// --- Friend requests ---------------------------------------------------------------------------------------------

void PlayerProxy::getAddMsg() {
    awaitMessage<GMRe>(guarded(this, [](const Value& reply) {
        Players latestFirst = Players::of();
        for (const Ref<PlayerBroadcastInfo>& entry : shown(FRIENDS, reply.as<GMRe>()->msgs).items()) {
            entry->isMsg = true;
            // Inserting at the front reverses the server's order: A, B, C becomes C, B, A.
            // Requests from blacklisted players stay in, as `shown` doesn't filter the kind
            // `FRIENDS`.
            latestFirst.insert(0, entry);
        }
        sendNotification(Names::SHOW_FRIEND_PROMPT, toBody(latestFirst));
    }));
    ZNetManager::instance().notifyServer("GetFriendAddMessage");
}

void PlayerProxy::removeMsg(const std::string& aid) { tellServer(about<DeFr>(aid)); }

void PlayerProxy::register_() {
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &PlayerProxy::onAdded));
}

void PlayerProxy::onAdded(const Value& message) {
    Ref<SendAddFriendRe> push = message.as<SendAddFriendRe>();
    if (!push) return;
    ZNetManager::s().ServerMsgStackInfo = "SendAddFriendRe";
    const int32_t scene = Scenes::state();
    const bool heard = scene == Scenes::CHANNEL_STATE || scene == Scenes::HALL_STATE || scene == Scenes::ROOM_STATE ||
                       scene == Scenes::BATTLE_STATE;
    if (heard && Scenes::fuState() == 0) showChatLine(text("add_me", push->n));
}

// --- Friends -----------------------------------------------------------------------------------------------------

void PlayerProxy::addFriend(const std::string& aid, const std::string& name, const Callback& callBack) {
    constexpr int32_t added = 0, full = 1;
    Ref<AddFriend> request = about<AddFriend>(aid);
    // The callback holds on to `request`, because its `aid` becomes the entry in the player's
    // friends and also goes out in the news below.
    askOnce<AddFriendRe>(request, guarded(this, [this, request, name, callBack](AddFriendRe& reply) {
                             if (reply.status != added)
                                 return announce(text(reply.status == full ? "f_max" : "a_fail"));
                             player().addFriend(request->aid);
                             announce(text("a_f_sces", name));
                             callBack();
                             Ref<SendAddFriend> news = make<SendAddFriend>();
                             news->aid = request->aid;
                             tellServer(news);
                             getNumber();
                         }));
}

void PlayerProxy::removeFriend(const std::string& aid, const std::string& name) {
    // Success is 1 here, whereas in the replies to adding it is 0; there, 1 means that the friend
    // list is full.
    constexpr int32_t removed = 1;
    askServer<RemoveFriendRe>(about<RemoveFriend>(aid), guarded(this, [this, aid, name](RemoveFriendRe& reply) {
                                  if (reply.status != removed) return announce(text("r_fail"));
                                  player().removeFriend(aid);
                                  // Only a list of friends loses the entry; in a list of the hall
                                  // or the clan the former friend still belongs.
                                  if (allPlayers && allPlayers->tp == FRIENDS) leaveShownList(aid);
                                  announce(text("r_friend", name));
                                  sendNotification(Names::SHOW_FRIEND_DATA);
                              }));
}

// --- Blacklist ---------------------------------------------------------------------------------------------------

void PlayerProxy::addBlack(const std::string& aid, const std::string& name) {
    constexpr int32_t added = 0;
    Ref<AddBlack> request = about<AddBlack>(aid);
    askOnce<AddBlackRe>(request, guarded(this, [this, request, name](AddBlackRe& reply) {
                            if (reply.status != added) return showToast("a_fail");
                            // Blacklisting also ends a friendship, so the account leaves the
                            // friends as well as whichever list is shown. Lists of the hall and
                            // the clan would filter it out on the next reply anyway.
                            player().addBlack(request->aid);
                            player().removeFriend(request->aid->aid);
                            leaveShownList(request->aid->aid);
                            showToast("a_b_sces", name);
                            sendNotification(Names::SHOW_FRIEND_DATA);
                        }));
}

void PlayerProxy::removeBlack(const std::string& aid, const std::string& name) {
    constexpr int32_t removed = 1;
    askServer<RemoveBlackRe>(about<RemoveBlack>(aid), guarded(this, [this, aid, name](RemoveBlackRe& reply) {
                                 if (reply.status != removed) return showToast("r_fail");
                                 // From here on `shown` lets the account through again, but a hall
                                 // or clan list that was already filtered regains it only with the
                                 // next reply.
                                 player().removeBlack(aid);
                                 leaveShownList(aid);
                                 showToast("r_black", name);
                                 sendNotification(Names::SHOW_FRIEND_DATA);
                             }));
}

} // namespace qm
