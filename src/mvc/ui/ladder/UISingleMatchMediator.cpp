/*
 * Brings up the ladder's match screen for a single player and takes it down again. Showing first
 * asks the server for the player's standing; the answer closes the lobby's views, builds the
 * screen if there is none yet, starts its logic mediator and adds the screen to the container. The
 * screen is kept in the UI manager, while the ladder model holds the flags that decide how it
 * starts, such as `isMatching` and `lastBattle`. Weapon and role updates go to the existing
 * screen.
 */
#include "mvc/ui/ladder/UISingleMatchMediator.h"

#include "constants/GameStateConstants.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/ladder/LadderMediator.h"
#include "mvc/ui/ladder/MorvaneLadderSingleMatchView.h"
#include "mvc/ui/ladder/MorvaneLadderSingleRightView.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

std::vector<std::string> UISingleMatchMediator::listNotificationInterests() {
    return {Names::SHOW_LADDER_SM_VIEW, Names::DISPOSE_LADDER_SM_VIEW, Names::UPDATE_LADDER_WEAPON,
            Names::RESET_WAREHOUSE_ROLE};
}

void UISingleMatchMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_LADDER_SM_VIEW) return show();
    if (notification.name == Names::DISPOSE_LADDER_SM_VIEW) return dispose();
    // Without a screen, updates can be ignored: a new one is built from the warehouse's current
    // packages.
    const auto screen = uiManager().singleMatchView.as<MorvaneLadderSingleMatchView>();
    if (!screen) return;
    if (notification.name == Names::UPDATE_LADDER_WEAPON) screen->refreshWeapon(warehouseProxy()->packages);
    else screen->refresh();
}

void UISingleMatchMediator::show() {
    showBusy();
    warehouseProxy()->checkBombPackage();
    ladderProxy()->getPersonalMatchInfo(bind(this, &UISingleMatchMediator::standingCame));
}

/// Notes the current step, so that a report of an error in handling the server's message can name it.
static void at(const char* step) { ZNetManager::s().ServerMsgStackInfo = std::string("GlMInfRe.") + step; }

// Each step is noted with `at()` just before it runs. A new step needs its own note, or an error
// in it is put down to the step before.
void UISingleMatchMediator::standingCame(const Ref<GlMInfRe>& reply) {
    if (QMGameEngine::s().gameState == GameStateConstants::BattleState) return closeBusy(); // a battle has begun
    UIManager& ui = uiManager();
    at("RESET_CHATVIEW_VIESIBLE");
    sendNotification(Names::RESET_CHATVIEW_VIESIBLE, true);
    at("LADDER_SINGLE_MATCH_STATE");
    SceneStateConstants::setState(SceneStateConstants::LADDER_SINGLE_MATCH_STATE);
    for (const char* screen : {Names::DISPOSE_CHANNEL_VIEW, Names::DISPOSE_CHANNEL_SELECT, Names::DISPOSE_INVITE_VIEW,
                               Names::DISPOSE_ANNO_VIEW, Names::DISPOSE_LOAD_VIEW, Names::DISPOSE_LADDER_LEFT_VIEW}) {
        at(screen);
        sendNotification(screen);
    }
    at("newLadderSingleMatchView");
    if (!ui.singleMatchView) build(reply);
    // Read once, so that both uses below agree even if a step between them changes the model.
    const bool resumes = ladderProxy()->lastBattle;
    // The exchange sets the flag and yields its old value, so the check is sent on entering and
    // not again while the flag stands. A battle to resume skips the check but still sets the flag.
    if (!std::exchange(ladderProxy()->isInSingleMatchView, true) && !resumes)
        sendNotification(Names::CHECK_OVERDUED_WEAPON_IN_PACK);
    at("createMediator");
    LogicMediatorManager::instance().createMediator<LadderMediator>(LadderMediator::NAME);
    at("addChild");
    if (resumes) loginProxy()->enterLastBattle();
    if (ui.containerView) ui.containerView->add(ui.singleMatchView.as<DisplayObject>());
}

void UISingleMatchMediator::build(const Ref<GlMInfRe>& reply) {
    constexpr int32_t guideOverMatch = 9; // before this step, the guide starts a battle of its own instead of a match
    const Ref<LadderProxy> ladder = ladderProxy();
    const auto screen = make<MorvaneLadderSingleMatchView>(reply, warehouseProxy()->packages);
    screen->setPosition(places::FULL.x, places::FULL.y);
    uiManager().singleMatchView = screen;
    // A search already under way continues on the new screen, and takes precedence over the weapon
    // check that follows leaving a battle.
    if (ladder->isMatching) {
        at("startMatch");
        screen->startMatch(0);
    } else if (roomProxy()->quitFromBattle && !ladder->lastBattle) {
        sendNotification(Names::CHECK_BROKEN_WEAPON);
    }
    // The guide ignores the ladder's opening hours: a player at step 8 can press the button at any
    // time, one at step 9 only while the ladder is open.
    const bool guided = QMGameEngine::s().chaPlayer->tutorialStep < guideOverMatch;
    screen->right->btnMatch->setDisable(!guided && !ladder->isLadderOpenTime());
    if (ladder->isOpenKingWeaponBuy()) screen->right->showKingWeaponBuy();
}

void UISingleMatchMediator::dispose() {
    LogicMediatorManager::instance().removeMediator(LadderMediator::NAME);
    // The slot is emptied before the screen is destroyed, so code run by the destruction no longer
    // finds it. This method itself leaves `isInSingleMatchView` as it is.
    if (const auto screen = std::exchange(uiManager().singleMatchView, nullptr)) screen->destroy();
}

} // namespace qm
