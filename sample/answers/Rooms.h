#pragma once
#include "sample/World.h"

namespace qm {
struct RoomInfo;
}

namespace qm::sample {

/// Opens the rooms of a hall's residents, unless they are open: those that wait, full and locked ones, and some that fight,
/// with and without room for late comers.
void furnish(World& world, int32_t channel, int32_t hall);
/// One resident more comes into each player's waiting room, up to three, and those who are there get ready.
void visitRooms(World& world);

Ref<RoomInfo> infoOf(const Room& room);

Room* roomOf(World& world, const Ref<Player>& player); // or none
void tellRoom(const World& world, int32_t id, const Value& message);
/// Its players wait for the next one.
void battleEnded(World& world, int32_t id);

/// A player is gone: his room goes on without him.
void leaveRoom(World& world, const Ref<Player>& player);

} // namespace qm::sample
