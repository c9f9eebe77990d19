#pragma once
#include <cstdint>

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

    static constexpr bool isEvil(int32_t type) { return type == TYPE_EVIL_CHILD || type == TYPE_EVIL; }
};

/// How a kill happened, as icons, statistics and texts name it.
struct KillTypeConstants {
    static constexpr const char* TYPE_HEADSHOT = "baotou";
    static constexpr const char* TYPE_CROSSWALL_HEADSHOT = "cqbaotou";
    static constexpr const char* TYPE_CROSSWALL_KILL = "cqjisha";
    static constexpr const char* TYPE_MELEE_KILL = "daosha";
    static constexpr const char* TYPE_GRENADE_KILL = "leisha";
    static constexpr const char* TYPE_FALLDEAD = "FallDead"; // also the weapon id of a fall
    static constexpr const char* TYPE_SUICIDE = "zisha";     // and of a hit on oneself
    static constexpr const char* TYPE_MONSTER_KILL = "monster";

    static constexpr int32_t QUALITY_NORMAL_KILL = 1, QUALITY_GOLDEN_HEADSHOT = 2, QUALITY_CROSSWALL_HEADSHOT = 3;
};

/// What keys switch on and off on the player's character.
struct ActionConstants {
    static constexpr const char* ACTION_NORMAL = "normal";   // fire
    static constexpr const char* ACTION_SPECIAL = "special"; // the weapon's second attack
    static constexpr const char* ACTION_RELOAD = "reload";
    static constexpr const char* ACTION_SKILL = "skill";
    static constexpr const char* ACTION_FORWARD = "forward";
    static constexpr const char* ACTION_BACKWARD = "backward";
    static constexpr const char* ACTION_LEFTWARD = "leftward";
    static constexpr const char* ACTION_RIGHTWARD = "rightward";
    static constexpr const char* ACTION_JUMP = "jump";
    static constexpr const char* ACTION_SQUAT = "squat";
    static constexpr const char* ACTION_SLOW = "slow";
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
