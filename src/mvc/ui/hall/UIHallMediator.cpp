/*
 * Handles the notifications that open and close the hall. The slot in the UI manager is the shared
 * state: it holds the one view, and an empty slot means that the next opening must build a view
 * and its mediator. Closing empties the slot again.
 */
#include "mvc/ui/hall/UIHallMediator.h"

#include "constants/SceneStateConstants.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/hall/HallProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/hall/HallMediator.h"
#include "mvc/ui/hall/MorvaneHallView.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/UIManager.h"

namespace qm {

std::vector<std::string> UIHallMediator::listNotificationInterests() {
    return {Names::SHOW_HALL_VIEW, Names::DISPOSE_HALL_VIEW, Names::SHOW_HALL_ALL};
}

void UIHallMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_HALL_VIEW) showView();
    else if (notification.name == Names::DISPOSE_HALL_VIEW) disposeView();
    else showAll();
}

void UIHallMediator::showView() {
    gc();
    SceneStateConstants::setState(SceneStateConstants::HALL_STATE);
    Ref<IHallView>& slot = uiManager().hallView;
    // A hall that is already open is kept with its mediator, and only placed, added and
    // initialised again.
    if (!slot) {
        slot = make<MorvaneHallView>(channelProxy()->channelType == ChannelProxy::CHANNEL_EVIL);
        LogicMediatorManager::instance().createMediator<HallMediator>(HallMediator::NAME);
    }
    const auto view = slot.as<DisplayObject>();
    view->setPosition(places::MAIN.x, places::MAIN.y);
    uiManager().containerView->add(view);
    slot->initView();
    sendNotification(Names::MATCH_ROOM_VIEW);
    roomProxy()->isInRoom = false;
}

void UIHallMediator::disposeView() {
    // Matching ends first, while the hall's mediator and view are still there.
    hallProxy()->stopMatch();
    LogicMediatorManager::instance().removeMediator(HallMediator::NAME);
    // The slot is emptied before the view is destroyed, so whatever runs during destroy() finds no
    // hall there.
    if (const Ref<IHallView> view = std::exchange(uiManager().hallView, nullptr)) view->destroy();
}

void UIHallMediator::showAll() {
    // SHOW_HALL_VIEW is among this mediator's own interests, so the hall itself is opened by
    // showView().
    sendNotifications({Names::DISPOSE_INVITE_VIEW, Names::SHOW_HALL_VIEW, Names::SHOW_ROOM_INFO_VIEW,
                       Names::SHOW_HALL_INFO_VIEW, Names::SHOW_FRIEND_VIEW, Names::SHOW_TALK_VIEW,
                       Names::DISPOSE_ANNO_VIEW, Names::DISPOSE_CHANNEL_VIEW, Names::DISPOSE_LOAD_VIEW});
}

} // namespace qm
