/*
 * Starts a battle against robots from data made up on the spot, without asking the server for a
 * room. It builds a room, fills it with the robots' list, stores both in `RoomProxy` and hands
 * them to `BattleByRoomCommand`. Then it switches the scene and game states to battle and notifies
 * the lobby's views to close.
 */
#include "mvc/manager/battle/RobotBattle.h"

#include "battle/render/manager/QMBattleInfoManager.h"
#include "config/LanManager.h"
#include "config/RoomConfig.h"
#include "constants/GameStateConstants.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/manager/battle/BattleByRoomCommand.h"
#include "mvc/manager/room/RoomModes.h"
#include "mvc/manager/room/RoomProxy.h"
#include "mvc/manager/tool/ToolProxy.h"
#include "mvc/manager/warehouse/model/WarehouseProxy.h"
#include "mvc/ui/MobileDisposeView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"

namespace qm {

using Names = ApplicationConstants;

template <class Model>
static Ref<Model> model() {
    return ApplicationFacade::getInstance().retrieveProxy(Model::NAME).template as<Model>();
}

// Builds a full room of twelve. The mode's id stays at the default of `RoomSetVO`, and both the
// mode's name and the map are derived from it, so they agree if that default changes.
static Ref<RoomVO> roomForTwelve() {
    constexpr int32_t map = 2;
    auto room = make<RoomVO>();
    room->id = room->hID = 1;
    room->fightType = RoomVO::LADDER;
    room->vip = -1;
    room->mode = make<RoomSetVO>();
    RoomSetVO& mode = *room->mode;
    mode.setModeName(RoomSetVO::modeNameByIndex(mode.modeId));
    mode.ownerName = LanManager::instance().getText("room_aimode_player1_name");
    mode.winRule = RoomSetVO::winRuleByIndex(0);
    mode.winTarget = 60;
    mode.totalTime = 600;
    mode.invincibleTime = static_cast<int32_t>(RoomConfig::instance().invincibleTime);
    mode.birthTime = 3;
    // Capacity and head count are set together: the room is full from the start.
    mode.playerNum = mode.currentPlayerNum = 12;
    mode.roomState = 2;
    mode.isAdd = true;
    // The map number is not used directly but goes through the mode, which decides what it stands
    // for.
    mode.map = mapOfMode(modeById(mode.modeId), map);
    return room;
}

void startRobotBattle() {
    MobileDisposeView::disposeView(UIManager::instance(), "");
    const Ref<RoomProxy> rooms = model<RoomProxy>();
    // Room and players go into the model first; the loop and `startGame` below read them from
    // there, so whoever asks `RoomProxy` sees the same battle.
    rooms->room = roomForTwelve();
    rooms->players = QMBattleInfoManager::productRobots();
    // The list holds the player himself as well as the robots. Only his entry gets the packages of
    // the warehouse, and it must have them before the list goes to `startGame`.
    for (const Ref<PlayerBattleVO>& player : rooms->players.getArray())
        if (player->player == QMGameEngine::s().chaPlayer) player->packages = model<WarehouseProxy>()->packages;
    BattleByRoomCommand::instance().startGame(rooms->room, rooms->players, model<ToolProxy>()->userToolData);
    rooms->quitFromBattle = true;
    SceneStateConstants::setState(SceneStateConstants::BATTLE_STATE);
    QMGameEngine::s().gameState = GameStateConstants::BattleState;
    // The loading screen's name stands last, so it is sent after those that close the lobby's
    // views.
    for (const char* screen :
         {Names::DISPOSE_LOAD_VIEW, Names::DISPOSE_PACKAGE_VIEW, Names::DISPOSE_TOPMENU_VIEW,
          Names::DISPOSE_CONTAINER_VIEW, Names::DISPOSE_TALK_VIEW_NEW, Names::DISPOSE_FRIEND_VIEW_NEW,
          Names::DISPOSE_INFO_VIEW, Names::DISPOSE_INVITE_VIEW, Names::DISPOSE_SURVIVALREWARD_VIEW,
          Names::DISPOSE_WAREHOUSE_VIEW, Names::DISPOSE_LADDER_SM_VIEW, Names::DISPOSE_LADDER_TM_VIEW,
          Names::SHOW_BATTLE_LOADING})
        ApplicationFacade::getInstance().sendNotification(screen);
}

} // namespace qm
