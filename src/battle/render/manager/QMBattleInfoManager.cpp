/*
 * Holds the render side's picture of one battle: its kind, the local player, the other players,
 * the monsters, the camera and the bomb. `init` builds it from the participants' data and `reset`
 * empties it again; since `init` clears neither players nor monsters, `reset` has to run between
 * two battles. In between, `updateMonsters` brings the monsters in line with each status list it
 * is given, while lookups by battle id search the players. The kind of battle is also kept in
 * `CurrentBattle`, and both copies change together.
 */
#include "battle/render/manager/QMBattleInfoManager.h"

#include "battle/protocol/CurrentBattle.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/render/model/QMRenderBomb.h"
#include "battle/render/model/QMRenderCamera.h"
#include "battle/render/model/QMRenderMonster.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "mvc/vo/ladder/LadderBattleVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

// --- From the start of a battle to its end -----------------------------------------------------------------------

/// The kind of battle: `initType` decides it, or for a room's battle the room's mode.
static int32_t battleTypeOf(int32_t initType, const Ref<RoomVO>& room) {
    using Init = BattleInitData;
    switch (initType) {
    case Init::INIT_CHALLENGE: return QMBattleInfoManager::BATTLE_CHALLENGE;
    case Init::INIT_ROBOT1:
    case Init::INIT_ROBOT2:
    case Init::INIT_ROBOT3: return QMBattleInfoManager::BATTLE_ROBOT;
    case Init::INIT_TRAIN: return QMBattleInfoManager::BATTLE_TRAIN;
    // A missing room or mode gives -1, which can't be confused with a room's mode, as those begin
    // at 0.
    default: return room && room->mode ? room->mode->modeIndex() : QMBattleInfoManager::BATTLE_UNKNOWN;
    }
}

void QMBattleInfoManager::init(int32_t initType, const Ref<RoomVO>& room, const Ref<LadderBattleVO>& ladder,
                               const HashMap<Ref<PlayerBattleVO>>& playerList) {
    CurrentBattle::s().battleType = battleType = battleTypeOf(initType, room);
    if (battleType == BATTLE_CHALLENGE && room && room->mode) room->mode->setModeName("Challenge");
    room_ = room;
    ladder_ = ladder;
    camera = make<QMRenderCamera>();
    bomb = make<QMRenderBomb>();
    const int32_t own = toInt32(ZNetManager::instance().selfBroadcastID());
    // The local player stays out of `netPlayers`, so code that needs everyone has to look at both.
    for (const Ref<PlayerBattleVO>& player : playerList.getArray())
        if (player->player->bID == own) localPlayer = make<QMRenderPlayer>(player, true);
        else addNetPlayer(player);
    curDirection = LEFT_NO_TOUCHED;
}

void QMBattleInfoManager::reset() {
    CurrentBattle::s().battleType = battleType = BATTLE_UNKNOWN;
    room_ = nullptr;
    ladder_ = nullptr;
    camera = nullptr;
    bomb = nullptr;
    localPlayer = nullptr;
    netPlayers.removeAll();
    monsters.clear();
    monstersPool_.clear();
    curAceBId.clear();
    curGrayAceBIds.clear();
}

bool QMBattleInfoManager::isOffline() const {
    return battleType == BATTLE_TRAIN || battleType == BATTLE_ROBOT || battleType == BATTLE_CHALLENGE;
}

// --- Players and monsters ----------------------------------------------------------------------------------------

void QMBattleInfoManager::addNetPlayer(const Ref<PlayerBattleVO>& vo) {
    netPlayers.push(vo->player->address, make<QMRenderPlayer>(vo));
}

void QMBattleInfoManager::removeNetPlayer(int32_t bID) {
    // The map is keyed by address, so the id is first resolved to a player, whose data holds the
    // key. An unknown id changes nothing.
    if (const Ref<QMRenderPlayer> player = getNetPlayerByBid(bID))
        netPlayers.remove(player->playerBattleVo->player->address);
}

Ref<QMRenderPlayer> QMBattleInfoManager::getNetPlayerByBid(int32_t bid) const {
    for (const std::string& address : netPlayers.keys())
        if (const Ref<QMRenderPlayer> player = netPlayers.getValue(address); player->bID() == bid) return player;
    return {};
}

Ref<QMRenderPlayer> QMBattleInfoManager::getPlayerByBid(int32_t bid) const {
    return localPlayer && localPlayer->bID() == bid ? localPlayer : getNetPlayerByBid(bid);
}

// Counts players with hp above 0, without the local one.
int32_t QMBattleInfoManager::getAliveNetPlayersNum() const {
    int32_t alive = 0;
    for (const std::string& address : netPlayers.keys()) alive += netPlayers.getValue(address)->hp > 0;
    return alive;
}

// Marks all monsters as gone, revives those in the list, then sweeps the rest into the pool. With
// monsters 1 and 2 and a list of 2 and 3, monster 2 is moved, 3 is added and 1 is pooled.
void QMBattleInfoManager::updateMonsters(const List<Ref<MonsterStatusData>>& status) {
    for (const auto& [bid, monster] : monsters) monster->alive = false;
    status.each([this](const Ref<MonsterStatusData>& told) {
        // `[]` inserts an empty entry for a new id, and the reference lets the code below fill it
        // in place. An id listed twice just overwrites its position.
        Ref<QMRenderMonster>& monster = monsters[told->bid];
        if (!monster && !monstersPool_.empty()) {
            monster = monstersPool_.back();
            monstersPool_.pop_back();
        }
        if (!monster) monster = make<QMRenderMonster>();
        monster->bID = told->bid;
        monster->x = told->x, monster->y = told->y, monster->z = told->z;
        monster->alive = true;
    });
    // Sweeping comes last, so an object freed here is reused by a later call at the earliest.
    std::erase_if(monsters, [this](const auto& entry) {
        if (entry.second->alive) return false;
        entry.second->bID = 0;
        monstersPool_.push_back(entry.second);
        return true;
    });
}

} // namespace qm
