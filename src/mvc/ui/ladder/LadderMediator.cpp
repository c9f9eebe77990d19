/*
 * Connects the open ladder match screen, single or team, with the ladder requests and with
 * notifications from the rest of the client. A click arrives as an event, shows the busy state and
 * sends a request through the ladder proxy; the reply then updates the screen, the menu lock and
 * the packages. News about the team comes in the other way, through handleNotification and
 * handleTeam. A reply can arrive after the screen was closed, so reply handlers that touch the
 * screen look it up again and test it first. The screen must be in the UI manager before
 * onRegister runs, because its listeners are attached there.
 */
#include "mvc/ui/ladder/LadderMediator.h"

#include "battle/render/entry/RobotBattle.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/BuffEvent.h"
#include "mvc/events/FriendEvent.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/battle/startBattle.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/ScreenSide.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/info/askRemoveBuff.h"
#include "mvc/ui/ladder/ILadderSingleMatchView.h"
#include "mvc/ui/ladder/ILadderTeamMatchView.h"
#include "mvc/ui/ladder/UILadderInviteMediator.h"
#include "mvc/ui/menu/MorvaneMenuView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/ladder/LadderBattleVO.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/loop/EventDispatcher.h"
#include "uikit/data/FunctionObject.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

/// Buttons on the match screens that only open a popup.
static constexpr struct {
    const char *event, *notification;
} openings[] = {
    {LadderEvent::DETAIL_CLICK, Names::SHOW_LD_DETAIL_VIEW},
    {LadderEvent::RULE_CLICK, Names::SHOW_LD_RULE_VIEW},
    {LadderEvent::LD_WPUP_CLICK, Names::SHOW_LD_WP_UP_VIEW},
    {LadderEvent::KING_CLICK, Names::SHOW_KING_BUY_VIEW},
};

// --- The screens -------------------------------------------------------------------------------------------------

void LadderMediator::onRegister() {
    const UIManager& ui = uiManager();
    // The single screen takes precedence: if both were set, only its events would be heard.
    if (ui.singleMatchView) listenToSingle(ui.singleMatchView.as<EventDispatcher>());
    else if (ui.teamMatchView) listenToTeam(ui.teamMatchView.as<EventDispatcher>());
}

void LadderMediator::listenToSingle(const Ref<EventDispatcher>& screen) {
    listenToBoth(screen);
    screen->addEventListener(LadderEvent::MATCH_SINGLE_GAME, bind(this, &LadderMediator::onMatchSingle));
    screen->addEventListener(LadderEvent::CANCEL_SINGLE_GAME, bind(this, &LadderMediator::onCancelSingle));
}

void LadderMediator::listenToTeam(const Ref<EventDispatcher>& screen) {
    listenToBoth(screen);
    screen->addEventListener(LadderEvent::MATCH_TEAM_GAME, bind(this, &LadderMediator::onMatchTeam));
    screen->addEventListener(LadderEvent::CANCEL_TEAM_GAME, bind(this, &LadderMediator::onCancelTeam));
    screen->addEventListener(LadderEvent::INVITE_CLICK, bind(this, &LadderMediator::onInvite));
    screen->addEventListener(LadderEvent::KICK_CLICK, bind(this, &LadderMediator::onKick));
    screen->addEventListener(LadderEvent::LEAVE_CLICK, bind(this, &LadderMediator::onLeave));
    screen->addEventListener(LadderEvent::READY_CLICK, bind(this, &LadderMediator::onReady));
    screen->addEventListener(LadderEvent::CREADY_CLICK, bind(this, &LadderMediator::onNotReady));
    screen->addEventListener(LadderEvent::SET_MM_CLICK, bind(this, &LadderMediator::onModeMap));
    screen->addEventListener(FriendEvent::CHECK, bind(this, &LadderMediator::checkInfo));
}

void LadderMediator::listenToBoth(const Ref<EventDispatcher>& screen) {
    // Each handler keeps a reference to its table entry instead of a copy. This is valid after the
    // loop because the table is static.
    for (const auto& opening : openings)
        screen->addEventListener(opening.event, guarded(this, [&opening] { sendNotification(opening.notification); }));
    screen->addEventListener(BuffEvent::REMOVE, bind(this, &LadderMediator::onRemoveBuff));
    // The handler serves both screens, so it sends the dispose notification of each without asking
    // which one is open. The warehouse is shown last, after both.
    screen->addEventListener(LadderEvent::GO_WS, guarded(this, [] {
                                 sendNotification(Names::RESET_CHATVIEW_VIESIBLE, false);
                                 sendNotifications({Names::DISPOSE_LADDER_SM_VIEW, Names::DISPOSE_LADDER_TM_VIEW,
                                                    Names::SHOW_WAREHOUSE_VIEW});
                             }));
}

// The question is a member, so that onRemove can close it together with the mediator.
void LadderMediator::onRemoveBuff(BuffEvent& event) { askRemoveBuff(_tip, event.index); }

/// Locks the menu. `tip` chooses the message that says why when the player clicks it.
void LadderMediator::lockMenu(int32_t tip) {
    // True means locked and false means free. The tip is sent with each lock because the reason
    // differs: a running search or a player who is ready.
    sendNotification(Names::MENU_STATUS, true);
    sendNotification(Names::MENU_DISABLE_TIP, tip);
}
void LadderMediator::unlockMenu() { sendNotification(Names::MENU_STATUS, false); }

// --- Notifications -----------------------------------------------------------------------------------------------

std::vector<std::string> LadderMediator::listNotificationInterests() {
    // A name needs an entry here and a branch in handleNotification or handleTeam; with only one
    // of the two, the notification has no effect.
    return {Names::START_LADDER_GAME,    Names::LADDER_TM_GO_CHANNEL,    Names::ADD_TEAM_MEMBER,
            Names::REMOVE_TEAM_MEMBER,   Names::SET_LADDER_READY_STATUS, Names::SET_MODE_MAP,
            Names::START_TEAM_MATCH,     Names::CANCEL_TEAM_MATCH,       Names::REFRESH_BUFF,
            Names::TUTORIAL_BATTLE_START};
}

void LadderMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    const UIManager& ui = uiManager();
    if (name == Names::START_LADDER_GAME) return startGame();
    if (name == Names::TUTORIAL_BATTLE_START) return startGuided();
    // Going back to the channel also means leaving the team, so it takes the same path as the
    // leave button: the channel is shown once the proxy reports that the team was left.
    if (name == Names::LADDER_TM_GO_CHANNEL) return onLeave();
    if (name == Names::REFRESH_BUFF) {
        if (ui.singleMatchView) ui.singleMatchView->refreshBuff();
        if (ui.teamMatchView) ui.teamMatchView->refreshBuff();
    } else if (ui.teamMatchView) {
        // What remains concerns the team and is dropped while no team screen is open. handleTeam
        // and memberLeft dereference the screen without a test and rely on this condition.
        handleTeam(notification);
    }
}

void LadderMediator::handleTeam(const Notification& notification) {
    const std::string& name = notification.name;
    const Value& body = notification.body;
    ILadderTeamMatchView& screen = *uiManager().teamMatchView;
    if (name == Names::ADD_TEAM_MEMBER) {
        screen.addPlayer(body.as<PlayerBattleVO>(), roomProxy()->room);
    } else if (name == Names::REMOVE_TEAM_MEMBER) {
        memberLeft(body);
    } else if (name == Names::SET_LADDER_READY_STATUS) {
        const auto news = body.as<LPrpBc>();
        screen.setReady(news->a->aid, news->pp);
    } else if (name == Names::SET_MODE_MAP) {
        // Two kinds of message arrive under this name, and the cast that succeeds tells which one
        // it is. A body of neither type changes nothing.
        if (const auto joined = body.as<ETmBRe>()) screen.setModeMap(joined->map, joined->mode);
        else if (const auto changed = body.as<LCgTmBc>()) screen.setModeMap(changed->map, changed->mode);
    } else if (name == Names::START_TEAM_MATCH) {
        screen.startMatch(body.toInt32());
        // Only the reason is replaced here. The lock itself was set earlier, by onReady for a
        // member or by onMatchTeam for the player who started the search.
        sendNotification(Names::MENU_DISABLE_TIP, MorvaneMenuView::DISABLE_TIP_LADDER);
    } else if (name == Names::CANCEL_TEAM_MATCH) {
        screen.cancelMatch();
        // Members are still ready, so their menu stays locked. A click on the menu now tells them to cancel their
        // readiness first.
        sendNotification(Names::MENU_DISABLE_TIP, MorvaneMenuView::DISABLE_TIP_ROOM);
    }
}

// Takes a member off the screen, then adapts the buttons, since the departure may have made this
// player the leader. The menu and the packages are freed only for a leader without a running
// search; a leader who is searching keeps both locked until the search ends.
void LadderMediator::memberLeft(const Value& member) {
    ILadderTeamMatchView& screen = *uiManager().teamMatchView;
    const bool leads = roomProxy()->room->isHost, searching = ladderProxy()->isMatching;
    screen.removePlayer(member.as<PlayerBattleVO>());
    screen.resetMatchButton(searching);
    screen.resetModeMap(leads, ladderProxy()->changeHost);
    if (!leads || searching) return;
    unlockMenu();
    screen.packageResetEnable(true); // the packages were locked if the player was ready before he became the leader
}

// --- The search --------------------------------------------------------------------------------------------------

enum Answer { BEGUN, FAILED };
// Any other result of a cancellation only ends the busy state.
enum Cancelled { DONE, TOO_LATE };

// Checks the opening time first, then the warehouse lock, and only then searches. A player at
// level 5 searches at once; at level 6 the search is handed to checkWarehouseLock as a callback.
void LadderMediator::onMatchSingle(LadderEvent& event) {
    constexpr int32_t guardedFrom = 6; // from this ladder level on, the warehouse's password lock must be open
    if (!ladderProxy()->isLadderOpenTime()) return showToast("ladderOpenTip1");
    // Mode and map are copied out of the event, since the lock check may run the callback after
    // this handler has returned and the event is gone.
    const Function<void()> search =
        guarded(this, [this, mode = event.modeId, map = event.mapId] { searchSingle(mode, map); });
    const PlayerVO& own = *QMGameEngine::s().chaPlayer;
    if (LadderVO::getLevel(own.ladderPoint, own.ladderTop) >= guardedFrom) warehouseProxy()->checkWarehouseLock(search);
    else search();
}

// Locks the menu and the packages before the request goes out, so neither can be used while the
// answer is pending. singleAnswered takes both locks back unless the search has begun.
void LadderMediator::searchSingle(int32_t modeId, int32_t mapId) {
    showBusy();
    lockMenu(MorvaneMenuView::DISABLE_TIP_LADDER);
    uiManager().singleMatchView->packageResetEnable(false);
    // The callback holds a reference to the mediator, which keeps it alive until the reply is
    // handled even if it is removed meanwhile.
    ladderProxy()->matchGame(modeId, mapId,
                             [self = Ref(this)](const Ref<BgMtRe>& reply) { self->singleAnswered(*reply); });
}

// With r = 0 the locks stay and the screen starts its search with the predicted time pT. With r =
// 1 the locks are released and a message appears; any other value releases them silently. The menu
// is unlocked even if the screen has closed, as the lock lies outside it.
void LadderMediator::singleAnswered(const BgMtRe& reply) {
    const Ref<ILadderSingleMatchView>& screen = uiManager().singleMatchView;
    if (reply.r != BEGUN) unlockMenu();
    if (reply.r == FAILED) showToast("singleMatchFail");
    if (screen && reply.r == BEGUN) screen->startMatch(reply.pT);
    else if (screen) screen->packageResetEnable(true);
    closeBusy();
}

void LadderMediator::onMatchTeam(LadderEvent& event) {
    showBusy();
    lockMenu(MorvaneMenuView::DISABLE_TIP_LADDER);
    uiManager().teamMatchView->packageResetEnable(false);
    ladderProxy()->matchGame(event.modeId, event.mapId,
                             [self = Ref(this)](const Ref<BgMtRe>& reply) { self->teamAnswered(*reply); });
}

// Follows the same pattern as singleAnswered, but shows no message when the search did not begin.
void LadderMediator::teamAnswered(const BgMtRe& reply) {
    const Ref<ILadderTeamMatchView>& screen = uiManager().teamMatchView;
    if (reply.r != BEGUN) unlockMenu();
    if (screen && reply.r == BEGUN) screen->startMatch(reply.pT);
    else if (screen) screen->packageResetEnable(true);
    closeBusy();
}

/// Handles the server's answer to cancelling a search, for both match screens.
template <class Screen>
static void cancelled(int32_t result, const Ref<Screen>& screen) {
    // The locks are released only when the search has really ended. If it is too late to cancel,
    // the menu and packages stay locked and the screen goes on showing the search.
    if (result == DONE) {
        sendNotification(Names::MENU_STATUS, false);
        if (screen) screen->packageResetEnable(true), screen->cancelMatch();
    } else if (result == TOO_LATE) {
        showToast("cancelMatchFail");
    }
    closeBusy();
}

void LadderMediator::onCancelSingle() {
    showBusy();
    // The screen is looked up when the result arrives, not when the request is sent, so a screen
    // closed in between is passed on as null and skipped.
    ladderProxy()->cancelGame([](int32_t result) { cancelled(result, uiManager().singleMatchView); });
}
void LadderMediator::onCancelTeam() {
    showBusy();
    ladderProxy()->cancelGame([](int32_t result) { cancelled(result, uiManager().teamMatchView); });
}

// --- The team ----------------------------------------------------------------------------------------------------

void LadderMediator::onInvite() {
    showBusy();
    ladderProxy()->getInviteFriends([](const Ref<InvTmtRe>& reply) {
        ApplicationFacade& facade = ApplicationFacade::getInstance();
        if (!uiManager().teamMatchView) return closeBusy(); // closed meanwhile
        // The mediator of the invitation view is registered once and before the notification, so
        // that it is already there when the view is requested.
        if (!facade.hasMediator(UILadderInviteMediator::NAME)) facade.registerMediator(make<UILadderInviteMediator>());
        sendNotification(Names::SHOW_LADDER_INVITE_VIEW, reply);
    });
}

void LadderMediator::onKick(LadderEvent& event) {
    showBusy();
    // Holds its own reference to the member, because the callback needs it after the event has
    // gone.
    const Ref<PlayerBattleVO> member = event.player;
    ladderProxy()->kickOutPlayer(member->player->account, [member] {
        if (const auto& screen = uiManager().teamMatchView) screen->removePlayer(member);
        showToast("kickOutSuccess");
        closeBusy();
    });
}

void LadderMediator::onLeave() {
    showBusy();
    ladderProxy()->leaveTeam([self = Ref(this)] {
        self->unlockMenu();
        self->sendNotification(Names::SHOW_CHANNEL_ALL);
    });
}

// onReady and onNotReady send the same request. What its reply means is decided by the handler
// that sent it: here the menu and packages are locked, there they are freed.
void LadderMediator::onReady() {
    showBusy();
    ladderProxy()->ready([self = Ref(this)](int32_t state) {
        self->lockMenu(MorvaneMenuView::DISABLE_TIP_ROOM);
        if (const auto& screen = uiManager().teamMatchView)
            screen->packageResetEnable(false), screen->startReady(state);
        closeBusy();
    });
}

void LadderMediator::onNotReady() {
    showBusy();
    ladderProxy()->ready([self = Ref(this)](int32_t state) {
        self->unlockMenu();
        if (const auto& screen = uiManager().teamMatchView)
            screen->packageResetEnable(true), screen->cancelReady(state);
        closeBusy();
    });
}

// The reply's st picks the message by position, so the order of the answers matters. For 1 and 2
// the screen also takes over the map and mode from the reply; 0 only shows its message, and a
// value outside 0 to 2 shows none.
void LadderMediator::onModeMap(LadderEvent& event) {
    showBusy();
    ladderProxy()->setModeMap(event.modeId, event.mapId, [](const Ref<LCgTmRe>& reply) {
        constexpr const char* answers[] = {"setSuccess", "modeMapMatchFail", "noAuthSetMap"};
        const auto& screen = uiManager().teamMatchView;
        if (screen && (reply->st == 1 || reply->st == 2)) screen->setModeMap(reply->map, reply->mode);
        if (reply->st >= 0 && reply->st < std::ssize(answers)) showToast(answers[reply->st]);
        closeBusy();
    });
}

// --- Into the battle ---------------------------------------------------------------------------------------------

void LadderMediator::forgetVisits() { ladderProxy()->isInSingleMatchView = ladderProxy()->isInTeamMatchView = false; }

/// The battle closes the lobby, and with it this mediator.
void LadderMediator::startGame() {
    // Starting the battle can drop the last other reference to this mediator. The local one keeps
    // the object valid until the method returns.
    const Ref<LadderMediator> alive(this);
    roomProxy()->quitFromBattle = true;
    forgetVisits();
    startBattle({}, ladderProxy()->ladderBattle);
}

void LadderMediator::startGuided() {
    const Ref<LadderMediator> alive(this);
    forgetVisits();
    startRobotBattle();
}

// Does for whichever screen is open what a successful cancellation does, but without a request and
// without touching the busy state. It needs no mediator.
void showSearchEnded() {
    sendNotification(Names::MENU_STATUS, false);
    // A generic lambda, because the two screens have unrelated pointer types that share only the
    // method names used here.
    const auto free = [](const auto& screen) {
        if (!screen) return;
        screen->packageResetEnable(true);
        screen->cancelMatch();
    };
    free(UIManager::instance().singleMatchView);
    free(UIManager::instance().teamMatchView);
}

} // namespace qm
