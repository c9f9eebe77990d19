/*
 * Defines the field tables of the hall, room-list and relay-change records and enters all of them
 * in the alias table, including those that nothing here posts or acts on. Requests and replies
 * have separate aliases, so both directions of an exchange need their own line.
 */
#include "zgamenet/logicServerData/Hall.h"

#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(EnterHall)
RECORD_TABLE(EnterHallRe)
RECORD_TABLE(Refresh)
RECORD_TABLE(RefreshRe)
RECORD_TABLE(ConnectToZServer)
RECORD_TABLE(DisconnectZServer)
RECORD_TABLE(ChangeZServer)
RECORD_TABLE(ChangeZServerRe)
RECORD_TABLE(ListRoomRe)
RECORD_TABLE(RoomInfo)
RECORD_TABLE(FindRm)
RECORD_TABLE(FindRmRe)
RECORD_TABLE(CreateRoom)
RECORD_TABLE(CreateRoomRe)
RECORD_TABLE(LeaveHall)
RECORD_TABLE(LeaveHallRe)
RECORD_TABLE(CrmPlayerInfo)

void messageAliases::addHall(AliasTable& table) {
    table.add<EnterHall>("qm.net.EtrHl");
    table.add<EnterHallRe>("qm.net.EtrHlRe");
    table.add<Refresh>("qm.net.Refre");
    table.add<RefreshRe>("qm.net.RefreRe");
    table.add<ConnectToZServer>("qm.net.ConZ");
    table.add<DisconnectZServer>("qm.net.DisConZ");
    table.add<ChangeZServer>("qm.net.ChgZ");
    table.add<ChangeZServerRe>("qm.net.ChgZRe");
    table.add<ListRoomRe>("qm.net.LsRmRe");
    // Not a reply by itself: ListRoomRe holds a list of these and FindRmRe a single one.
    table.add<RoomInfo>("qm.net.RmIn");
    table.add<FindRm>("qm.net.FindRm");
    table.add<FindRmRe>("qm.net.FindRmRe");
    table.add<CreateRoom>("qm.net.CrtRm");
    table.add<CreateRoomRe>("qm.net.CrtRmRe");
    table.add<LeaveHall>("qm.net.LvHl");
    table.add<LeaveHallRe>("qm.net.LvHlRe");
    table.add<CrmPlayerInfo>("qm.net.PInf");
}

} // namespace qm
