/*
 * Emits the record tables for the room messages and pairs those with a body with their names under
 * "qm.net.". The C++ names are free to differ from these texts, so each add call is the one place
 * where the two are tied together. A new room message with fields needs both a RECORD_TABLE line
 * and an add call here.
 */
#include "zgamenet/logicServerData/Room.h"

#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

// Root.h supplies UserID, which Room.h only forward-declares although several records here refer
// to it.
RECORD_TABLE(JoinRoom)
RECORD_TABLE(JoinRoomReSelf)
RECORD_TABLE(JoinRoomReInfo)
RECORD_TABLE(PlayerInfo)
RECORD_TABLE(ObserverInfo)
RECORD_TABLE(JoinRoomReFailSelf)
RECORD_TABLE(JoinRoomBroadCast)
RECORD_TABLE(SetRoom)
RECORD_TABLE(SetRoomRe)
RECORD_TABLE(SetRoomReF)
RECORD_TABLE(SelectTeam)
RECORD_TABLE(SelectTeamRe)
RECORD_TABLE(SelectTeamReF)
RECORD_TABLE(PlayerPrepare)
RECORD_TABLE(PlayerPrepareRe)
RECORD_TABLE(PlayerPrepareReF)
RECORD_TABLE(KickPlayer)
RECORD_TABLE(KickPlayerReS)
RECORD_TABLE(KickPlayerReFail)
RECORD_TABLE(PlayerLeaveRoom)
RECORD_TABLE(PlayerLeaveRoomRe)
RECORD_TABLE(PlayerLeaveRoomReF)
RECORD_TABLE(BeginBattle)
RECORD_TABLE(BeginBattleReF)
RECORD_TABLE(BeginBattleReB)
RECORD_TABLE(PState)
RECORD_TABLE(JoinRoomBattleInfo)
RECORD_TABLE(JoinBattleReF)
RECORD_TABLE(JoinBattlReB)
RECORD_TABLE(RoomBattleOver)
RECORD_TABLE(BeginBattleRe)
RECORD_TABLE(JoinBattleReS)
RECORD_TABLE(BeginBattleInfo)

void messageAliases::addRoom(AliasTable& table) {
    // 31 names for 33 tables: PlayerLeaveRoom and BeginBattle are absent because those requests go
    // without a body.
    table.add<JoinRoom>("qm.net.EtrRm");
    table.add<JoinRoomReSelf>("qm.net.EtrRmReS");
    // The short names follow no strict rule, so none can be derived from its neighbour: this one
    // is EtrReRmI, while the reply above is EtrRmReS.
    table.add<JoinRoomReInfo>("qm.net.EtrReRmI");
    table.add<PlayerInfo>("qm.net.PIn");
    table.add<ObserverInfo>("qm.net.OIn");
    table.add<JoinRoomReFailSelf>("qm.net.EtrRmReF");
    table.add<JoinRoomBroadCast>("qm.net.EtrRmReB");
    table.add<SetRoom>("qm.net.StRm");
    table.add<SetRoomRe>("qm.net.StRmRe");
    table.add<SetRoomReF>("qm.net.StRmReF");
    table.add<SelectTeam>("qm.net.Chs");
    table.add<SelectTeamRe>("qm.net.ChsRe");
    table.add<SelectTeamReF>("qm.net.ChsReF");
    table.add<PlayerPrepare>("qm.net.Prp");
    table.add<PlayerPrepareRe>("qm.net.PrpRe");
    table.add<PlayerPrepareReF>("qm.net.PrpReF");
    table.add<KickPlayer>("qm.net.Kp");
    table.add<KickPlayerReS>("qm.net.KpReS");
    table.add<KickPlayerReFail>("qm.net.KpReF");
    table.add<PlayerLeaveRoomRe>("qm.net.LvRmRe");
    table.add<PlayerLeaveRoomReF>("qm.net.LvRmReF");
    table.add<BeginBattleReF>("qm.net.BgnReF");
    table.add<BeginBattleReB>("qm.net.BgnReB");
    table.add<PState>("qm.net.PState");
    table.add<JoinRoomBattleInfo>("qm.net.JnRoBI");
    table.add<JoinBattleReF>("qm.net.JBtlReF");
    table.add<JoinBattlReB>("qm.net.JBtlReB");
    table.add<RoomBattleOver>("qm.net.RmBtlOvr");
    table.add<BeginBattleRe>("qm.net.BgnRe");
    table.add<JoinBattleReS>("qm.net.JBtlReS");
    // Needs its own name although it is no message by itself: BeginBattleRe and JoinBattleReS
    // carry lists of it.
    table.add<BeginBattleInfo>("qm.net.BgnReI");
}

} // namespace qm
