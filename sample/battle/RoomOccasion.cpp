/*
 * Links a battle to the room it was started from: the room's mode decides which kind of record the
 * battle counts for, and calls to players, departures and the end of the battle are passed on
 * through `world_`.
 */
#include "sample/battle/RoomOccasion.h"

#include "mvc/vo/room/RoomMode.h"
#include "sample/answers/Rooms.h"
#include "sample/battle/Battle.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Room.h"

namespace qm::sample {

static int32_t kindOf(const CreateRoom& settings) {
    switch (settings.mN) {
    case RoomMode::SURVIVAL: return BattleRecord::Life;
    case RoomMode::INFECTION:
    case RoomMode::INFECTION_VARIANT: return BattleRecord::Evil;
    // Modes without a case above count as `Free`.
    default: return BattleRecord::Free;
    }
}

RoomOccasion::RoomOccasion(World& world, const Room& room)
    : Occasion(room.id, kindOf(*room.settings), room.settings), world_(world) {
    rebirth = room.rebirth;
}

void RoomOccasion::call(const Ref<Player>& player, int32_t entry, bool /*again*/) {
    // A repeated call sends the same notice as the first one.
    Ref<JoinRoomBattleInfo> notice = make<JoinRoomBattleInfo>();
    notice->a = entry;
    world_.push(player, notice);
}

void RoomOccasion::left(const Fighter& fighter) {
    Ref<QuitBattle> back = make<QuitBattle>();
    back->bID = fighter.player->battleId();
    tellRoom(world_, id, back);
}

void RoomOccasion::ended() { battleEnded(world_, id); }

} // namespace qm::sample
