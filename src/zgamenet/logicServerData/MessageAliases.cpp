/*
 * Fills this worker's alias table by running the add function of each message family on it.
 */
#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

void registerAliases() {
    using namespace messageAliases;
    // The loop deduces one pointer type, so each function needs the same signature. A new family
    // must be listed here too; declaring it in the header registers nothing.
    for (auto* add :
         {&addRoot,   &addHall,          &addRoom,      &addInvite,   &addBattleStart, &addLadder,       &addTeam,
          &addSquad,  &addCompetition,   &addChallenge, &addLogin,    &addLoginParams, &addPlayer,       &addGoods,
          &addStore,  &addWarehouse,     &addBuff,      &addProduce,  &addTask,        &addAchi,         &addActivity,
          &addVip,    &addShootingRange, &addChat,      &addFriend,   &addMail,        &addCommon,       &addChirp,
          &addBattle, &addHit,           &addPve,       &addSurvival, &addEvil,        &addBattleObjects})
        add(aliases());
}

} // namespace qm
