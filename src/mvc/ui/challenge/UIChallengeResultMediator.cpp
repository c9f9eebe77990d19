#include "mvc/ui/challenge/UIChallengeResultMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/challenge/ChallengeResultView2.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "zgamenet/logicServerData/Challenge.h"

namespace qm {

using Names = ApplicationConstants;

std::vector<std::string> UIChallengeResultMediator::listNotificationInterests() {
    return {Names::SHOW_CHALLENGE_RESULT_VIEW, Names::DISPOSE_CHALLENGE_RESULT_VIEW};
}

void UIChallengeResultMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_CHALLENGE_RESULT_VIEW) showView(notification.body);
    else disposeView();
}

void UIChallengeResultMediator::showView(const Value& body) {
    Ref<ChallengeResultView2>& view = uiManager().challengeResultView;
    if (view) return;
    view = make<ChallengeResultView2>(body.at(0).as<ChallengeLevel>(), body.at(1).as<ChlgEndR>());
    uiManager().addPopup(view);
}

void UIChallengeResultMediator::disposeView() {
    ApplicationFacade::getInstance().removeMediator(NAME);
    const Ref<ChallengeResultView2> view = std::exchange(uiManager().challengeResultView, nullptr);
    if (!view) return;
    uiManager().removePopup(view);
    view->destroy();
}

} // namespace qm
