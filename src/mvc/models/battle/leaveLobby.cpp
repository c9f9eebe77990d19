/*
 * Clears the lobby off the screen in widening steps, by notifications that tell views to dispose
 * of themselves. `closePages` handles the mobile pages and `closeScreens` the desktop screens;
 * `closeLobby` combines both and removes the frame too. `leaveLobby` adds the change of state that
 * makes the client count as in battle. A new lobby view has to be entered in the fitting list, or
 * nothing here closes it.
 */
#include "mvc/models/battle/leaveLobby.h"

#include "constants/GameStateConstants.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/ScreenSide.h"

namespace qm {

// `stays` must equal a name in the table exactly; note that "StorageView" lacks the prefix of the
// others. "MobileHomeView" spares the home page and closes the other six, while the default ""
// matches no entry and closes all seven.
void closePages(std::string_view stays) {
    constexpr struct {
        std::string_view view;
        const char* dispose;
    } pages[] = {
        {"MobileFreeModelView", Names::MOBILE_DISPOSE_FREE_MODEL_VIEW},
        {"MobileHomeView", Names::MOBILE_DISPOSE_HOME_VIEW},
        {"MobileStoreView", Names::MOBILE_DISPOSE_STORE_VIEW},
        {"MobileChannelView", Names::MOBILE_DISPOSE_CHANNEL_VIEW},
        {"MobilePlayerListView", Names::MOBILE_DISPOSE_PLAYERLIST_VIEW},
        {"StorageView", Names::MOBILE_DISPOSE_STORAGE_VIEW},
        {"MobilePersonView", Names::MOBILE_DISPOSE_PERSON_VIEW},
    };
    for (const auto& page : pages)
        if (page.view != stays) sendNotification(page.dispose);
}

// Also serves `leaveAllElse`, after which the player is still in the lobby. Views of the frame,
// such as the top menu and the chat, therefore belong in `closeLobby`: listed here, they would
// vanish when he merely accepts an invitation.
void closeScreens() {
    sendNotifications({Names::DISPOSE_LOAD_VIEW,
                       Names::DISPOSE_CHANNEL_SELECT,
                       Names::DISPOSE_CHANNEL_VIEW,
                       Names::DISPOSE_ANNO_VIEW,
                       Names::DISPOSE_BROWSER_PROMPT_VIEW,
                       Names::DISPOSE_LADDER_LEFT_VIEW,
                       Names::DISPOSE_HALL_VIEW,
                       Names::DISPOSE_PACKAGE_VIEW,
                       Names::DISPOSE_CHALLENGE_VIEW,
                       Names::DISPOSE_ROOM_INFO_VIEW,
                       Names::DISPOSE_ROOM_VIEW,
                       Names::DISPOSE_INFO_VIEW,
                       Names::DISPOSE_INVITE_VIEW,
                       Names::DISPOSE_RECEIVE_INVITE_VIEW,
                       Names::DISPOSE_SURVIVALREWARD_VIEW,
                       Names::DISPOSE_SURVIVALBOX_VIEW,
                       Names::DISPOSE_TASK_VIEW,
                       Names::DISPOSE_TASK_TIP,
                       Names::DISPOSE_ACT_VIEW,
                       Names::DISPOSE_ACHI_VIEW,
                       Names::DISPOSE_SET_VIEW,
                       Names::DISPOSE_TOP_VIEW,
                       Names::DISPOSE_WAREHOUSE_VIEW,
                       Names::DISPOSE_STORE_VIEW,
                       Names::DISPOSE_RESULT_VIEW,
                       Names::DISPOSE_LADDER_RESULT_VIEW,
                       Names::DISPOSE_TEAM_ANN_VIEW,
                       Names::DISPOSE_TEAM_APPLY_VIEW,
                       Names::DISPOSE_TEAM_MANAGE_VIEW,
                       Names::DISPOSE_TEAM_VIEW,
                       Names::DISPOSE_CREATE_TEAM_VIEW,
                       Names::DISPOSE_TEAM_EXTEND_VIEW,
                       Names::DISPOSE_TEAM_INVITE_POPUP,
                       Names::DISPOSE_RACE_VIEW,
                       Names::DISPOSE_LD_DETAIL_VIEW,
                       Names::DISPOSE_LD_RULE_VIEW,
                       Names::DISPOSE_LD_WP_UP_VIEW,
                       Names::DISPOSE_LADDER_SM_VIEW,
                       Names::DISPOSE_LADDER_TM_VIEW,
                       Names::DISPOSE_FRIEND_TIP,
                       Names::DISPOSE_ALL_POPUP,
                       Names::DISPOSE_ALERT_WINDOW,
                       Names::DISPOSE_RACE_RESULT_VIEW,
                       Names::DISPOSE_TEAM_BATTLE_ROOM_VIEW});
    SceneStateConstants::setFuState(0); // else chat and friends, which the store folds, would stay folded
    sendNotification(Names::MENU_STATUS, false);
}

// Changes neither the scene state nor the game state, unlike `leaveLobby`. The frame goes last,
// after the pages and screens that it surrounds.
void closeLobby(std::string_view stays) {
    closePages(stays);
    closeScreens();
    sendNotifications({Names::DISPOSE_TOPMENU_VIEW, Names::DISPOSE_CONTAINER_VIEW, Names::DISPOSE_FANDC_VIEW,
                       Names::DISPOSE_TALK_VIEW, Names::DISPOSE_TALK_VIEW_NEW, Names::DISPOSE_RACE_WAITING_BATTLE,
                       Names::DISPOSE_FRIEND_POPUP, Names::DISPOSE_FRIEND_VIEW_NEW});
}

void leaveLobby(std::string_view stays) {
    // Both states change before the first view closes, so code that runs during the closing
    // already sees the battle. The scene state also decides which scene `ChatProxy` writes into
    // the player's lines, and the game state silences its system lines until the result is shown.
    SceneStateConstants::setState(SceneStateConstants::BATTLE_STATE);
    QMGameEngine::s().gameState = GameStateConstants::BattleState;
    closeLobby(stays);
    lockLobby(false);
}

} // namespace qm
