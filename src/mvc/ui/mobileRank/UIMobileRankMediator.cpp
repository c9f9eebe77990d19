#include "mvc/ui/mobileRank/UIMobileRankMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/manager/LogicMediatorManager.h"
#include "mvc/manager/top/TopMediator.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/mobileRank/MobileRankView.h"

namespace qm {

using Names = ApplicationConstants;

std::vector<std::string> UIMobileRankMediator::listNotificationInterests() {
    return {Names::MOBILE_SHOW_RANK_VIEW, Names::MOBILE_DISPOSE_RANK_VIEW};
}

void UIMobileRankMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::MOBILE_SHOW_RANK_VIEW) showView();
    else disposeView();
}

void UIMobileRankMediator::showView() {
    sendNotification(Names::SHOW_LOAD_VIEW);
    Ref<MobileRankView>& view = uiManager().mobileRankView;
    if (!view) view = make<MobileRankView>();
    LogicMediatorManager::instance().createMediator<TopMediator>(TopMediator::NAME);
    // Before the first request, which has the indicator for itself: a reply does not tell which request it answers, so
    // no second one may be made while it runs.
    sendNotification(Names::DISPOSE_LOAD_VIEW);
    view->initRankData();
    uiManager().addPopup(view);
}

void UIMobileRankMediator::disposeView() {
    LogicMediatorManager::instance().removeMediator(TopMediator::NAME);
    const Ref<MobileRankView> view = std::exchange(uiManager().mobileRankView, {});
    if (!view) return;
    uiManager().removePopup(view);
    view->destroy();
}

} // namespace qm
