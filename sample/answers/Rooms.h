#pragma once
#include "sample/World.h"

namespace qm {
struct RoomInfo;
}

namespace qm::sample {

Ref<RoomInfo> infoOf(const Room& room);

Room* roomOf(World& world, const Ref<Player>& player); // null if the player is in no room
void tellRoom(const World& world, int32_t id, const Value& message);

// --- Actions in a room, told to everybody there ------------------------------------------------------------------
void comeIn(const World& world, Room& room, const Ref<Player>& player, int32_t side);
void takeSide(const World& world, const Room& room, const Ref<Player>& player, int32_t side);
void getReady(const World& world, const Room& room, const Ref<Player>& player, bool ready);
/// Takes a player out of his room and its battle. If he was the host, the next real player succeeds him. When the last
/// real player has left, the room closes, unless residents (the server's own players) opened it.
void leaveRoom(World& world, const Ref<Player>& player);

// --- A room's battle ---------------------------------------------------------------------------------------------
/// Whether the player takes part in the room's battle. Guests who came during it can still change sides, and leave.
bool isFighting(const World& world, const Room& room, const Ref<Player>& player);
std::vector<Ref<Player>> fightersIn(const World& world, const Room& room);
/// Sends a player into the battle that the room is fighting.
void goToBattle(World& world, const Room& room, const Ref<Player>& player);
/// Sets the room back to waiting.
void battleEnded(World& world, int32_t id);
/// Tells a player after a battle which others in his room are ready: his client ignores such messages during battles.
void tellWhoIsReady(World& world, const Ref<Player>& player);

} // namespace qm::sample
