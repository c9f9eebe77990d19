/*
 * Opens and closes the mode selection, the channel list and the activity popup in answer to
 * notifications. Views are kept in the UI manager, and an empty slot there means that the screen
 * is closed; each of the two screens gets its own mediator, created and removed along with it. A
 * request for one kind of channel opens the list, stores the type in the channel proxy and then
 * announces INIT_CHANNEL. The lobby around the screens is put up by startGame() or showChannel(),
 * largely through further notifications.
 */
#include "mvc/ui/channel/UIChannelMediator.h"

#include "config/ActConfig.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/ui/activity/ActivityTipView2.h"
#include "mvc/ui/channel/ChannelMediator.h"
#include "mvc/ui/channel/ChannelSelectMediator.h"
#include "mvc/ui/channel/ChannelSelectView.h"
#include "mvc/ui/channel/MorvaneChannelView.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/friend/IFriendView.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/login/LoginMediator.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/main/startLobby.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

using Scenes = SceneStateConstants;

std::vector<std::string> UIChannelMediator::listNotificationInterests() {
    return {Names::CHANNEL_START_GAME,     Names::SHOW_CHANNEL_VIEW,
            Names::DISPOSE_CHANNEL_VIEW,   Names::SHOW_CHANNEL_SELECT,
            Names::DISPOSE_CHANNEL_SELECT, Names::SHOW_CHANNEL_ALL,
            Names::SHOW_CHANNEL_EVIL,      Names::SHOW_CHANNEL_FREE,
            Names::SHOW_CHANNEL_LADDER,    Names::SHOW_ACT,
            Names::SHOW_CHANNEL_TEAM,      Names::DISPOSE_ACT};
}

// The last branch takes whatever is left over, which is DISPOSE_ACT. A name added to the list
// above needs its own branch here, or it would close the activity popup.
void UIChannelMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (name == Names::CHANNEL_START_GAME) {
        startGame();
    } else if (name == Names::SHOW_CHANNEL_VIEW) {
        showChannelView();
        // Unlike showKind(), this leaves the stored channel type alone, so the list opens with the
        // type chosen before.
        sendNotification(Names::INIT_CHANNEL);
        gc();
    } else if (name == Names::DISPOSE_CHANNEL_VIEW) {
        disposeChannelView();
    } else if (name == Names::SHOW_CHANNEL_SELECT) {
        showChannelSelect();
    } else if (name == Names::DISPOSE_CHANNEL_SELECT) {
        disposeChannelSelect();
    } else if (name == Names::SHOW_CHANNEL_ALL) {
        showChannel();
    } else if (name == Names::SHOW_CHANNEL_EVIL) {
        showKind(ChannelProxy::CHANNEL_EVIL);
    } else if (name == Names::SHOW_CHANNEL_FREE) {
        showKind(ChannelProxy::CHANNEL_FREE);
    } else if (name == Names::SHOW_CHANNEL_LADDER) {
        // startGame() asks for the channel view to be disposed of, so it has to run before
        // showKind() opens that view, not after.
        startGame();
        showKind(ChannelProxy::CHANNEL_LADDER);
    } else if (name == Names::SHOW_ACT) {
        showAct();
        showBrowserPrompt();
    } else if (name == Names::SHOW_CHANNEL_TEAM) {
        // The view is opened before the team zone is requested, so that it is there to take the
        // reply.
        showKind(ChannelProxy::CHANNEL_TEAM);
        enterTeamZone();
    } else {
        disposeAct();
    }
}

// Clears away the screens of earlier stages first, then starts the lobby and shows the parts
// around its centre. The activity and browser prompts come last, and both have their own checks,
// so calling this repeatedly does not repeat them.
void UIChannelMediator::startGame() {
    sendNotifications({Names::DISPOSE_CHANNEL_VIEW, Names::DISPOSE_TALK_VIEW, Names::DISPOSE_LOAD_VIEW,
                       Names::DISPOSE_LOGIN_VIEW, Names::DISPOSE_PROGRESS_VIEW, Names::DISPOSE_LADDER_TM_VIEW,
                       Names::DISPOSE_LADDER_SM_VIEW});
    startLobby();
    sendNotifications({Names::SHOW_CONTAINER_VIEW, Names::SHOW_FANDC_VIEW, Names::SHOW_FRIEND_VIEW,
                       Names::SHOW_TALK_VIEW, Names::MOBILE_SHOW_TOPMENU_VIEW, Names::DISPOSE_GUIDE});
    showAct();
    showBrowserPrompt();
}

// --- The choice of modes -----------------------------------------------------------------------------------------

void UIChannelMediator::showChannelSelect() {
    startGame();
    ladderProxy()->isInSingleMatchView = ladderProxy()->isInTeamMatchView = false;
    sendNotifications({Names::DISPOSE_CHANNEL_VIEW, Names::DISPOSE_LOAD_VIEW, Names::DISPOSE_LOGIN_VIEW,
                       Names::DISPOSE_PROGRESS_VIEW, Names::DISPOSE_LADDER_TM_VIEW, Names::DISPOSE_LADDER_SM_VIEW});
    UIManager& ui = uiManager();
    // If the selection is already open, it is kept, and just the notifications around it are sent
    // again.
    if (!ui.channelSelectView) {
        Scenes::setState(Scenes::CHANNEL_SELECT_STATE);
        // Stored before its mediator is created, because ChannelSelectMediator::onRegister()
        // fetches the view from the UI manager to add its listeners.
        ui.channelSelectView = make<ChannelSelectView>();
        LogicMediatorManager::instance().createMediator<ChannelSelectMediator>(ChannelSelectMediator::NAME);
        ui.channelSelectView->setPosition(places::MAIN_LONG.x, places::MAIN_LONG.y);
        ui.containerView->add(ui.channelSelectView);
    }
    sendNotification(Names::SHOW_STORE_WS_CHANNEL_GUIDE);
    constexpr int32_t bulletin = 0;
    sendNotification(Names::SHOW_ANNO_VIEW, bulletin);
    sendNotification(Names::SHOW_TALK_VIEW);
}

void UIChannelMediator::disposeChannelSelect() {
    // Empties the slot before the view is destroyed, so a second request finds nothing and
    // returns. The local reference keeps the view alive until the end of the method.
    const Ref<ChannelSelectView> view = std::exchange(uiManager().channelSelectView, nullptr);
    if (!view) return;
    view->destroy();
    LogicMediatorManager::instance().removeMediator(ChannelSelectMediator::NAME);
}

// --- The channel list --------------------------------------------------------------------------------------------

void UIChannelMediator::showChannel() {
    debugLine("开始加载频道列表资源...");
    sendNotification(Names::SHOW_LOAD_VIEW);
    debugLine("完成登录动作,显示频道列表...");
    startLobby();
    sendNotifications({Names::SHOW_CONTAINER_VIEW, Names::SHOW_FANDC_VIEW, Names::MOBILE_SHOW_TOPMENU_VIEW,
                       Names::SHOW_TALK_VIEW, Names::DISPOSE_LOAD_VIEW,
                       Names::SHOW_CHANNEL_VIEW}); // shows the busy indicator until the channel list has come
    // The extra ladder panel depends on the type still stored in the proxy, which showChannel()
    // does not change.
    if (channelProxy()->channelType == ChannelProxy::CHANNEL_LADDER) sendNotification(Names::SHOW_LADDER_LEFT_VIEW);
    sendNotifications({Names::DISPOSE_LOGIN_VIEW, Names::DISPOSE_PROGRESS_VIEW, Names::DISPOSE_LADDER_TM_VIEW,
                       Names::DISPOSE_LADDER_SM_VIEW});
    // The login's mediator is removed after its view has been told to go.
    LogicMediatorManager::instance().removeMediator(LoginMediator::NAME);
    Scenes::setFuState(0);
    sendNotification(Names::REFRESH_BTN);
    // Both match flags are cleared, as their screens have just been disposed of.
    ladderProxy()->isInSingleMatchView = ladderProxy()->isInTeamMatchView = false;
}

// Creates the view and its mediator together if the slot is empty, otherwise reuses both. State,
// position and parent are set in either case.
void UIChannelMediator::showChannelView() {
    sendNotification(Names::DISPOSE_GUIDE);
    UIManager& ui = uiManager();
    const bool isNew = !ui.channelView;
    if (isNew) ui.channelView = make<MorvaneChannelView>();
    Scenes::setState(Scenes::CHANNEL_STATE);
    // Follows the creation of the view, so the mediator finds it in the UI manager.
    if (isNew) LogicMediatorManager::instance().createMediator<ChannelMediator>(ChannelMediator::NAME);
    const auto view = ui.channelView.as<DisplayObject>();
    view->setPosition(places::MAIN.x, places::MAIN.y);
    ui.containerView->add(view);
}

void UIChannelMediator::showKind(int32_t channelType) {
    showChannelView();
    // Set before INIT_CHANNEL goes out, so that whoever handles that notification reads the new
    // type.
    channelProxy()->channelType = channelType;
    sendNotification(Names::INIT_CHANNEL);
    sendNotification(Names::SHOW_TALK_VIEW);
}

void UIChannelMediator::enterTeamZone() {
    // The reply may come after a screen has been closed, so the handler looks up both views when
    // it runs and skips one that is gone, instead of holding on to them.
    teamProxy()->enterTeamZone(guarded(this, [](const Ref<EtBgtR>& reply) {
        if (const auto& view = uiManager().channelView) view->teamZone(reply);
        if (const auto& friends = uiManager().friendView) friends->showHall();
    }));
}

// The mediator goes first, so it is no longer registered while its view is being destroyed. With
// no view open, just the removal is carried out.
void UIChannelMediator::disposeChannelView() {
    LogicMediatorManager::instance().removeMediator(ChannelMediator::NAME);
    if (const Ref<IChannelView> view = std::exchange(uiManager().channelView, nullptr)) view->destroy();
}

// --- Once a run --------------------------------------------------------------------------------------------------

static bool isGuided() {
    // Compared with a strict "less than": step 16 still counts as guided, step 17 no longer does.
    constexpr int32_t finished = 17;
    return QMGameEngine::s().chaPlayer->tutorialStep < finished;
}

void UIChannelMediator::showAct() {
    constexpr int32_t withoutActivities = 6;
    QMGameEngine::Statics& hub = QMGameEngine::s();
    // The order matters. During the tutorial the flag stays untouched, so the popup gets its
    // chance later. After that, the first call sets the flag and finds it was false, and later
    // calls find true and return. The flag stays set even if a check below fails, so there is no
    // second attempt.
    if (isGuided() || std::exchange(hub.showActRene, true)) return;
    if (ActConfig::s().imgs.empty() || hub.platform == withoutActivities) return;
    // Shows the activities even with `showActEver` off, provided `slt` is later than the player's
    // last login time.
    const bool isMustShowAct = hub.slt > hub.chaPlayer->lastLoginTime;
    if (hub.showActEver || isMustShowAct) sendNotification(Names::SHOW_ACT_VIEW);
}

void UIChannelMediator::disposeAct() { uiManager().closePopup(uiManager().actTip); }

void UIChannelMediator::showBrowserPrompt() {
    QMGameEngine::Statics& hub = QMGameEngine::s();
    // Both flags are logged on each call, before the checks, so the log also tells why no prompt
    // appeared.
    const auto tell = [](const char* flag, bool on) { debugLine(flag + std::string(on ? "true" : "false")); };
    tell("QMGameEngine.isTrueBrowser : ", hub.isTrueBrowser);
    tell("QMGameEngine.showBrowserPromptEver : ", hub.showBrowserPromptEver);
    // Unlike the flag in showAct(), isBrowserShowed is set just when the prompt is really sent, so
    // a call that fails these checks does not use up the one showing.
    if (isGuided() || hub.isTrueBrowser || !hub.showBrowserPromptEver || hub.isBrowserShowed) return;
    hub.isBrowserShowed = true;
    sendNotification(Names::SHOW_BROWSER_PROMPT_VIEW);
}

} // namespace qm
