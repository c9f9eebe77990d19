#include "mvc/ui/tutorials/TutorialMediator.h"

#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/manager/newGuide/GuideProxy.h"
#include "mvc/ui/tutorials/TutorialManager.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

using Names = ApplicationConstants;

std::vector<std::string> TutorialMediator::listNotificationInterests() {
    return {Names::GO_CHANNEL, Names::TUTORIAL_SET_STEP, Names::STA_TUTORIAL_STEP, Names::INVITE_STEP};
}

void TutorialMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    const int32_t step = notification.body.toInt32();
    if (name == Names::GO_CHANNEL) {
        sendNotification(Names::MOBILE_SHOW_HOME_VIEW_AFTER_LOGIN);
        if (auto guide = TutorialManager::s().instance.lock()) guide->gotoStep(TutorialManager::STEP_FINISH);
    } else if (name == Names::TUTORIAL_SET_STEP) {
        guideProxy()->setGuide(step);
    } else if (name == Names::STA_TUTORIAL_STEP) {
        countOnce(Code::TUTORIAL_STEP, step);
    } else {
        countOnce(Code::INVITE_STEP, step);
    }
}

template <class Codes>
void TutorialMediator::countOnce(const Codes& codes, int32_t index) {
    if (index < 0 || static_cast<size_t>(index) >= codes.size() || !counted_.insert(index).second) return;
    RuntimeDataCollector::count(codes[static_cast<size_t>(index)],
                                PreLoader::s().InnerSID + "." + QMGameEngine::getDay());
}

} // namespace qm
