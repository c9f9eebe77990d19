/*
 * Searches the room tables by id instead of by key; `mapOfMode` accepts a null mode, so the result
 * of `modeById` can go straight into it.
 */
#include "mvc/models/room/RoomModes.h"

#include "config/RoomConfig.h"

namespace qm {

Ref<ModeConfig> modeById(int32_t id) {
    for (const Ref<ModeConfig>& mode : RoomConfig::instance().modes.getArray())
        if (mode->id == id) return mode;
    return {};
}

Ref<MapConfig> mapOfMode(const Ref<ModeConfig>& mode, int32_t mapId) {
    if (!mode) return {};
    for (const Ref<MapConfig>& map : mode->maps.getArray())
        if (map && map->id == mapId) return map;
    return {};
}

} // namespace qm
