/*
 * Builds a full room and its players on the client, puts both into RoomProxy and starts the
 * battle. startBattle() takes no arguments, so RoomProxy has to be filled before it is called.
 */
#include "battle/render/entry/RobotBattle.h"

#include "battle/render/manager/QMBattleInfoManager.h"
#include "config/LanManager.h"
#include "config/RoomConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/battle/startBattle.h"
#include "mvc/models/room/RoomModes.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"

namespace qm {

static Ref<RoomVO> roomForTwelve() {
    constexpr int32_t map = 2;
    auto room = make<RoomVO>();
    room->id = room->hID = 1;
    room->fightType = RoomVO::LADDER;
    room->vip = -1;
    room->mode = make<RoomSetVO>();
    RoomSetVO& mode = *room->mode;
    // modeId is not set here, so the name and the map below both follow the mode that a new
    // RoomSetVO starts with.
    mode.setModeName(RoomSetVO::modeNameByIndex(mode.modeId));
    mode.ownerName = text("room_aimode_player1_name");
    mode.winRule = RoomSetVO::winRuleByIndex(0);
    mode.winTarget = 60;
    mode.totalTime = 600;
    mode.invincibleTime = static_cast<int32_t>(RoomConfig::instance().invincibleTime);
    mode.birthTime = 3;
    // Both counts are equal, so the room is full from the start.
    mode.playerNum = mode.currentPlayerNum = 12;
    mode.roomState = 2;
    mode.isAdd = true;
    mode.map = mapOfMode(modeById(mode.modeId), map);
    return room;
}

void startRobotBattle() {
    const Ref<RoomProxy> rooms = model<RoomProxy>();
    rooms->room = roomForTwelve();
    rooms->players = QMBattleInfoManager::productRobots();
    // The player's own entry is found by comparing pointers with chaPlayer. Only it gets the
    // warehouse packages; the robots keep those from productRobots().
    for (const Ref<PlayerBattleVO>& player : rooms->players.getArray())
        if (player->player == QMGameEngine::s().chaPlayer) player->packages = model<WarehouseProxy>()->packages;
    rooms->quitFromBattle = true;
    startBattle();
}

} // namespace qm
