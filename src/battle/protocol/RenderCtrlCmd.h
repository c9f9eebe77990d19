#pragma once
#include "platform/data/Record.h"

namespace qm {

/// What the logic worker tells the render side, besides the frames.
struct RenderCtrlCmd : Record {
    static constexpr int32_t TYPE_UNDEFINED = 0, TYPE_LOGIC_READY = 1, TYPE_BITMAP_TEXTURE_UPLOAD_DATA = 2,
                             TYPE_EVIL_DISPOSE_DATA = 3, TYPE_GEOMETRY_UPLOAD_DATA = 4, TYPE_MAP_DISPOSE_DATA = 5,
                             TYPE_MONSTER_DISPOSE_DATA = 6, TYPE_PARTICLE_SYSTEM_UPLOAD_DATA = 7,
                             TYPE_PROGRAM_UPLOAD_DATA = 8, TYPE_VERTEX_UPDATE_DATA = 9,
                             TYPE_BITMAP_TEXTURE_DISPOSE_DATA = 10, TYPE_SOUND_LOAD_DATA = 11,
                             TYPE_BATTLE_BEGIN_STATE_DATA = 12, TYPE_THROW_ERROR_DATA = 13, TYPE_LOG_ERROR_DATA = 14,
                             TYPE_ANIMATION_READY_DATA = 16, TYPE_MAP_UPLOAD_DATA = 17,
                             TYPE_3DRESOURCE_DISPOSE_DATA = 18, TYPE_WEAPON_CHANGE_DATA = 501,
                             TYPE_PLAYER_SQUAT_DATA = 502, TYPE_LOGIC_THREAD_START = 503,
                             TYPE_EXISTS_WHEN_LOADING = 504;

    explicit RenderCtrlCmd(int32_t type = TYPE_UNDEFINED, Value data = {}) : type(type), data(std::move(data)) {}
    int32_t type;
    Value data; // by type: a record of RenderCtrlCmdData.h, a plain record, a flag or none
    RECORD(RenderCtrlCmd, (Record), (type, data))
};

} // namespace qm
