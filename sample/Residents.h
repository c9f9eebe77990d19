#pragma once
#include "sample/World.h"

// Residents (the server's own players) in the halls: in rooms of their own, and in players' rooms.
namespace qm::sample {

/// Opens the residents' rooms of a hall, unless they are open. Some are waiting, full or locked, others are fighting,
/// and some of these are open to latecomers.
void furnish(World& world, int32_t channel, int32_t hall);
/// Restores a residents' room to its first state, for when all guests have left.
void moveIn(World& world, Room& room);

/// Makes the residents in players' rooms ready. Then evens out the sides, adding at most one resident to each room.
void visitRooms(World& world);

/// Evens out the sides of a room by adding or removing residents. Both sides get as many members as the larger one has
/// players, but at least four, and at most half of the room's places. Invited residents count as players here. Surplus
/// residents change sides (not during a battle) or leave, invited ones last.
///
/// At most `newcomers` residents come in, and none if the room has a password or its battle is closed to latecomers.
/// `guests` places stay free for players about to enter.
void evenOut(World& world, Room& room, int32_t newcomers = 0, int32_t guests = 0);

/// Whether the room has no place for another player. In rooms with real players, residents don't count, because they
/// leave to make room.
bool isFull(const Room& room);

} // namespace qm::sample
