#pragma once
#include "sample/World.h"

namespace qm {
struct RoomInfo;
}

namespace qm::sample {

/// Opens the rooms of a hall's residents, unless they are open: one that waits, one that is full and locked, and one that
/// fights behind closed doors.
void furnish(World& world, int32_t channel, int32_t hall);

Ref<RoomInfo> infoOf(const Room& room);

/// A player is gone: his room goes on without him.
void leaveRoom(World& world, const Ref<Player>& player);

} // namespace qm::sample
