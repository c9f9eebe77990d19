/*
 * Declares the single entry point that registers the wire names of the messages, and the functions
 * behind it, one for each message family. Each family's source file defines its own function next
 * to its field tables, and registerAliases() calls them all with the same table.
 */
#pragma once
#include "platform/data/Aliases.h"

namespace qm {

/// Makes this worker's codec know the server's messages by the names under which they travel.
void registerAliases();

// What each family adds.
namespace messageAliases {
// A family added here also needs its place in the list in registerAliases().
void addRoot(AliasTable& table);
void addHall(AliasTable& table);
void addRoom(AliasTable& table);
void addInvite(AliasTable& table);
void addBattleStart(AliasTable& table);
void addLadder(AliasTable& table);
void addTeam(AliasTable& table);
void addSquad(AliasTable& table);
void addCompetition(AliasTable& table);
void addChallenge(AliasTable& table);
void addLogin(AliasTable& table);
// Kept apart from addLogin: these records travel inside the `s` value of PlayerLogin.
void addLoginParams(AliasTable& table);
void addPlayer(AliasTable& table);
void addGoods(AliasTable& table);
void addStore(AliasTable& table);
void addWarehouse(AliasTable& table);
void addBuff(AliasTable& table);
void addProduce(AliasTable& table);
void addTask(AliasTable& table);
void addAchi(AliasTable& table);
void addActivity(AliasTable& table);
void addVip(AliasTable& table);
void addShootingRange(AliasTable& table);
void addChat(AliasTable& table);
void addFriend(AliasTable& table);
void addMail(AliasTable& table);
void addCommon(AliasTable& table);
void addChirp(AliasTable& table);
void addBattle(AliasTable& table);
void addHit(AliasTable& table);
void addPve(AliasTable& table);
void addSurvival(AliasTable& table);
void addEvil(AliasTable& table);
void addBattleObjects(AliasTable& table);
} // namespace messageAliases

} // namespace qm
