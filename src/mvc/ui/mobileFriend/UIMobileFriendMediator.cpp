#include "mvc/ui/mobileFriend/UIMobileFriendMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/mobileFriend/MobileFriendView.h"

namespace qm {

using Names = ApplicationConstants;

std::vector<std::string> UIMobileFriendMediator::listNotificationInterests() {
    return {Names::MOBILE_SHOW_FRIEND_VIEW, Names::MOBILE_DISPOSE_FRIEND_VIEW};
}

void UIMobileFriendMediator::handleNotification(const Notification& notification) {
    UIManager& ui = uiManager();
    if (notification.name == Names::MOBILE_SHOW_FRIEND_VIEW) {
        if (!ui.mobileFriendView) ui.mobileFriendView = make<MobileFriendView>();
        ui.addPopup(ui.mobileFriendView);
    } else if (const Ref<MobileFriendView> view = std::exchange(ui.mobileFriendView, {})) {
        ui.removePopup(view);
        view->destroy();
    }
}

} // namespace qm
