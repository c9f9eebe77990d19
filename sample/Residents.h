#pragma once
#include "sample/World.h"

// Those without a client who live in the halls: in rooms of their own, and beside whoever opens one.
namespace qm::sample {

/// Opens the rooms of a hall's residents, unless they are open: those that wait, full and locked ones, and some that fight,
/// with and without room for late comers.
void furnish(World& world, int32_t channel, int32_t hall);

/// One resident more comes into each player's room, until two stand on each side and nobody lacks an opponent; also into a
/// battle that others have left, if late comers may. Those who wait get ready. Rooms with a password stay without them.
void visitRooms(World& world);

/// A battle begins for these: residents go with them, and who is missing comes in at once.
void joinIn(World& world, Room& room, std::vector<Ref<Player>>& fighters);

/// Where few stand. Before a battle only: nobody changes sides in it.
void evenOut(const World& world, const Room& room, const std::vector<Ref<Player>>& those);

/// A player comes to a side of these: a resident goes who is one too many there then, or any when the room is full.
void makeWay(World& world, const Room& room, const std::vector<Ref<Player>>& those, int32_t side);
/// As many go as there are too many.
void keepTo(World& world, const Room& room, int32_t places);

/// Residents keep nobody out, but for rooms that are theirs alone.
bool isFull(const Room& room);

} // namespace qm::sample
