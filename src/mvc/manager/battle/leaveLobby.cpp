/*
 * Takes the player from the lobby to the battle state: mobile views are disposed of, scene and
 * game state are switched, and the desktop views are told to close.
 */
#include "mvc/manager/battle/leaveLobby.h"

#include "constants/GameStateConstants.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/MobileDisposeView.h"
#include "mvc/ui/UIManager.h"

namespace qm {

using Names = ApplicationConstants;

void leaveLobby() {
    MobileDisposeView::disposeView(UIManager::instance(), "");
    SceneStateConstants::setState(SceneStateConstants::BATTLE_STATE);
    QMGameEngine::s().gameState = GameStateConstants::BattleState;
    // `startRobotBattle` sends the same twelve names but ends with the loading screen instead of
    // closing all popups. A new lobby view that must not stay open behind a battle needs its name
    // in both lists.
    for (const char* screen : {Names::DISPOSE_LOAD_VIEW, Names::DISPOSE_PACKAGE_VIEW, Names::DISPOSE_TOPMENU_VIEW,
                               Names::DISPOSE_CONTAINER_VIEW, Names::DISPOSE_TALK_VIEW_NEW,
                               Names::DISPOSE_FRIEND_VIEW_NEW, Names::DISPOSE_INFO_VIEW, Names::DISPOSE_INVITE_VIEW,
                               Names::DISPOSE_SURVIVALREWARD_VIEW, Names::DISPOSE_WAREHOUSE_VIEW,
                               Names::DISPOSE_LADDER_SM_VIEW, Names::DISPOSE_LADDER_TM_VIEW, Names::DISPOSE_ALL_POPUP})
        ApplicationFacade::getInstance().sendNotification(screen);
}

} // namespace qm
