#pragma once
#include <cstdint>

namespace qm {

/// Chat channels and their colours: texts for lines, numbers for input fields and tabs. The two may differ.
struct ChatConstants {
    static constexpr bool SILIAO_OPENED = true; // private chat

    static constexpr int32_t ALL = 1;                          // in a battle
    static constexpr int32_t TEAM = 2;                         // own side
    static constexpr int32_t JOIN_BATTLE = 3, EXIT_BATTLE = 4; // not used
    static constexpr int32_t SYS = 5;                          // made by the client
    static constexpr int32_t F_TEAM = 6;                       // clan
    static constexpr int32_t CURRENT = 7;                      // the channel that the player is in
    static constexpr int32_t WORLD = 8;
    static constexpr int32_t SILIAO = 9;        // private
    static constexpr int32_t R_SILIAO = 10;     // list of private chats
    static constexpr int32_t SYS_1 = 15;        // not used
    static constexpr int32_t SYS_SHOOTING = 16; // awards of the shooting range

    // --- In battles ----------------------------------------------------------------------------------------------
    static constexpr const char* BATTLE_ALL_COLOR = "#ffae45";
    static constexpr uint32_t BATTLE_ALL_COLOR_UINT = 0xE8A05A;
    static constexpr const char* BATTLE_TEAM_COLOR = "#508cfb";
    static constexpr uint32_t BATTLE_TEAM_COLOR_UINT = 0x79BCCA;
    static constexpr const char* BATTLE_SYS_COLOR = "#fb2b2b";
    static constexpr uint32_t BATTLE_SYS_COLOR_UINT = 0xFB1F02;
    static constexpr const char* BATTLE_SILIAO_COLOR = "#ffae45";
    static constexpr uint32_t BATTLE_SILIAO_COLOR_UINT = 0x8CEFA3;
    static constexpr const char* BATTLE_WORLD_COLOR = "#f826e2";
    static constexpr uint32_t BATTLE_WORLD_COLOR_UINT = 0xF826E2;
    static constexpr const char* MORVANE_BATTLE_CHAT_BOX_COLOR = "#56f359"; // note on players of the game-box

    // --- In the lobby --------------------------------------------------------------------------------------------
    static constexpr const char* CHAT_ALL_COLOR = "#fffbc2";
    static constexpr uint32_t CHAT_ALL_COLOR_UINT = 0xFFFBC2;
    static constexpr const char* CHAT_SILIAO_COLOR = "#ff4b34";
    static constexpr uint32_t CHAT_SILIAO_COLOR_UINT = 0xFF4B34;
    static constexpr const char* CHAT_CURRENT_COLOR = "#8cdbef";
    static constexpr uint32_t CHAT_CURRENT_COLOR_UINT = 0x8CDBEF;
    static constexpr const char* MORVANE_CHAT_ALL_COLOR = "#ffffff";
    static constexpr uint32_t MORVANE_CHAT_ALL_COLOR_UINT = 0xFFFFFF;
    static constexpr const char* MORVANE_CHAT_SILIAO_COLOR = "#f496e2";
    static constexpr uint32_t MORVANE_CHAT_SILIAO_COLOR_UINT = 0xF496E2;
    static constexpr const char* MORVANE_CHAT_CURRENT_COLOR = "#f2d446";
    static constexpr uint32_t MORVANE_CHAT_CURRENT_COLOR_UINT = 0xF2D446;
    static constexpr const char* MORVANE_CHAT_WORLD_COLOR = "#46e0f2";
    static constexpr uint32_t MORVANE_CHAT_WORLD_COLOR_UINT = 0x46E0F2;
    static constexpr const char* MORVANE_CHAT_TEAM_COLOR = "#7b46f2";
    static constexpr uint32_t MORVANE_CHAT_TEAM_COLOR_UINT = 0x7B46F2;
    static constexpr const char* MORVANE_CHAT_NAME_COLOR = "#a6f07a";
    static constexpr uint32_t MORVANE_CHAT_NAME_COLOR_UINT = 0xA6F07A;
    static constexpr const char* MORVANE_CHAT_BOX_COLOR = "#56f359";
};

} // namespace qm
