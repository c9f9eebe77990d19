/*
 * Makes the final switch from lobby to battle: it stops the room's timer, closes the lobby, shows
 * a loading screen and hands the room model's data to `BattleByRoomCommand`. The model's `room`
 * must be set by then, because its fight type chooses the loading screen.
 */
#include "mvc/models/battle/startBattle.h"

#include "battle/protocol/BattleByRoomCommand.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/battle/leaveLobby.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/vo/ladder/LadderBattleVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomVO.h"

namespace qm {

void startBattle(const Ref<ChallengeLevel>& challenge, const Ref<LadderBattleVO>& ladder) {
    const auto rooms = model<RoomProxy>();
    const auto settings = model<ToolProxy>();
    rooms->cleanTimer();
    // The home page stays open in a challenge: afterwards the list of stages opens over it again.
    leaveLobby(challenge ? "MobileHomeView" : "");
    const bool betweenClans = rooms->room->fightType == RoomVO::TEAM_BATTLE;
    // Sent after `leaveLobby`, so that none of the notifications which close the lobby can follow
    // the loading screen.
    sendNotification(betweenClans ? Names::SHOW_TEAM_BATTLE_LOADING : Names::SHOW_BATTLE_LOADING);
    BattleByRoomCommand::instance().startGame(rooms->room, rooms->players, settings->userToolData, challenge, ladder);
}

} // namespace qm
