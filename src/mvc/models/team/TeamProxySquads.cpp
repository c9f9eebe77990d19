/*
 * Keeps the player's squad in step with the server, from joining it until its battle. A successful
 * join stores the list of members, the squad's id and its wins through `keep`; from then on
 * `squadBroadcast` changes that list as messages arrive, and `forgetSquad` drops it. The squad's
 * room shows the same list, so changes go into the list first and the notification follows.
 * Whether the player is in a squad is decided by finding his own account in the list. Broadcasts
 * arrive only between `addSquadBroadcast` and `removeSquadBroadcast`.
 */
#include "config/LanManager.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/battle/leaveAllElse.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/team/askClan.h"
#include "mvc/models/team/SquadSize.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Root.h"

// Squads: finding one, and what happens in it until it goes to battle.
namespace qm {

// Read anew for each request: `THREE` gives 1, `SIX` gives 2.
static int32_t chosenSize() { return onWire(ChosenSquadSize::s().type); }

// --- In and out --------------------------------------------------------------------------------------------------

void TeamProxy::enterTeamZone(const Callback<Ref<EtBgtR>>& callback) { askClan<EtBgtR>(callback); }

/// Without the busy indicator, because the hall asks again every few seconds.
void TeamProxy::listSquad(const Callback<List<Ref<SdIf>>>& callback) {
    const auto request = make<TSds>();
    request->tp = chosenSize();
    askServlet<TSdsR>(servletOf<TSdsR>(), request, [callback](TSdsR& reply) { callback(reply.sds); });
}

void TeamProxy::keep(const JsdR& squad) {
    // Takes over the reply's own list, so the room that is opened with this reply sees later
    // changes too.
    _squadPlayers = squad.ms;
    lc = squad.lc;
    _sid = squad.sid;
}
// Stops both listeners before dropping the data. With `waitBattleInfo` still registered, a late
// `JnBTBI` would take the player into the battle of a squad he has left.
void TeamProxy::forgetSquad() {
    removeSquadBroadcast();
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &TeamProxy::waitBattleInfo));
    // Puts another list in place instead of emptying the shared one, so a room that is still open
    // keeps its entries.
    _squadPlayers = {};
    _sid = 0;
}
// Goes by the list, not by `_sid`: once a broadcast has removed the player's own entry, this is
// false although `_sid` is still set.
bool TeamProxy::isInSquad() const { return bool(member(QMGameEngine::s().chaPlayer->account)); }

/// Joins a squad, and keeps it here unless the server refuses.
void TeamProxy::join(const std::string& servlet, const Value& request, const Callback<Ref<JsdR>>& callback,
                     bool isInvited) {
    askClan<JsdR>(servlet, request, guarded(this, [this, callback, isInvited](const Ref<JsdR>& squad) {
                      // An empty list instead of null: the squad's room and this model must share one list, and
                      // null would let each begin its own.
                      if (squad->ms.none()) squad->ms = List<Ref<SdMBcIf>>::of();
                      // 0 means accepted. After a refusal, the squad kept so far stays as it was.
                      if (squad->st == 0) {
                          // Runs before `keep`, so the new squad isn't held here yet while
                          // everything else is being left.
                          if (isInvited) leaveAllElse(Accepted::SQUAD);
                          keep(*squad);
                      }
                      // Refusals get here too. After a success the model is already filled, so the
                      // callback can open the room at once.
                      callback(squad);
                  }));
}
void TeamProxy::quickJoinSquad(const Callback<Ref<JsdR>>& callback) {
    const auto request = make<QJSd>();
    request->tp = chosenSize();
    // The three ways in share the reply `JsdR` but not the servlet: this one is named by the
    // reply, the other two by their requests.
    join(servletOf<JsdR>(), request, callback);
}
void TeamProxy::joinSquad(int32_t sid, const Callback<Ref<JsdR>>& callback) {
    const auto request = make<JSd>();
    request->sid = sid;
    join(servletOf<JSd>(), request, callback);
}
void TeamProxy::applyTeamInvite(int32_t sid, const Callback<Ref<JsdR>>& callback) {
    const auto request = make<AplBInvt>();
    request->sid = sid;
    const auto answered = [callback](const Ref<JsdR>& squad) {
        // An invitation may come from a squad of the other size, so the choice follows the squad:
        // `tp` 2 gives `SIX`. This happens before the caller's callback, which can rely on the new
        // size.
        if (squad->st == 0) ChosenSquadSize::s().type = squadSizeOf(squad->tp);
        callback(squad);
    };
    // The join is sent from the continuation, not alongside this call, so it goes out only when
    // `endOwnSearch` runs it.
    ladderProxy()->endOwnSearch(
        guarded(this, [this, request, answered] { join(servletOf<AplBInvt>(), request, answered, true); }));
}
void TeamProxy::leaveSquad(const Callback<Ref<LvSdR>>& callback) {
    askClan<LvSdR>(guarded(this, [this, callback](const Ref<LvSdR>& reply) {
        // A refusal keeps the squad and its listeners. After a success the squad is gone before
        // the callback runs, so `returnSquad` called from there opens the hall.
        if (reply->st == 0) forgetSquad();
        callback(reply);
    }));
}
void TeamProxy::abandonSquad(bool tellsServer) {
    if (!isInSquad()) return;
    // Uses the servlet of `leaveSquad`, but the squad is forgotten whatever the server makes of
    // it.
    if (tellsServer) ZNetManager::instance().notifyServer(servletOf<LvSdR>());
    forgetSquad();
}

void TeamProxy::kickPlayer(const std::string& account, const Callback<Ref<BTKickR>>& callback) {
    const auto request = make<BTKick>();
    request->ac = make<UserID>();
    request->ac->aid = account;
    // Only the account is passed in, so the platform is taken from the player himself. The list
    // stays unchanged here; the broadcast `BTKickB` removes the member.
    request->ac->pf = QMGameEngine::s().chaPlayer->platform;
    askClan<BTKickR>(request, callback);
}
void TeamProxy::squadPrepare(const Callback<Ref<SdPrpRe>>& callback) { askClan<SdPrpRe>(callback); }

/// Reopens the squad's room, or the hall if the player is in no squad. Also called after a battle that ended while
/// loading. The hall itself refuses players without a clan.
void TeamProxy::returnSquad() {
    removeServerHandler();
    if (!isInSquad()) {
        SceneStateConstants::setState(SceneStateConstants::TEAM_BATTLE_HALL_STATE);
        return sendNotification(Names::SHOW_TEAM_BATTLE_HALL);
    }
    // Rebuilds the reply to a join from the kept data, because the room opens from a `JsdR`. It
    // carries the shared list itself, so later broadcasts still show in the room.
    const auto squad = make<JsdR>();
    squad->sid = _sid;
    squad->ms = _squadPlayers;
    squad->lc = lc;
    sendNotification(Names::SHOW_TEAM_BATTLE_ROOM_VIEW, squad);
}

// --- What its members do -----------------------------------------------------------------------------------------

Ref<SdMBcIf> TeamProxy::member(const std::string& account) const {
    // Entries without an id are skipped, not dereferenced.
    for (const Ref<SdMBcIf>& one : _squadPlayers.items())
        if (one->aid && one->aid->aid == account) return one;
    return {};
}
static std::string accountOf(const Ref<UserID>& id) { return id ? id->aid : ""; }

void TeamProxy::removeMember(const LvSdBc& left) {
    // `ca` names the member who becomes captain. If he isn't in the list, no flag changes. The
    // battle's handler calls this too, so the list stays right while the squad plays.
    if (const auto captain = member(accountOf(left.ca))) captain->iC = true;
    if (const auto gone = member(accountOf(left.a))) _squadPlayers.remove(gone);
}
void TeamProxy::notReady(const std::string& account) {
    if (const auto one = member(account)) one->st = 0;
}

void TeamProxy::addSquadBroadcast() {
    // The flag lets screens call this repeatedly: two calls register one handler, and a single
    // `removeSquadBroadcast` ends it.
    if (std::exchange(_broadcastOpened, true)) return;
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &TeamProxy::squadBroadcast));
}
void TeamProxy::removeSquadBroadcast() {
    if (!std::exchange(_broadcastOpened, false)) return;
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &TeamProxy::squadBroadcast));
}

/// Updates the list of members before notifying the squad's room, which shows that list.
void TeamProxy::squadBroadcast(const Value& message) {
    if (const auto come = message.as<SdMBcIf>()) {
        _squadPlayers.push(come);
        sendNotification(Names::TEAM_SQUAD_MEMBER_ADD, come);
    } else if (const auto ready = message.as<SdPrpBc>()) {
        // An unknown member changes nothing in the list, but the room is notified all the same.
        if (const auto one = member(accountOf(ready->a))) one->st = ready->pp;
        sendNotification(Names::TEAM_SQUAD_MEMBER_READY, ready);
    } else if (const auto left = message.as<LvSdBc>()) {
        removeMember(*left);
        sendNotification(Names::TEAM_SQUAD_MEMBER_LEAVE, left);
    } else if (const auto back = message.as<SQtBtl>()) {
        notReady(accountOf(back->a));
        sendNotification(Names::TEAM_SQUAD_MEMBER_QUIT_BATTLE, back);
    } else if (const auto started = message.as<BgSdMtB>()) {
        // Whoever starts the search registers this handler in `squadBeginMatch`. The other members
        // learn of the search from this message, and without the handler they would miss the
        // `JnBTBI` that leads into the battle.
        ZNetManager::instance().registerServerNotifyHandler(bind(this, &TeamProxy::waitBattleInfo));
        sendNotification(Names::TEAM_SQUAD_START_MATCH, started);
    } else if (const auto stopped = message.as<ClSdMtBc>()) {
        if (stopped->a) showToast("noTeamFightTip");
        sendNotification(Names::TEAM_SQUAD_CANCEL_MATCH, stopped);
    } else if (const auto kicked = message.as<BTKickB>()) {
        // If the account is the player's own, `isInSquad` is false from here on.
        if (const auto gone = member(accountOf(kicked->a))) _squadPlayers.remove(gone);
        // Sends the bare account, unlike the other branches, which pass the whole message.
        sendNotification(Names::TEAM_SQUAD_MEMBER_KICK, accountOf(kicked->a));
    }
}

// --- Invitations -------------------------------------------------------------------------------------------------

void TeamProxy::getTeamMembersOnline(const Callback<List<Ref<BTmt>>>& callback) { askClan(&InvBTmtRe::ms, callback); }

void TeamProxy::inviteTeamMember(const List<Ref<UserID>>& players) {
    const auto request = make<InvBTmtI>();
    request->mids = players;
    // No reply is awaited; a member who accepts shows up later as an `SdMBcIf` in
    // `squadBroadcast`.
    tellServer(request);
}

void TeamProxy::addInviteBroadcast() {
    // Registered apart from `squadBroadcast`, so invitations can arrive without a squad.
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &TeamProxy::inviteBroadcast));
}
void TeamProxy::removeInviteBroadcast() {
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &TeamProxy::inviteBroadcast));
}
// An invitation that comes during a race is dropped, not put off, and the server gets no answer to
// it from here.
void TeamProxy::inviteBroadcast(const Value& message) {
    if (message.is<InvBTmtBc>() && !raceProxy()->isInRace())
        sendNotification(Names::SHOW_RECEIVE_TEAM_INVITE_POPUP, message);
}

} // namespace qm
