/*
 * Builds the record tables of the room invitation messages and enters each type in the alias table
 * under a short name, which is spelled out because it differs from the type name.
 */
#include "zgamenet/logicServerData/Invite.h"

#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(Invite)
RECORD_TABLE(InviteRe)
RECORD_TABLE(GetFriendList)
RECORD_TABLE(GetFriendListRe)
RECORD_TABLE(GetFriendListInfo)

void messageAliases::addInvite(AliasTable& table) {
    table.add<Invite>("qm.net.Inv");
    table.add<InviteRe>("qm.net.InvRe");
    table.add<GetFriendList>("qm.net.Gifs");
    table.add<GetFriendListRe>("qm.net.GifsRe");
    table.add<GetFriendListInfo>("qm.net.GifsInf");
}

} // namespace qm
