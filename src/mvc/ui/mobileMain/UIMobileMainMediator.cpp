/*
 * Puts the lobby container, and a layer for friends and chat, on the `UI_CONTAINER`. Both are
 * created on first use and kept in the `UIManager`; disposing only takes them off the display, so
 * the next show reuses the same objects with their children.
 */
#include "mvc/ui/mobileMain/UIMobileMainMediator.h"

#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/common/fitToStage.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/mobileMain/MobileContainerView.h"
#include "mvc/ui/UIManager.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

std::vector<std::string> UIMobileMainMediator::listNotificationInterests() {
    return {Names::SHOW_CONTAINER_VIEW, Names::DISPOSE_CONTAINER_VIEW, Names::SHOW_FANDC_VIEW,
            Names::DISPOSE_FANDC_VIEW};
}

void UIMobileMainMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    // The last branch has no name test: it stands for `DISPOSE_FANDC_VIEW`, the only other
    // interest listed above. A newly listed notification needs its own branch before it.
    if (name == Names::SHOW_CONTAINER_VIEW) showContainer();
    else if (name == Names::SHOW_FANDC_VIEW) showFriendsAndChat();
    else if (name == Names::DISPOSE_CONTAINER_VIEW)
        UIManager::s().UI_CONTAINER->remove(uiManager().mobileContainerView);
    else if (uiManager().fAndCView) uiManager().fAndCView->leaveParent();
}

void UIMobileMainMediator::showContainer() {
    Ref<MobileContainerView>& container = uiManager().mobileContainerView;
    if (!container) container = make<MobileContainerView>();

    QMGameEngine::s().scaling = uiManager().lobbyScale();
    // Fitted on each show, not just on creation, so a reused container is fitted anew.
    fitToStage(container, places::LOBBY.width, places::LOBBY.height);
    UIManager::s().UI_CONTAINER->add(container);
}

void UIMobileMainMediator::showFriendsAndChat() {
    // During a ladder battle the layer is neither created nor added.
    if (ZNetManager::instance().inLadderBattle()) return;
    Ref<BaseSprite>& layer = uiManager().fAndCView;
    if (!layer) layer = make<BaseSprite>();
    UIManager::s().UI_CONTAINER->add(layer);
    // Copies the container's position, so the container should be fitted first. Without a
    // container, the layer keeps the position it has.
    if (const auto& container = uiManager().mobileContainerView) layer->setPosition(container->x(), container->y());
    layer->setVisible(false);
}

} // namespace qm
