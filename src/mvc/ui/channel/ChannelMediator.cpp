/*
 * Runs the channel screen: switches between the kinds of channel, loads what they show and lets
 * the player into a hall. The view must be in `UIManager` before registration, as the listeners
 * are attached then. Switching to halls or the ladder changes the view at once and fills it when
 * the server answers. The screen can close in between, so the answers fetch the view again and
 * check it. The current kind is stored in the channel proxy only on an answer, and refreshing
 * relies on it.
 */
#include "mvc/ui/channel/ChannelMediator.h"

#include "config/LanManager.h"
#include "constants/ChannelConstants.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/ChannelEvent.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/achievement/AchiProxy.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/channel/IChannelView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/loop/Clock.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

namespace {

constexpr int64_t REFRESH_PAUSE = 3000; // ms

/// Events of the channel screen, and the notifications that each of them triggers.
constexpr struct {
    const char* event;
    std::initializer_list<const char*> notifications;
} openings[] = {
    {ChannelEvent::SELECT_TEAM, {Names::SHOW_TEAM_BATTLE_SELECT}},
    {ChannelEvent::SELECT_RACE,
     {Names::DISPOSE_TEAM_INFO_LEFT, Names::SHOW_RACE_VIEW, Names::DISPOSE_CHANNEL_SELECT, Names::SHOW_TALK_VIEW,
      Names::DISPOSE_ANNO_VIEW, Names::DISPOSE_LADDER_LEFT_VIEW}},
    {LadderEvent::ENTER_SINGLE_GAME, {Names::SHOW_LADDER_SM_VIEW}},
    {LadderEvent::LD_WPUP_CLICK, {Names::SHOW_LD_WP_UP_VIEW}},
    {LadderEvent::DETAIL_CLICK, {Names::SHOW_LD_DETAIL_VIEW}},
    {LadderEvent::RULE_CLICK, {Names::SHOW_LD_RULE_VIEW}},
    {LadderEvent::FAMOUS_CLICK, {Names::SHOW_LADDER_FAMOUS_VIEW}},
};

} // namespace

std::vector<std::string> ChannelMediator::listNotificationInterests() {
    return {Names::INIT_CHANNEL, Names::GET_PACKAGE_BY_JOIN_HALL};
}

void ChannelMediator::handleNotification(const Notification& notification) {
    // This notification is only passed on; everything below belongs to `INIT_CHANNEL`.
    if (notification.name == Names::GET_PACKAGE_BY_JOIN_HALL) return sendNotification(Names::SHOW_HALL_ALL);
    roomProxy()->quitFromBattle = true;
    // Returns to the kind that was stored last, for instance the infection halls if they were
    // loaded before.
    showKind(channelProxy()->channelType);
    achiProxy()->regComplete();
}

void ChannelMediator::onRegister() {
    playerProxy()->register_();
    ladderProxy()->registerReInvite();
    Ref<EventDispatcher> view = uiManager().channelView.as<EventDispatcher>();
    view->addEventListener(ChannelEvent::JOIN_CHANNEL, bind(this, &ChannelMediator::onJoin));
    view->addEventListener(ChannelEvent::REFRESH_CHANNEL, bind(this, &ChannelMediator::onRefresh));
    view->addEventListener(ChannelEvent::CLK_ITEM, bind(this, &ChannelMediator::onItem));
    view->addEventListener(ChannelEvent::SELECT_LADDER, bind(this, &ChannelMediator::showLadder));
    view->addEventListener(ChannelEvent::SELECT_NORMAL, bind(this, &ChannelMediator::showNormal));
    view->addEventListener(ChannelEvent::SELECT_EVIL, bind(this, &ChannelMediator::showEvil));
    view->addEventListener(LadderEvent::ENTER_TEAM_GAME, bind(this, &ChannelMediator::onTeamGame));
    // The handlers keep a reference to their table entry, which stays valid because `openings`
    // lasts as long as the program.
    for (const auto& opening : openings)
        view->addEventListener(opening.event, guarded(this, [&opening] { sendNotifications(opening.notifications); }));
}

// --- The kinds ---------------------------------------------------------------------------------------------------

void ChannelMediator::showKind(int32_t channelType) {
    // Teams are shown directly, without a busy indicator or a request to the channel server from
    // here. An unknown kind changes nothing.
    switch (channelType) {
    case ChannelProxy::CHANNEL_LADDER: return showLadder();
    case ChannelProxy::CHANNEL_FREE: return showNormal();
    case ChannelProxy::CHANNEL_EVIL: return showEvil();
    case ChannelProxy::CHANNEL_TEAM: uiManager().channelView->showTeam(); sendNotification(Names::UPDATA_FRIEND_STATE);
    }
}

void ChannelMediator::showNormal() { showHalls(ChannelProxy::CHANNEL_FREE); }
void ChannelMediator::showEvil() { showHalls(ChannelProxy::CHANNEL_EVIL); }

void ChannelMediator::showHalls(int32_t channelType) {
    showBusy();
    sendNotification(Names::DISPOSE_TEAM_INFO_LEFT);
    IChannelView& view = *uiManager().channelView;
    // The view changes before the request is sent, so the player sees the new kind while its halls
    // are still loading.
    if (channelType == ChannelProxy::CHANNEL_FREE) view.showNormal();
    else view.showEvil();
    // The callback keeps the mediator alive and remembers which kind was asked for, so the answer
    // doesn't depend on what is stored in the proxy by then.
    channelProxy()->joinInHall(channelType, [self = Ref(this), channelType] { self->hallsCame(channelType); });
}

/// Shows the halls that the server has sent. If the screen has closed meanwhile, only closes the busy indicator.
void ChannelMediator::hallsCame(int32_t channelType) {
    if (Ref<IChannelView> view = uiManager().channelView) {
        // Stored only now, so a request that gets no answer leaves the former kind in place for
        // `onRefresh`.
        channelProxy()->channelType = channelType;
        view->resetTabBtn(channelType);
        setHalls(channelType);
        sendNotification(Names::DISPOSE_LADDER_LEFT_VIEW);
        sendNotification(Names::SHOW_ANNO_VIEW, channelType);
        SceneStateConstants::setState(SceneStateConstants::CHANNEL_STATE);
    }
    // Stands outside the condition, because `showHalls` has turned the indicator on whether or not
    // the screen is still there.
    closeBusy();
}

// Shared by the first loading and by refreshing. The second doesn't check the view beforehand, so
// the check is made here.
void ChannelMediator::setHalls(int32_t channelType) {
    Ref<IChannelView> view = uiManager().channelView;
    if (!view) return;
    // The callbacks carry no data; the halls are read from the login result.
    const auto& halls = loginProxy()->loginResult->his;
    // Ladder and team have no halls, so for them nothing is set.
    if (channelType == ChannelProxy::CHANNEL_FREE) view->setNormalData(halls);
    else if (channelType == ChannelProxy::CHANNEL_EVIL) view->setEvilData(halls);
}

// Works like `showHalls`, except that the answer brings its data along and needs no look into the
// login result.
void ChannelMediator::showLadder() {
    showBusy();
    sendNotification(Names::DISPOSE_TEAM_INFO_LEFT);
    uiManager().channelView->showLadder();
    ladderProxy()->getLadderChannelInfo(hold(this, &ChannelMediator::ladderCame));
}

void ChannelMediator::ladderCame(const Ref<GlCInfRe>& info) {
    closeBusy();
    const Ref<IChannelView> view = uiManager().channelView;
    if (!view) return; // closed meanwhile
    // As with the halls, the kind is stored only once its data is there and the screen is still
    // open.
    channelProxy()->channelType = ChannelProxy::CHANNEL_LADDER;
    view->ladderShowDynamicInfo(info);
    sendNotification(Names::SHOW_LADDER_LEFT_VIEW);
    // The ladder has its own left panel in place of the announcements; `hallsCame` does the
    // reverse.
    sendNotification(Names::DISPOSE_ANNO_VIEW);
    SceneStateConstants::setState(SceneStateConstants::CHANNEL_STATE);
}

// Team games of the ladder can't be entered from here: the player only gets a message.
void ChannelMediator::onTeamGame() { showToast("ladderTeamCloseTip"); }

// --- The halls ---------------------------------------------------------------------------------------------------

void ChannelMediator::onJoin(ChannelEvent& event) {
    // Hall numbers start at 1, tab numbers at 0.
    constexpr int32_t freeTab = 0, fresherHall = 1;
    const int32_t hall = event.channelIndex;
    // Only hall 1 of the free tab is limited. A player exactly at `FRESHER_LEVEL` still gets in,
    // one level more brings the alert, and hall 1 of another tab isn't checked.
    if (uiManager().channelView->channelTabIndex() == freeTab && hall == fresherHall &&
        QMGameEngine::s().chaPlayer->level > ChannelConstants::FRESHER_LEVEL)
        return sendNotification(Names::SHOW_ALERT_POPUP, lang("fresherProtectAlert"));
    showBusy();
    // The hall is joined only after the zone has been entered; if that fails, the player is told
    // so and no join is sent.
    ZNetManager::instance().enterHallZone([hall] { channelProxy()->joinHall(hall, {}); }, [] { refuse("j_c_fail"); });
}

/// Ignores clicks that follow the previous click within `REFRESH_PAUSE`, even if the previous click was ignored.
void ChannelMediator::onRefresh() {
    // The time is stored before the check, so each click restarts the pause. After a click at
    // 10000 ms, those at 12000 and 14000 are both ignored, and one at 17000 works again.
    const int64_t before = std::exchange(lastRefresh_, Clock::runtimeMs());
    if (lastRefresh_ - before < REFRESH_PAUSE) return;
    const int32_t type = channelProxy()->channelType;
    showBusy(); // keeps the player from opening another kind of channel, which would then show these halls
    // The kind is read once and kept, so request and answer concern the same halls.
    channelProxy()->refreshHall(type, [self = Ref(this), type] {
        closeBusy();
        self->setHalls(type);
    });
}

void ChannelMediator::onItem(ChannelEvent& event) {
    // Both lists are told of the click, whichever kind is showing.
    uiManager().channelView->normalClickItem(event.info, event.channelIndex);
    uiManager().channelView->evilClickItem(event.info, event.channelIndex);
}

} // namespace qm
