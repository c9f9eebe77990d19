#pragma once
#include "sample/World.h"

// Those without a client who live in the halls: in rooms of their own, and beside whoever opens one.
namespace qm::sample {

/// Opens the rooms of a hall's residents, unless they are open: those that wait, full and locked ones, and some that fight,
/// with and without room for late comers.
void furnish(World& world, int32_t channel, int32_t hall);
/// Such a room is as it was before any guest came.
void moveIn(World& world, Room& room);

/// Residents in players' rooms get ready, and one more comes into each that lacks some.
void visitRooms(World& world);

/// Each side gets as many as the fuller one has players, four at least, as far as there are places. Residents change sides
/// for it before a battle, and go, friends whom a player has invited as the last; so many at most come in, but none into
/// rooms with a password, nor into a battle that isn't open to late comers. Places are kept for guests who are about to enter.
void evenOut(World& world, Room& room, int32_t newcomers = 0, int32_t guests = 0);

/// Residents keep nobody out, but for rooms that are theirs alone.
bool isFull(const Room& room);

} // namespace qm::sample
