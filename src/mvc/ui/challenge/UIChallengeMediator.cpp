#include "mvc/ui/challenge/UIChallengeMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/manager/LogicMediatorManager.h"
#include "mvc/manager/challenge/ChallengeMediator.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/challenge/ChallengeView2.h"

namespace qm {

using Names = ApplicationConstants;

std::vector<std::string> UIChallengeMediator::listNotificationInterests() {
    return {Names::SHOW_CHALLENGE_VIEW, Names::DISPOSE_CHALLENGE_VIEW};
}

void UIChallengeMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_CHALLENGE_VIEW) showView();
    else disposeView();
}

void UIChallengeMediator::showView() {
    Ref<ChallengeView2>& view = uiManager().challengeView;
    if (view) return;
    sendNotification(Names::SHOW_LOAD_VIEW);
    view = make<ChallengeView2>();
    LogicMediatorManager::instance().createMediator<ChallengeMediator>(ChallengeMediator::NAME);
    uiManager().addPopup(view);
    sendNotification(Names::INIT_CHALLENGE_DATA);
}

void UIChallengeMediator::disposeView() {
    LogicMediatorManager::instance().removeMediator(ChallengeMediator::NAME);
    const Ref<ChallengeView2> view = std::exchange(uiManager().challengeView, nullptr);
    if (!view) return;
    uiManager().removePopup(view);
    view->destroy();
}

} // namespace qm
