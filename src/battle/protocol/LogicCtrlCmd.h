/*
 * Pairs the number of a command with its payload, so that one list in a `LogicCmdBundle` can carry
 * commands of every kind. The receiver has to look at `type` before it can tell what `data` holds.
 */
#pragma once
#include "platform/data/Record.h"

namespace qm {

/// What the render side tells the logic worker, besides input and the server's messages.
struct LogicCtrlCmd : Record {
    // The numbers run from 0 to 51 without a gap, and 601 stands apart. They travel as the plain
    // `type`, so sender and receiver must agree on them: a new command needs a number not yet
    // taken, and renumbering one changes what its messages mean.
    static constexpr int32_t TYPE_UNDEFINED = 0, TYPE_SERVER_CONFIG_DATA = 1, TYPE_VERSION_CONFIG_DATA = 2,
                             TYPE_PROP_CONFIG_DATA = 3, TYPE_ANIM_CONFIG_DATA = 4, TYPE_MONSTER_CONFIG_DATA = 5,
                             TYPE_ROOM_CONFIG_DATA = 6, TYPE_CHALLENGE_CONFIG_DATA = 7, TYPE_PAINT_CONFIG_DATA = 8,
                             TYPE_CHARACTER_MODEL_DATA = 9, TYPE_ANIMATION_DATA = 10, TYPE_WEAPON_MODEL_DATA = 11,
                             TYPE_MONSTER_MODEL_DATA = 12, TYPE_MONSTER_ANIMATION_DATA = 13, TYPE_EVIL_MODEL_DATA = 14,
                             TYPE_EVIL_ANIMATION_DATA = 15, TYPE_EFFECT_MODEL_DATA = 16, TYPE_EFFECT_ATF_DATA = 17,
                             TYPE_MAP_INIT_DATA = 18, TYPE_HOSTID_DATA = 19, TYPE_LANGUAGE_DATA = 20,
                             TYPE_BATTLEINIT_DATA = 21, TYPE_ADDPLAYER_DATA = 22, TYPE_REMOVEPLAYER_DATA = 23,
                             TYPE_BATTLEQUIT_DATA = 24, TYPE_VIP_CONFIG_DATA = 25, TYPE_CHG_WP_PACK_DATA = 26,
                             TYPE_CAN_CHG_WP_PACK_DATA = 27, TYPE_FULL_SCREEN_DATA = 28, TYPE_RESIZE_DATA = 29,
                             TYPE_TOOL_CONFIG_DATA = 30, TYPE_RENDER_MODE_DATA = 31, TYPE_SERVER_TIME_DATA = 32,
                             TYPE_PLATFORM_DATA = 33, TYPE_GAMEBOX_CONFIG_DATA = 34, TYPE_SOUND_STOP_DATA = 35,
                             TYPE_BITMAP_TEXTURE_UPLOADRE_DATA = 36, TYPE_BATTLE_BEGIN_STATE_DATA = 37,
                             TYPE_MAP_WAY_POINT_CONFIG_DATA = 38, TYPE_CLOSE_SKYBOX_DATA = 39,
                             TYPE_DOLL_MODEL_DATA = 40, TYPE_BOX_WEAPON_MODEL_DATA = 41,
                             TYPE_BOX_WEAPON_CONFIG_DATA = 42, TYPE_ADORNMENT_MODEL_DATA = 43,
                             TYPE_ADDDEBUGPLAYER_DATA = 44, TYPE_SEEBEHINDWALL_DATA = 45,
                             TYPE_DISCARDEDWEAPON_DATA = 46, TYPE_DEBUGINFO_DATA = 47, TYPE_SKYBOX_INIT_DATA = 48,
                             TYPE_PULL_BACK_DATA = 49, TYPE_ABILITY_CONFIG_DATA = 50, TYPE_BOX_CONFIG_DATA = 51,
                             TYPE_TOOL_CONFIG_DATA_CHANGE = 601;

    // Without arguments this gives an undefined command with empty data. `explicit` keeps a bare
    // number from turning into a command unnoticed. The payload is taken by value and moved on,
    // which spares a second copy.
    explicit LogicCtrlCmd(int32_t type = TYPE_UNDEFINED, Value data = {}) : type(type), data(std::move(data)) {}
    int32_t type;
    Value data; // by type: a record of LogicCtrlCmdData.h, bytes or none
    RECORD(LogicCtrlCmd, (Record), (type, data))
};

} // namespace qm
