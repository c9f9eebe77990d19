/*
 * Defines the field tables of the player-list, friend and blacklist records and enters each record
 * in the alias table. The alias is independent of the C++ name, as with AddFriend and
 * "qm.net.AdFr", so a struct can be renamed while its string stays. A new record needs a line in
 * both places.
 */
#include "zgamenet/logicServerData/Friend.h"

#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(GetPlayers)
RECORD_TABLE(PlayerBroadcastRe)
RECORD_TABLE(PlayerBroadcastInfo)
RECORD_TABLE(AddFriend)
RECORD_TABLE(AddFriendRe)
RECORD_TABLE(SendAddFriend)
RECORD_TABLE(SendAddFriendRe)
RECORD_TABLE(RemoveFriend)
RECORD_TABLE(RemoveFriendRe)
RECORD_TABLE(AddBlack)
RECORD_TABLE(AddBlackRe)
RECORD_TABLE(RemoveBlack)
RECORD_TABLE(RemoveBlackRe)

void messageAliases::addFriend(AliasTable& table) {
    table.add<GetPlayers>("qm.net.Gpbs");
    table.add<PlayerBroadcastRe>("qm.net.PbsRe");
    table.add<PlayerBroadcastInfo>("qm.net.PbsInf");
    table.add<AddFriend>("qm.net.AdFr");
    table.add<AddFriendRe>("qm.net.AdFrRe");
    table.add<SendAddFriend>("qm.net.Sadd");
    table.add<SendAddFriendRe>("qm.net.SaddFRe");
    table.add<RemoveFriend>("qm.net.RmFr");
    table.add<RemoveFriendRe>("qm.net.RmFrRe");
    table.add<AddBlack>("qm.net.AdBl");
    table.add<AddBlackRe>("qm.net.AdBlRe");
    table.add<RemoveBlack>("qm.net.RmBl");
    table.add<RemoveBlackRe>("qm.net.RmBlRe");
}

} // namespace qm
