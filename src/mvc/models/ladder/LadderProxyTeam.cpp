/*
 * Keeps the list of a ladder team in step with the server. A player's own requests change the
 * state when the reply arrives, while the `receive` and `re` handlers apply what others did and
 * then notify the screens. `enterTeam`, `regDispatch` and `listenToTeam` set a team up, and
 * `resetTeamGameInfo` takes it down again. `teamPlayers` is keyed by battle id, `tid` carries an
 * invitation from `reInvite` to `joinTeam`, and `teamChoice` holds the mode and map last
 * announced. Whether `teamPlayers` is empty also tells the battle code if the player is alone.
 */
#include "config/ToolConfig.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/battle/leaveAllElse.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/ScreenSide.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/AmberCrestVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Root.h"

// Ladder teams, whose members search for a match together. The server reports to every member what happens in the team.
namespace qm {

// The value of `st` or `rlt` with which a reply reports that the request was carried out.
static constexpr int32_t SUCCESS = 0;

// Takes the platform from the player himself, so it can only name accounts on his own platform.
static Ref<UserID> userOf(const std::string& account) {
    const auto id = make<UserID>();
    id->aid = account;
    id->pf = QMGameEngine::s().chaPlayer->platform;
    return id;
}

// --- Who is in it ------------------------------------------------------------------------------------------------

static Ref<PlayerBattleVO> ownEntry() {
    // Copies the values into a new object, so later changes to `chaPlayer` do not show in the team
    // list. Status and leadership are left for the caller to set, and so is `wid`, which
    // `joinTeam` fills in.
    const PlayerVO& own = *QMGameEngine::s().chaPlayer;
    const auto entry = make<PlayerBattleVO>();
    const auto player = entry->player = make<PlayerVO>();
    player->account = own.account;
    player->platform = own.platform;
    player->name = own.name;
    player->ladderPoint = own.ladderPoint;
    player->ladderTop = own.ladderTop;
    player->address = own.address;
    player->bID = own.bID;
    player->rid = own.rid;
    return entry;
}

static Ref<PlayerBattleVO> memberOf(const LdBcIf& record) {
    const auto entry = make<PlayerBattleVO>();
    entry->status = record.st;
    entry->isHost = record.ih == 1;
    const auto player = entry->player = make<PlayerVO>();
    player->account = record.aid->aid;
    player->platform = record.aid->pf;
    player->name = record.n;
    player->ladderPoint = record.lp;
    player->ladderTop = record.lt;
    player->address = record.p2pId;
    player->bID = record.bID;
    player->rid = record.rid;
    player->wid = toText(record.wid);
    player->amberCrest = make<AmberCrestVO>(record.isvip, record.viplevel, record.isyearvip, record.ishighvip);
    return entry;
}

// The battle id must be set before this call, since it becomes the key. `removeMember` builds the
// same key again, so the id must not change while the member is in the list.
void LadderProxy::addMember(const Ref<PlayerBattleVO>& member) {
    teamPlayers.push(toText(member->player->bID), member);
}
// Searches the whole list, because requests and server messages name a member by account while the
// key is the battle id. Returns null if nobody has that account.
Ref<PlayerBattleVO> LadderProxy::memberBy(const std::string& account) const {
    for (const Ref<PlayerBattleVO>& member : teamPlayers.getArray())
        if (member->player->account == account) return member;
    return {};
}
void LadderProxy::removeMember(const Ref<PlayerBattleVO>& member) { teamPlayers.remove(toText(member->player->bID)); }

// Starts with an empty list and a new room, so it must run before the first `addMember`. It also
// stops listening for invitations, and `registerReInvite` is what starts that again.
void LadderProxy::enterTeam(bool leads) {
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &LadderProxy::reInvite));
    teamPlayers = {};
    const auto room = roomProxy()->room = make<RoomVO>();
    room->mode = make<RoomSetVO>();
    room->isHost = leads;
}

// One list serves both directions, so whatever is registered is also removed; a new team handler
// belongs here. These handlers are registered with `ZNetManager` directly, so clearing
// `_serverNofityHandlers` does not affect them.
void LadderProxy::listenToTeam(bool on) {
    ZNetManager& net = ZNetManager::instance();
    for (auto handler :
         {&LadderProxy::receiveBroadCastInfo, &LadderProxy::receiveKickOutPlayer, &LadderProxy::receiveLeaveTeam,
          &LadderProxy::receiveReadyBroadCast, &LadderProxy::reSetModeMap, &LadderProxy::reStartMatchBarodCast,
          &LadderProxy::reCancelBarodCast}) {
        if (on) net.registerServerNotifyHandler(bind(this, handler));
        else net.removeServerNotifyHandler(bind(this, handler));
    }
}

// --- In and out --------------------------------------------------------------------------------------------------

void LadderProxy::createTeam(const Function<void()>& callback) {
    askServer<CreTmRe>("CreateTeam", {}, guarded(this, [this, callback](CreTmRe& reply) {
                           constexpr int32_t failed = 1, penalty = 2;
                           // Code 1 gets a toast and code 2 shows the remaining penalty. The
                           // callback runs on success only.
                           if (reply.st == failed) {
                               showToast("ladder_createteam_fail");
                               closeBusy();
                           } else if (reply.st == penalty) {
                               showPenalty(reply.rT);
                               closeBusy();
                           }
                           if (reply.st != SUCCESS) return;
                           enterTeam(true);
                           regDispatch();
                           const Ref<PlayerBattleVO> own = ownEntry();
                           own->packages = warehouseProxy()->packages;
                           // The leader counts as prepared from the start, and `battleOver` gives
                           // him the same status again after each battle.
                           own->status = PlayerBattleVO::PREPARED;
                           own->index = 1;
                           own->isHost = true;
                           addMember(own);
                           listenToTeam(true);
                           callback();
                       }));
}

void LadderProxy::joinTeam(const Callback<ETmBRe>& callback) {
    const auto request = make<AplInvt>();
    // Uses the invitation up: a second call would send 0. It is read now and not when the request
    // goes out, so an invitation that arrives while the old search is being cancelled cannot
    // change which team is joined.
    request->tid = std::exchange(tid, 0);
    const auto answered = guarded(this, [this, callback](ETmBRe& reply) {
        if (reply.st != SUCCESS) {
            toastCode(reply.st, {"ladder_team_full", "ladder_joinfail_btlstt", "ladder_team_dismissed"});
            return closeBusy();
        }
        // Comes before the set-up below, so that leaving other activities cannot undo it.
        leaveAllElse(Accepted::LADDER_TEAM);
        regDispatch();
        listenToTeam(true);
        // Has to come before the loop, because it empties the list that the loop fills.
        enterTeam(false);
        const Ref<PlayerBattleVO> own = ownEntry();
        own->player->wid = QMGameEngine::s().chaPlayer->wid;
        // Members already in the team take the same path as those who join later, so the screens
        // get an `ADD_TEAM_MEMBER` for each. The player himself is added after them without one,
        // which puts him last.
        for (const Ref<LdBcIf>& member : reply.brs.items()) receiveBroadCastInfo(member);
        addMember(own);
        // Stored before the callback runs, so that whatever the callback opens can already read
        // the choice.
        keepChoice(reply.mode, reply.map);
        callback(Ref<ETmBRe>(&reply));
        sendNotification(Names::SET_MODE_MAP, Ref<ETmBRe>(&reply));
    });
    // The request waits until the player's own search has ended. If that search can't be
    // cancelled, it is never sent and the player stays where he was.
    endOwnSearch([request, answered] { askServer<ETmBRe>("ApplyTeamInvite", request, answered); });
}

void LadderProxy::leaveTeam(const Function<void()>& callback) {
    askServer<LvTmRe>("LeaveTeam", {}, guarded(this, [this, callback](LvTmRe& reply) {
                          // If the server refuses, the team stays as it is. Unlike
                          // `abandonLadder`, this resets nothing before the answer has come.
                          if (reply.st != SUCCESS) {
                              showToast("ladder_team_leavefail");
                              return closeBusy();
                          }
                          resetTeamGameInfo();
                          callback();
                      }));
}

// Leaves a search, a team or both without waiting for any answer. With `tellsServer` false no
// message is sent, but the local state is reset all the same. Does nothing if there is neither a
// team nor a search.
void LadderProxy::abandonLadder(bool tellsServer) {
    const bool inTeam = teamPlayers.size() > 0;
    if (!inTeam && !isMatching) return;
    // The search is cancelled before the team is left, while the player still belongs to the team
    // that is searching.
    if (tellsServer && isMatching) ZNetManager::instance().notifyServer(servletOf<ClMt>());
    if (tellsServer && inTeam) ZNetManager::instance().notifyServer("LeaveTeam");
    // `resetTeamGameInfo` does not remove this listener, so a battle found late could otherwise
    // still be joined.
    stopWaiting();
    resetTeamGameInfo();
}

// Also serves a lone player's search, for whom the team steps find nothing to drop. It does not
// register `reInvite` again, so invitations are heard only after another `registerReInvite`.
void LadderProxy::resetTeamGameInfo() {
    stopBattle();
    listenToTeam(false);
    teamPlayers = {};
    teamChoice = nullptr;
    roomProxy()->room = nullptr;
}

/// Forgets the battle and its players, but not the team: `dispatchController`, which relays the server's messages,
/// stays registered for the team's next battle.
void LadderProxy::removeOtherTeamPlayers() {
    // This drops `beginGame` too. `ready` and `reStartMatchBarodCast` add it again for the next
    // search.
    _serverNofityHandlers.clear();
    isMatching = false;
    roomProxy()->players = {};
}

// --- Invitations -------------------------------------------------------------------------------------------------

void LadderProxy::getInviteFriends(const Callback<InvTmtRe>& callback) {
    // The lambda holds only the callback and nothing of this proxy, so it goes without the
    // `guarded` that the other replies use.
    askServer<InvTmtRe>("GetFriendsInfo", {}, [callback](InvTmtRe& reply) { callback(Ref<InvTmtRe>(&reply)); });
}

void LadderProxy::invitePlayer(const List<std::string>& ids) {
    const auto request = make<InvTmtI>();
    // Starts as an empty list, so with no ids the request is still sent, with nobody in it.
    request->fids = List<Ref<UserID>>::of();
    for (const std::string& id : ids.items()) request->fids.push(userOf(id));
    ZNetManager::instance().notifyServer("InviteTeammate", request);
}

void LadderProxy::registerReInvite() {
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &LadderProxy::reInvite));
}

void LadderProxy::reInvite(const Value& message) {
    constexpr int32_t refuses = 0;
    const auto invitation = message.as<InvTmtBc>();
    if (!invitation || SceneStateConstants::state() == SceneStateConstants::BATTLE_STATE || raceProxy()->isInRace())
        return;
    const Ref<ToolConfig>& settings = toolProxy()->userToolData;
    // The value 0 turns invitations away. Any other value lets them through, and so do settings
    // that are not loaded.
    if (settings && settings->rejectInvitation == refuses) return;
    // While one invitation is on the screen, others are dropped. Otherwise `tid` would change
    // under it, and accepting would lead to a different team from the one shown.
    if (ApplicationFacade::getInstance().hasMediator("UILadderReInviteMediator")) return;
    tid = invitation->tid;
    // Created before the notification is sent, so that there is something to receive it.
    makeReInviteMediator();
    sendNotification(Names::SHOW_LADDER_REINVITE_VIEW, invitation->nk);
}

// --- What members do ---------------------------------------------------------------------------------------------

void LadderProxy::kickOutPlayer(const std::string& a, const Function<void()>& callback) {
    // On success, entries are removed until none has this account, since the list is keyed by
    // battle id and could hold one account under both "3" and "7". No `REMOVE_TEAM_MEMBER` is
    // sent, so updating the screen is up to the callback.
    const auto request = make<LdKick>();
    request->a = userOf(a);
    askServer<LdKickRe>("KickLadderPlayer", request, guarded(this, [this, a, callback](LdKickRe& reply) {
                            if (reply.st != SUCCESS) {
                                toastCode(reply.st, {"ladder_team_ardleave", "ladder_team_noauthtokick"});
                                return closeBusy();
                            }
                            while (const Ref<PlayerBattleVO> member = memberBy(a)) removeMember(member);
                            callback();
                        }));
}

void LadderProxy::ready(const Function<void(int32_t)>& callback) {
    // Registered before the request, so that a battle that begins before the reply is handled does
    // not go unheard.
    register_(bind(this, &LadderProxy::beginGame));
    askServer<LPrpRe>("PlayerTeamPrepare", {}, guarded(this, [this, callback](LPrpRe& reply) {
                          // The handler stays only if the request succeeded with a `pp` other than
                          // 0. With `rlt` 0 and `pp` 1 it stays and the own status becomes 1; with
                          // `rlt` 0 and `pp` 0 it goes and the status becomes 0.
                          if (reply.rlt != SUCCESS || reply.pp == 0) remove(bind(this, &LadderProxy::beginGame));
                          if (reply.rlt != SUCCESS) return refuse("ladder_team_readyfail");
                          if (const auto own = memberBy(QMGameEngine::s().chaPlayer->account)) own->status = reply.pp;
                          callback(reply.pp);
                      }));
}

void LadderProxy::setModeMap(int32_t modeId, int32_t mapId, const Callback<LCgTmRe>& callback) {
    const auto request = make<LCgTm>();
    request->mode = modeId;
    request->map = mapId;
    askServer<LCgTmRe>("ConfigTeam", request, guarded(this, [this, callback](LCgTmRe& reply) {
                           // The player leads the team: his match screen restores mode and map without `teamChoice`.
                           if (reply.st == SUCCESS) teamChoice = nullptr;
                           // Runs after a refusal as well, so the caller has to look at `st`
                           // itself.
                           callback(Ref<LCgTmRe>(&reply));
                       }));
}

// --- What the server tells all members ---------------------------------------------------------------------------

void LadderProxy::receiveBroadCastInfo(const Value& message) {
    const auto record = message.as<LdBcIf>();
    if (!record) return;
    const Ref<PlayerBattleVO> member = memberOf(*record);
    addMember(member);
    sendNotification(Names::ADD_TEAM_MEMBER, member);
}

void LadderProxy::receiveKickOutPlayer(const Value& message) {
    const auto kicked = message.as<LdKickBc>();
    // An empty list means that the player has already left, so a late message must not reset
    // anything or close his screens.
    if (!kicked || teamPlayers.size() == 0) return;
    if (kicked->a->aid != QMGameEngine::s().chaPlayer->account) {
        const Ref<PlayerBattleVO> member = memberBy(kicked->a->aid);
        // The one who kicked has already removed the member in `kickOutPlayer`, so for him this
        // usually ends here.
        if (!member) return;
        removeMember(member);
        return sendNotification(Names::REMOVE_TEAM_MEMBER, member);
    }
    // The player himself was kicked. The state is reset first, so that the screens that close or
    // open next no longer find a team.
    resetTeamGameInfo();
    sendNotification(Names::MENU_STATUS, false);
    showToast("ladder_team_bekicked");
    sendNotifications({Names::DISPOSE_LADDER_INVITE_VIEW, Names::DISPOSE_WAREHOUSE_VIEW, Names::DISPOSE_STORE_VIEW,
                       Names::DISPOSE_TEAM_VIEW, Names::SHOW_CHANNEL_ALL});
}

void LadderProxy::receiveLeaveTeam(const Value& message) {
    const auto news = message.as<LdLmBc>();
    if (!news) return;
    // Tells only about the latest departure, so it is cleared each time. It has its final value
    // before `REMOVE_TEAM_MEMBER` goes out.
    changeHost = false;
    const Ref<PlayerBattleVO> leaver = memberBy(news->a->aid);
    if (!leaver) return;
    removeMember(leaver);
    // Leadership passes on only if the one who left was the leader and the successor is in the
    // list. When an ordinary member leaves, the order and the choice of mode and map stay.
    if (const Ref<PlayerBattleVO> next = memberBy(news->ha->aid); leaver->isHost && next) {
        next->isHost = changeHost = true;
        keepChoice(-1, -1); // the former leader's mode and map no longer count
        if (next->player->account == QMGameEngine::s().chaPlayer->account) roomProxy()->room->isHost = true;
        // Moves the new leader to the front. If A leads B and C and hands over to C, the list goes
        // from B, C to C, B.
        removeMember(next);
        teamPlayers.insert(0, toText(next->player->bID), next);
    }
    // The list is up to date in any case; only the team match screen needs to hear about it.
    if (SceneStateConstants::state() == SceneStateConstants::LADDER_TEAM_MATCH_STATE)
        sendNotification(Names::REMOVE_TEAM_MEMBER, leaver);
}

void LadderProxy::receiveReadyBroadCast(const Value& message) {
    const auto news = message.as<LPrpBc>();
    // Becomes null both for a message of another class and for an account that is not in the team,
    // so one test covers both.
    const Ref<PlayerBattleVO> member = news ? memberBy(news->a->aid) : Ref<PlayerBattleVO>();
    if (!member) return;
    member->status = news->pp;
    sendNotification(Names::SET_LADDER_READY_STATUS, news);
}

void LadderProxy::keepChoice(int32_t mode, int32_t map) {
    // Makes a new object instead of changing the old one, which may be the very message that
    // `reSetModeMap` sent out in a notification. Its receivers would see the change.
    teamChoice = make<LCgTmBc>();
    teamChoice->mode = mode;
    teamChoice->map = map;
}
void LadderProxy::reSetModeMap(const Value& message) {
    const auto news = message.as<LCgTmBc>();
    if (!news) return;
    // Kept as well as announced, so that a screen opened after the notification can still find the
    // choice.
    teamChoice = news;
    sendNotification(Names::SET_MODE_MAP, news);
}

void LadderProxy::reStartMatchBarodCast(const Value& message) {
    const auto begun = message.as<BgMtBc>();
    if (!begun) return;
    // Prepares a member for a search that he did not ask for himself, as `matchGame` and
    // `searchAnswered` do for the one who did. Here `beginGame` is registered right away and not
    // only when the battle is joined.
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &LadderProxy::waitLadderBattleInfo));
    isMatching = true;
    listenAgain();
    register_(bind(this, &LadderProxy::beginGame));
    sendNotification(Names::START_TEAM_MATCH, begun->pT);
}

void LadderProxy::reCancelBarodCast(const Value& message) {
    if (!message.is<ClMtBc>()) return;
    // Unlike `cancelGame`, this leaves `dispatchController` registered, because the team goes on
    // and needs it for its next search.
    isMatching = false;
    sendNotification(Names::CANCEL_TEAM_MATCH);
    stopWaiting();
}

} // namespace qm
