/*
 * Connects the squad's room with the model. Clicks in the room arrive as events and become
 * requests through `teamProxy()`; the room and the menu change only when the reply reports
 * success. What the other members do arrives as notifications and goes straight to the room.
 * Replies and notifications can come after the room has been closed, so `_battleRoomView` is
 * checked before each use. The menu is locked while the player is ready or a match is being
 * sought.
 */
#include "mvc/ui/team/squad/TeamBattleRoomMediator.h"

#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/battle/startBattle.h"
#include "mvc/models/Notices.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/ui/menu/MorvaneMenuView.h"
#include "mvc/ui/team/squad/TeamBattleHallPanel.h"
#include "mvc/ui/team/squad/TeamBattleRoomPlayerPanel.h"
#include "mvc/ui/team/squad/TeamBattleRoomView.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

using Scenes = SceneStateConstants;

TeamBattleRoomMediator::TeamBattleRoomMediator(const Ref<TeamBattleRoomView>& room)
    : BaseMediator(NAME), _battleRoomView(room) {}
TeamBattleRoomMediator::~TeamBattleRoomMediator() = default;

// The one table of events and handlers. `onRegister` and `onRemove` both go through it, so a
// handler added here is also removed again.
template <class F>
void TeamBattleRoomMediator::eachEvent(F&& f) {
    using M = TeamBattleRoomMediator;
    // Both events lead to the same handler, because the request doesn't say which state is wanted;
    // the reply does.
    f(TeamEvents::READY_CLICK, &M::readyHandler);
    f(TeamEvents::CREADY_CLICK, &M::readyHandler);
    f(TeamEvents::START_MATCH, &M::startHandler);
    f(TeamEvents::CANCEL_MATCH, &M::cancelHandler);
    f(TeamEvents::INVITE_CLICK, &M::inviteHandler);
    f(TeamEvents::KICK_CLICK, &M::kickHandler);
}

void TeamBattleRoomMediator::onRegister() {
    if (!_battleRoomView) return;
    eachEvent(
        [this](const char* event, auto handler) { _battleRoomView->addEventListener(event, bind(this, handler)); });
    teamProxy()->addSquadBroadcast();
}
/// Doesn't unsubscribe from the squad's messages, because the model still needs them during the squad's battle.
void TeamBattleRoomMediator::onRemove() {
    // Clears the field before anything else, so that late replies find no room and a second call
    // does nothing.
    const Ref<TeamBattleRoomView> room = std::exchange(_battleRoomView, nullptr);
    if (!room) return;
    // Relies on `bind` giving a handler equal to the one that was added for the same object and
    // method.
    eachEvent([&](const char* event, auto handler) { room->removeEventListener(event, bind(this, handler)); });
}

// --- What the squad's members do ---------------------------------------------------------------------------------

std::vector<std::string> TeamBattleRoomMediator::listNotificationInterests() {
    // The last two names have no branch of their own in `handleNotification` and end in its final
    // `else`. A name added here without a branch would update the weapon too.
    return {Names::TEAM_SQUAD_MEMBER_ADD,   Names::TEAM_SQUAD_MEMBER_READY,
            Names::TEAM_SQUAD_MEMBER_LEAVE, Names::TEAM_SQUAD_START_MATCH,
            Names::TEAM_SQUAD_CANCEL_MATCH, Names::TEAM_SQUAD_MEMBER_KICK,
            Names::START_TEAM_GAME,         Names::TEAM_SQUAD_MEMBER_QUIT_BATTLE,
            Names::UPDATE_WS_GUIDE,         Names::RESET_HEAD};
}

void TeamBattleRoomMediator::handleNotification(const Notification& notification) {
    const Ref<TeamBattleRoomMediator> keep(this); // the start of a battle removes this mediator
    const std::string& name = notification.name;
    const Value& body = notification.body;
    // This and the kick are handled before the check for a room, because they must work without
    // one.
    if (name == Names::START_TEAM_GAME) return startBattle();
    if (name == Names::TEAM_SQUAD_MEMBER_KICK) return kicked(body.toText());
    const Ref<TeamBattleRoomView> room = _battleRoomView;
    if (!room) return;
    if (name == Names::TEAM_SQUAD_MEMBER_ADD) {
        room->addPlayer(body.as<SdMBcIf>());
    } else if (name == Names::TEAM_SQUAD_MEMBER_READY) {
        const auto news = body.as<SdPrpBc>();
        room->setReady(news->a->aid, news->pp);
    } else if (name == Names::TEAM_SQUAD_MEMBER_LEAVE) {
        room->removePlayer(*body.as<LvSdBc>());
    } else if (name == Names::TEAM_SQUAD_START_MATCH) {
        room->right->setMatch(true);
    } else if (name == Names::TEAM_SQUAD_CANCEL_MATCH) {
        room->right->setMatch(false);
    } else if (name == Names::TEAM_SQUAD_MEMBER_QUIT_BATTLE) {
        // A member who quits the battle counts as not ready, hence the 0.
        room->setReady(body.as<SQtBtl>()->a->aid, 0);
    } else {
        room->updateWeapon();
    }
}

/// Removes a member who was kicked out. If that is the player, he gets to the hall. A screen that covers the room stays
/// open, and its way back leads to the hall.
void TeamBattleRoomMediator::kicked(const std::string& account) {
    if (account != QMGameEngine::s().chaPlayer->account) {
        if (_battleRoomView) _battleRoomView->kickPlayer(account);
        return;
    }
    // The room goes first in both cases; only then is it decided whether the hall opens now or
    // becomes the state to return to.
    sendNotification(Names::DISPOSE_TEAM_BATTLE_ROOM_VIEW);
    const int32_t front = Scenes::fuState();
    if (front == Scenes::WAREHOUSE_STATE || front == Scenes::STORE_STATE || front == Scenes::TEAM_STATE)
        Scenes::setState(Scenes::TEAM_BATTLE_HALL_STATE);
    else sendNotification(Names::SHOW_TEAM_BATTLE_HALL);
    // The player may have been ready when he was kicked out. Without this the menu would stay
    // locked although he has left the squad.
    lockMenu(false);
    showAlert("kickTeamPlayerSuccess");
}

// --- What the player does ----------------------------------------------------------------------------------------

/// Disables the menu, or enables it again. A click on the disabled menu shows the reason.
void TeamBattleRoomMediator::lockMenu(bool on) {
    sendNotification(Names::MENU_STATUS, on);
    // Only a locked menu needs a reason, so unlocking sends none.
    if (on) sendNotification(Names::MENU_DISABLE_TIP, MorvaneMenuView::DISABLE_TIP_ROOM);
}

// Asks to change the player's readiness. The reply's `pp` is the new state: 1 locks the menu and
// shows him as ready, 0 undoes both. On an error nothing changes.
void TeamBattleRoomMediator::readyHandler(TeamEvents&) {
    // The captured `Ref` keeps the mediator alive until the reply comes, but not the room, which
    // is why the room is checked again.
    teamProxy()->squadPrepare([self = Ref(this)](const Ref<SdPrpRe>& reply) {
        if (reply->rlt != 0) return showAlert("teamError");
        self->lockMenu(reply->pp != 0);
        if (self->_battleRoomView) self->_battleRoomView->startReady(reply->pp);
    });
}

// Starts the search for a match. Only the result 0 locks the menu and switches the room; every
// other result shows its reason and leaves both as they were.
void TeamBattleRoomMediator::startHandler(TeamEvents&) {
    teamProxy()->squadBeginMatch([self = Ref(this)](const Ref<BgSdMtR>& reply) {
        constexpr int32_t begun = 0, notReady = 1, tooFew = 2, fights = 3;
        switch (reply->r) {
        case begun:
            self->lockMenu(true);
            if (self->_battleRoomView) self->_battleRoomView->right->setMatch(true);
            return;
        case notReady: return showAlert("teamPlayerNoReady");
        // The message names the number of players that the chosen size needs, for example 3 for
        // `SquadSize::THREE`.
        case tooFew: return showAlert("teamPlayerNotEnough", membersOf(TeamBattleHallPanel::s().type));
        case fights: return showAlert("teamBattleStarted");
        default: return showAlert("teamError");
        }
    });
}

// Reverses what `startHandler` did, but only once the reply confirms it. If it was too late (1),
// the menu stays locked and the room keeps showing the match.
void TeamBattleRoomMediator::cancelHandler(TeamEvents&) {
    teamProxy()->cancelTeamMatch([self = Ref(this)](const Ref<ClSdMtR>& reply) {
        constexpr int32_t stopped = 0, tooLate = 1;
        if (reply->r != stopped) return showAlert(reply->r == tooLate ? "cancelTeamMatchFail" : "teamError");
        self->lockMenu(false);
        if (self->_battleRoomView) self->_battleRoomView->right->setMatch(false);
    });
}

void TeamBattleRoomMediator::inviteHandler(TeamEvents&) { sendNotification(Names::SHOW_TEAM_INVITE_POPUP); }

void TeamBattleRoomMediator::kickHandler(TeamEvents& event) {
    // The id is copied into the callback, because the event is only a reference and may no longer
    // exist when the reply arrives.
    teamProxy()->kickPlayer(event.userId, [self = Ref(this), account = event.userId](const Ref<BTKickR>& reply) {
        constexpr int32_t wasGone = 1;
        // Both 0 and 1 go on to remove the member: with 1 he was gone already, so the room must
        // drop him as well. Values such as -1 or 2 are errors and leave him in place.
        if (reply->st < 0 || reply->st > wasGone) return showAlert("teamError");
        if (self->_battleRoomView) self->_battleRoomView->kickPlayer(account);
    });
}

} // namespace qm
