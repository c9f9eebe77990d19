#pragma once
#include <cstdint>

namespace qm {

/// What is played in a room, by its number on the wire. `RoomSetVO` knows the modes' names and kinds.
struct RoomMode {
    enum : int32_t {
        TEAM,
        KNIFE,
        BOMB,
        SNIPER,
        GRENADE,
        PERSONAL,
        SURVIVAL,
        PISTOL,
        INFECTION,
        PERSONAL_SNIPER,
        PERSONAL_PISTOL,
        DUEL,
        DUEL_PISTOL,
        DUEL_KNIFE,
        INFECTION_VARIANT
    };
};

/// What decides a battle, by its number on the wire.
struct WinRule {
    enum : int32_t { KILLS, TIME, ROUNDS, SURVIVAL_EASY, SURVIVAL_NORMAL, SURVIVAL_HARD };
};

} // namespace qm
