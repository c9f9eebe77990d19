/*
 * Opens the free-mode screen, loads its two lists of channels and takes the player into the one he
 * touches. Loading is a chain: the reply with the free channels starts the request for the
 * infection channels. Entering is a chain as well: the kind of channel first, then the zone of the
 * hall, then the hall itself. Each request changes the player's place on the server, so the order
 * of these steps matters. An invited player skips this screen and goes straight to the list of
 * rooms.
 */
#include "mvc/ui/mobileFreeModel/UIMobileFreeModelMediator.h"

#include "constants/SceneStateConstants.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/ServerReply.h"
#include "mvc/ui/hall/HallMediator.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/mobileChannel/MobileChannelView.h"
#include "mvc/ui/MobileDisposeView.h"
#include "mvc/ui/mobileFreeModel/MobileFreeModelView.h"
#include "mvc/ui/mobileMain/MobileContainerView.h"
#include "mvc/ui/UIManager.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

std::vector<std::string> UIMobileFreeModelMediator::listNotificationInterests() {
    return {Names::MOBILE_SHOW_FREE_MODEL_VIEW, Names::MOBILE_DISPOSE_FREE_MODEL_VIEW, Names::MOBILE_ENTER_CHANNEL,
            Names::SHOW_CHANNEL_FREE};
}

void UIMobileFreeModelMediator::handleNotification(const Notification& notification) {
    const Value& body = notification.body;
    if (notification.name == Names::MOBILE_DISPOSE_FREE_MODEL_VIEW) return disposeView();
    // The index counts from 1 here, because ChannelItemView has already added 1.
    if (notification.name == Names::MOBILE_ENTER_CHANNEL)
        return enterChannel(body["index"].toInt32(), body["model"].toInt32());
    if (notification.name == Names::SHOW_CHANNEL_FREE) expectInvited();
    else showView();
}

/// Shows the list of rooms to a player who came by an invitation, until the inviter's room opens by itself. The
/// free-mode screen could take him out of his channel: it requests the lists of free and infection channels, and the
/// server moves a player to the kind of channel whose list he requests.
void UIMobileFreeModelMediator::expectInvited() {
    LogicMediatorManager::instance().createMediator<HallMediator>(HallMediator::NAME);
    sendNotification(Names::MOBILE_SHOW_CHANNEL_VIEW);
}

// --- The screen --------------------------------------------------------------------------------------------------

void UIMobileFreeModelMediator::showView() {
    UIManager& ui = uiManager();
    SceneStateConstants::setState(SceneStateConstants::MOBILE_FREE_MODEL_STATE);
    // The view has to exist before the lists are requested, since the replies are written straight
    // into it.
    if (!ui.mobileFreeModelView) ui.mobileFreeModelView = make<MobileFreeModelView>();
    MobileDisposeView::disposeView(ui, MobileFreeModelView::viewName);
    getFreeModelInfo();
    ui.mobileContainerView->add(ui.mobileFreeModelView);
}

void UIMobileFreeModelMediator::disposeView() {
    // Emptying the slot first makes a repeated call harmless: it finds null and returns.
    Ref<MobileFreeModelView> view = std::exchange(uiManager().mobileFreeModelView, nullptr);
    if (!view) return;
    view->leaveParent();
    view->destroy();
}

// Both replies are read from the same field, loginResult->his. The second request therefore starts
// only after the free channels have been passed to the view; sent together, one list could replace
// the other before it was read.
void UIMobileFreeModelMediator::getFreeModelInfo() {
    channelProxy()->joinInHall(ChannelProxy::CHANNEL_FREE, awaitHere(guarded(this, [this] {
                                   channelProxy()->channelType = ChannelProxy::CHANNEL_FREE;
                                   uiManager().mobileFreeModelView->setFreeModel(loginProxy()->loginResult->his);
                                   getEvilModelInfo();
                               })));
}

void UIMobileFreeModelMediator::getEvilModelInfo() {
    channelProxy()->joinInHall(ChannelProxy::CHANNEL_EVIL, awaitHere(guarded(this, [] {
                                   // The channel type follows the list requested last, so once
                                   // both lists are loaded it is the infection kind, whatever the
                                   // player touches next.
                                   channelProxy()->channelType = ChannelProxy::CHANNEL_EVIL;
                                   uiManager().mobileFreeModelView->setEvilModel(loginProxy()->loginResult->his);
                               })));
}

// --- Into a channel ----------------------------------------------------------------------------------------------

void UIMobileFreeModelMediator::enterChannel(int32_t hall, int32_t kind) {
    // For a touch on the third free channel, hall is 3 and kind is CHANNEL_FREE.
    UIManager& ui = uiManager();
    LogicMediatorManager::instance().createMediator<HallMediator>(HallMediator::NAME);
    SceneStateConstants::setState(SceneStateConstants::MOBILE_CHANNEL_STATE);
    if (!ui.mobileChannelView) ui.mobileChannelView = make<MobileChannelView>();
    MobileDisposeView::disposeView(ui, MobileChannelView::viewName);

    const Ref<ChannelProxy> channels = channelProxy();
    // Any other kind leaves the current channel type in force.
    if (kind == ChannelProxy::CHANNEL_FREE || kind == ChannelProxy::CHANNEL_EVIL) channels->channelType = kind;
    // The kind is requested again although its list is already known: loading the screen has left
    // the player among the infection channels, and a free hall could not be entered from there.
    channels->joinInHall(channels->channelType, awaitHere(guarded(this, [this, hall] { enterHallZone(hall); })));
    // The screen is added without waiting for the replies; a failure leads back from it.
    ui.mobileContainerView->add(ui.mobileChannelView);
}

void UIMobileFreeModelMediator::enterHallZone(int32_t hall) {
    // The way back for both failures below. StillHere is created before the request and asked when
    // the failure arrives, so a player who has moved on is not pulled back to the free-mode
    // screen.
    const Function<void()> back = [stillHere = StillHere()] {
        if (stillHere()) sendNotification(Names::MOBILE_SHOW_FREE_MODEL_VIEW);
    };
    // The hall is joined only after its zone has been entered. The success handler of joinHall()
    // is empty, as nothing remains to be done here.
    ZNetManager::instance().enterHallZone(
        awaitHere([hall, back] { channelProxy()->joinHall(hall, awaitHere([] {}), back); }), [back] {
            // Only this failure reports its reason here; a failed joinHall() gets just the way
            // back.
            refuse("j_c_fail");
            back();
        });
}

} // namespace qm
