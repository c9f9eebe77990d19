#include "mvc/ui/PopupMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/LogicMediatorManager.h"

namespace qm {

std::vector<std::string> PopupMediator::listNotificationInterests() {
    std::vector<std::string> all{doors_.show, doors_.dispose, Names::DISPOSE_ALL_POPUP};
    all.insert(all.end(), others_.begin(), others_.end());
    return all;
}

void PopupMediator::handleNotification(const Notification& notification) {
    if (notification.name == doors_.show) open(notification.body);
    else if (notification.name == doors_.dispose || notification.name == Names::DISPOSE_ALL_POPUP) close();
    else handle(notification);
}

/// Makes the popup's logic mediator and shows the popup. The view must be in its slot already, where the logic mediator
/// looks for it.
void PopupMediator::add(const Ref<BaseObject>& view) {
    if (logic_.maker) LogicMediatorManager::instance().create(logic_.name, logic_.maker);
    uiManager().addPopup(view);
}

void PopupMediator::close() {
    if (logic_.maker) LogicMediatorManager::instance().removeMediator(logic_.name);
    closeView_();
    ended();
}

} // namespace qm
