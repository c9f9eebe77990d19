#include "mvc/ui/mobileMain/UIMobileMainMediator.h"

#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/mobileMain/MobileContainerView.h"
#include "util/CalWidthHeight.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

using Names = ApplicationConstants;

std::vector<std::string> UIMobileMainMediator::listNotificationInterests() {
    return {Names::SHOW_CONTAINER_VIEW, Names::DISPOSE_CONTAINER_VIEW, Names::SHOW_FANDC_VIEW,
            Names::DISPOSE_FANDC_VIEW};
}

void UIMobileMainMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (name == Names::SHOW_CONTAINER_VIEW) showContainer();
    else if (name == Names::SHOW_FANDC_VIEW) showFriendsAndChat();
    else if (name == Names::DISPOSE_CONTAINER_VIEW)
        UIManager::s().UI_CONTAINER->remove(uiManager().mobileContainerView);
    else if (uiManager().fAndCView) uiManager().fAndCView->leaveParent();
}

void UIMobileMainMediator::showContainer() {
    Ref<MobileContainerView>& container = uiManager().mobileContainerView;
    if (!container) container = make<MobileContainerView>();

    const double stageWidth = UIManager::liveStageWidth(), stageHeight = UIManager::liveStageHeight();
    double& scale = QMGameEngine::s().scaling;
    if (scale == 0) // fixed while only the ground is there
        scale = CalWidthHeight::calWidthHeight(stageWidth, stageHeight, container->width(), container->height()).scale;
    container->setScale(scale);
    UIManager::s().UI_CONTAINER->add(container);
    container->setPosition((stageWidth - container->width()) / 2, (stageHeight - container->height()) / 2);
}

void UIMobileMainMediator::showFriendsAndChat() {
    if (ZNetManager::instance().inLadderBattle()) return;
    Ref<BaseSprite>& layer = uiManager().fAndCView;
    if (!layer) layer = make<BaseSprite>();
    UIManager::s().UI_CONTAINER->add(layer);
    if (const auto& container = uiManager().mobileContainerView) layer->setPosition(container->x(), container->y());
    layer->setVisible(false);
}

} // namespace qm
