#pragma once
#include "sample/World.h"

namespace qm {
struct RoomInfo;
}

namespace qm::sample {

Ref<RoomInfo> infoOf(const Room& room);

Room* roomOf(World& world, const Ref<Player>& player); // or none
void tellRoom(const World& world, int32_t id, const Value& message);

// --- What somebody does in a room, and all there hear ------------------------------------------------------------
void comeIn(const World& world, Room& room, const Ref<Player>& player, int32_t side);
void takeSide(const World& world, const Room& room, const Ref<Player>& player, int32_t side);
void getReady(const World& world, const Room& room, const Ref<Player>& player, bool ready);
/// The room goes on without him; so does his battle.
void leaveRoom(World& world, const Ref<Player>& player);

// --- Its battle --------------------------------------------------------------------------------------------------
/// A guest who only came in while the others fight can still choose, and leave.
bool isFighting(const World& world, const Room& room, const Ref<Player>& player);
std::vector<Ref<Player>> fightersIn(const World& world, const Room& room);
/// While it runs.
void goToBattle(World& world, const Room& room, const Ref<Player>& player);
/// Its players wait for the next one.
void battleEnded(World& world, int32_t id);
/// For one whose client is back from a battle: it didn't listen before.
void tellWhoIsReady(World& world, const Ref<Player>& player);

} // namespace qm::sample
