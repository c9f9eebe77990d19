#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace qm {

/// What the marquee tells of players.
struct BannerConstants {
    static constexpr int32_t VIP_BEGIN = 1, VIP_RENEW = 2, VIP_UPGRADE = 3;
    // Kills: by members and others, with weapons for paid currency and ordinary ones.
    static constexpr int32_t VIP_RMB_WEAPON_KILL = 4, VIP_NORMAL_WEAPON_KILL = 5;
    static constexpr int32_t NORMAL_PLAYER_RMB_WEAPON_KILL = 6, NORMAL_PLAYER_NORMAL_WEAPON_KILL = 7;
    static constexpr int32_t LEVEL_UP = 8, LADDER_LEVEL_UP = 9, WEAPON_LEVEL_UP = 10;
    static constexpr int32_t TEAM_WIN = 11;       // of a clan
    static constexpr int32_t SHOOTING_AWARD = 12; // of the shooting range

    static constexpr std::string_view COLOR_NAME = "#FFE036", COLOR_PROP = "#25F70F";

    /// A line as rich text; "" when there is nothing to tell. The value is a level, a goods id, an award's number ...
    static std::string getBannerText(int32_t kind, std::string_view name, std::string_view value);
};

} // namespace qm
