#include "mvc/ui/mobileSet/UIMobileSetMediator.h"

#include "config/ToolConfig.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/manager/tool/ToolProxy.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/mobileSet/MobileSetView.h"

namespace qm {

using Names = ApplicationConstants;

std::vector<std::string> UIMobileSetMediator::listNotificationInterests() {
    return {Names::MOBILE_SHOW_SET_VIEW, Names::MOBILE_DISPOSE_SET_VIEW, Names::MOBILE_CHANGE_SET_VALUE};
}

void UIMobileSetMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::MOBILE_SHOW_SET_VIEW) return showView();
    if (notification.name == Names::MOBILE_DISPOSE_SET_VIEW) return disposeView();
    toolProxy()->saveWithId(notification.body["id"].toInt32(), notification.body["value"].toInt32());
}

void UIMobileSetMediator::showView() {
    Ref<MobileSetView>& view = uiManager().mobileSetView;
    if (!view) view = make<MobileSetView>();
    view->initData(toolProxy()->userToolData, toolProxy()->initData);
    uiManager().addPopup(view);
}

void UIMobileSetMediator::disposeView() {
    const Ref<MobileSetView> view = std::exchange(uiManager().mobileSetView, {});
    if (!view) return;
    uiManager().removePopup(view);
    view->destroy();
}

} // namespace qm
