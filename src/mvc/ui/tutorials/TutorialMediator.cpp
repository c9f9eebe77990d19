#include "mvc/ui/tutorials/TutorialMediator.h"

#include "battle/render/entry/RobotBattle.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/newGuide/GuideProxy.h"
#include "mvc/ui/tutorials/TutorialManager.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Sprite.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

std::vector<std::string> TutorialMediator::listNotificationInterests() {
    return {Names::GO_CHANNEL, Names::TUTORIAL_SET_STEP, Names::TUTORIAL_BATTLE_START, Names::STA_TUTORIAL_STEP,
            Names::INVITE_STEP};
}

void TutorialMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    const int32_t step = notification.body.toInt32();
    if (name == Names::GO_CHANNEL) {
        sendNotification(Names::MOBILE_SHOW_HOME_VIEW_AFTER_LOGIN);
        // The guide explains controls of the desktop lobby: there it goes on with the training course. In the mobile
        // lobby it ends.
        const int32_t next = uiManager().containerView ? TutorialManager::STEP_TRAIN : TutorialManager::STEP_FINISH;
        liftLayer();
        if (auto guide = TutorialManager::s().instance.lock()) guide->gotoStep(next);
    } else if (name == Names::TUTORIAL_SET_STEP) {
        guideProxy()->setGuide(step);
    } else if (name == Names::TUTORIAL_BATTLE_START) {
        if (!uiManager().singleMatchView) startRobotBattle(); // otherwise `LadderMediator` starts the battle
    } else if (name == Names::STA_TUTORIAL_STEP) {
        countOnce(Code::TUTORIAL_STEP, step);
    } else {
        countOnce(Code::INVITE_STEP, step);
    }
}

/// Moves the guide above the popups, because later steps point at controls in popups. While the player chose a name,
/// the guide lay below the popups, so that he could answer questions there.
void TutorialMediator::liftLayer() {
    const Ref<Sprite> layer = uiManager().tutorialLayer, above = UIManager::s().MARQUEE_CONTAINER;
    const Ref<Sprite> root = above->parent();
    if (!layer || !root) return;
    layer->leaveParent();
    root->addAt(layer, root->indexOf(above));
}

template <class Codes>
void TutorialMediator::countOnce(const Codes& codes, int32_t index) {
    if (index < 0 || static_cast<size_t>(index) >= codes.size() || !counted_.insert(index).second) return;
    RuntimeDataCollector::count(codes[static_cast<size_t>(index)],
                                PreLoader::s().InnerSID + "." + QMGameEngine::getDay());
}

} // namespace qm
