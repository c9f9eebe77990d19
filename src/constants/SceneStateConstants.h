#pragma once
#include <cstdint>

namespace qm {

/// Where in the lobby the player is: the main scene, and an overlay above it. Chat and friend panel hear of every
/// change before the setter returns, also when the same id is set again.
struct SceneStateConstants {
    static constexpr int32_t HALL_STATE = 1, ROOM_STATE = 2, LOGIN_STATE = 3;
    static constexpr int32_t WAREHOUSE_STATE = 4, STORE_STATE = 5; // overlays, as is TEAM_STATE
    static constexpr int32_t CHANNEL_STATE = 7;
    static constexpr int32_t BATTLE_STATE = 8;
    static constexpr int32_t LADDER_SINGLE_MATCH_STATE = 9, LADDER_TEAM_MATCH_STATE = 10;
    static constexpr int32_t CHANNEL_SELECT_STATE = 11;
    static constexpr int32_t TEAM_STATE = 12;
    static constexpr int32_t RACE_STATE = 13;
    static constexpr int32_t TEAM_BATTLE_HALL_STATE = 14, TEAM_BATTLE_ROOM_STATE = 15, TEAM_BATTLE_SELECT_STATE = 16;
    static constexpr int32_t MOBILE_HOME_STATE = 17, MOBILE_FREE_MODEL_STATE = 18, MOBILE_CHANNEL_STATE = 19,
                             MOBILE_ROOM_STATE = 20, MOBILE_STORAGE_STATE = 21, MOBILE_STORE_STATE = 22;

    static int32_t state(); // 0: no scene yet
    static void setState(int32_t scene);
    static int32_t fuState(); // 0: no overlay
    static void setFuState(int32_t overlay);
    static int32_t sceneChanges(); // how often the scene or the overlay has changed
};

} // namespace qm
