#pragma once
#include <cstdint>
#include <string_view>

namespace qm {

/// The slots of a weapon package, and the grades of weapons.
struct WeaponTypeConstants {
    static constexpr int32_t PRIMARY = 1, SECONDARY = 2, KNIFE = 3, BOMB = 4, C4 = 5;
    static constexpr int32_t WT_0 = 0, WT_1 = 1, WT_2 = 2, WT_3 = 3, WT_4 = 4, WT_5 = 5, WT_6 = 6, WT_7 = 7, WT_8 = 8,
                             WT_9 = 9, WT_10 = 10;
};

struct CharacterConstants {
    static constexpr int32_t TYPE_HUMAN = 1, TYPE_EVIL_CHILD = 2, TYPE_EVIL = 3, TYPE_ROBOT = 4;
    static constexpr int32_t MAX_EVIL_LEVEL = 10;
};

/// How a kill happened, as icons, statistics and texts name it.
struct KillTypeConstants {
    static constexpr std::string_view TYPE_HEADSHOT = "baotou";
    static constexpr std::string_view TYPE_CROSSWALL_HEADSHOT = "cqbaotou";
    static constexpr std::string_view TYPE_CROSSWALL_KILL = "cqjisha";
    static constexpr std::string_view TYPE_MELEE_KILL = "daosha";
    static constexpr std::string_view TYPE_GRENADE_KILL = "leisha";
    static constexpr std::string_view TYPE_FALLDEAD = "FallDead"; // also the weapon id of a fall
    static constexpr std::string_view TYPE_SUICIDE = "zisha";     // and of a hit on oneself
    static constexpr std::string_view TYPE_MONSTER_KILL = "monster";

    static constexpr int32_t QUALITY_NORMAL_KILL = 1, QUALITY_GOLDEN_HEADSHOT = 2, QUALITY_CROSSWALL_HEADSHOT = 3;
};

/// What keys switch on and off on the player's character.
struct ActionConstants {
    static constexpr std::string_view ACTION_NORMAL = "normal";   // fire
    static constexpr std::string_view ACTION_SPECIAL = "special"; // the weapon's second attack
    static constexpr std::string_view ACTION_RELOAD = "reload";
    static constexpr std::string_view ACTION_SKILL = "skill";
    static constexpr std::string_view ACTION_FORWARD = "forward";
    static constexpr std::string_view ACTION_BACKWARD = "backward";
    static constexpr std::string_view ACTION_LEFTWARD = "leftward";
    static constexpr std::string_view ACTION_RIGHTWARD = "rightward";
    static constexpr std::string_view ACTION_JUMP = "jump";
    static constexpr std::string_view ACTION_SQUAT = "squat";
    static constexpr std::string_view ACTION_SLOW = "slow";
};

/// The new player's battle against robots.
struct StartAIContants {
    static constexpr int32_t IS_START_AI = 4; // step of the guide behind it

    struct Statics {
        bool isInAI = false; // chat stays silent meanwhile
    };
    static Statics& s();
    static bool isStartedAI(); // the player is not past it
};

} // namespace qm
