#pragma once
#include "sample/World.h"

// Residents (the server's own players) in the halls: in rooms of their own, and in players' rooms.
namespace qm::sample {

/// Opens the residents' rooms of a hall, unless they are open. Some are waiting, full or locked, others are fighting,
/// and some of these are open to late comers.
void furnish(World& world, int32_t channel, int32_t hall);
/// Restores a residents' room to its first state, for when all guests have left.
void moveIn(World& world, Room& room);

/// Makes the residents in players' rooms ready, and adds one to each room that lacks some.
void visitRooms(World& world);

/// Fills up both sides with residents to the same size: as many people as the side with more players has, but at least
/// four, and at most half of the room's places. Surplus residents change sides (not during a battle) or leave, invited
/// friends last. At most `newcomers` residents come in, and none if the room has a password or its battle is closed to
/// late comers. `guests` places stay free for players about to enter.
void evenOut(World& world, Room& room, int32_t newcomers = 0, int32_t guests = 0);

/// Whether the room has no place for another player. Residents make way, except in rooms without any player.
bool isFull(const Room& room);

} // namespace qm::sample
