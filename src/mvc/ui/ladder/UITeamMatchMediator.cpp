/*
 * Brings up a ladder team's match screen, keeps its weapons current and takes it down again. It
 * doesn't wait for the server: the screen is built at once from the team players, packages, room
 * and choice of map and mode that the models hold. Showing sets the scene state, closes other
 * views, builds the screen if needed, and then starts its logic mediator and adds the screen to
 * the container.
 */
#include "mvc/ui/ladder/UITeamMatchMediator.h"

#include "constants/SceneStateConstants.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/ladder/LadderMediator.h"
#include "mvc/ui/ladder/MorvaneLadderTeamMatchView.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

std::vector<std::string> UITeamMatchMediator::listNotificationInterests() {
    return {Names::SHOW_LADDER_TM_VIEW, Names::DISPOSE_LADDER_TM_VIEW, Names::UPDATE_LADDER_WEAPON};
}

void UITeamMatchMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_LADDER_TM_VIEW) return show();
    if (notification.name == Names::DISPOSE_LADDER_TM_VIEW) return dispose();
    // Only the weapon update is left at this point; without a screen it has no effect.
    if (const auto screen = uiManager().teamMatchView.as<MorvaneLadderTeamMatchView>())
        screen->refreshWeapon(warehouseProxy()->packages);
}

void UITeamMatchMediator::show() {
    UIManager& ui = uiManager();
    warehouseProxy()->checkBombPackage();
    // The matching `DISPOSE_LOAD_VIEW` is in the list below and must stay after this line, or the
    // loading sign would remain over the new screen.
    sendNotification(Names::SHOW_LOAD_VIEW);
    sendNotification(Names::RESET_CHATVIEW_VIESIBLE, true);
    SceneStateConstants::setState(SceneStateConstants::LADDER_TEAM_MATCH_STATE);
    sendNotifications({Names::DISPOSE_CHANNEL_VIEW, Names::DISPOSE_INVITE_VIEW, Names::DISPOSE_ANNO_VIEW,
                       Names::DISPOSE_LOAD_VIEW, Names::DISPOSE_LADDER_LEFT_VIEW, Names::DISPOSE_LD_WP_UP_VIEW,
                       Names::DISPOSE_LD_DETAIL_VIEW, Names::DISPOSE_LD_RULE_VIEW, Names::DISPOSE_RENE_LIST_VIEW,
                       Names::DISPOSE_ACT, Names::REFRESH_BTN});
    SceneStateConstants::setFuState(0);
    if (!ui.teamMatchView) build();
    // The flag's old value decides: showing the screen again while it is still set doesn't repeat
    // the check.
    if (!std::exchange(ladderProxy()->isInTeamMatchView, true)) sendNotification(Names::CHECK_OVERDUED_WEAPON_IN_PACK);
    LogicMediatorManager::instance().createMediator<LadderMediator>(LadderMediator::NAME);
    if (ui.containerView) ui.containerView->add(ui.teamMatchView.as<DisplayObject>());
}

void UITeamMatchMediator::build() {
    const auto screen =
        make<MorvaneLadderTeamMatchView>(ladderProxy()->teamPlayers, warehouseProxy()->packages, roomProxy()->room);
    screen->setPosition(places::FULL.x, places::FULL.y);
    uiManager().teamMatchView = screen;
    // The choice may be empty; the screen then keeps the map and mode it was built with. Otherwise
    // a host's screen is reset, and a member's takes over the recorded values.
    if (const Ref<LCgTmBc>& choice = ladderProxy()->teamChoice) {
        if (roomProxy()->room->isHost) screen->resetModeMap(true, true); // the player has become the leader meanwhile
        else screen->setModeMap(choice->map, choice->mode);
    }
    // The weapon check is sent only if no match is being sought and the player has come out of a
    // battle.
    if (ladderProxy()->isMatching) screen->startMatch(0);
    else if (roomProxy()->quitFromBattle) sendNotification(Names::CHECK_BROKEN_WEAPON);
}

void UITeamMatchMediator::dispose() {
    // The single player's screen registers its logic under this same name, so disposing of either
    // screen removes the mediator for both. When switching between them, dispose of the old screen
    // before showing the new one.
    LogicMediatorManager::instance().removeMediator(LadderMediator::NAME);
    if (const auto screen = std::exchange(uiManager().teamMatchView, nullptr)) screen->destroy();
}

} // namespace qm
