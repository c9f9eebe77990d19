/*
 * Finds a room's category by way of its mode: the id leads to the mode, whose key is then sought
 * in each category's refmapName. The first match wins.
 */
#include "config/getModelName.h"

#include "config/RoomConfig.h"
#include "mvc/vo/room/RoomSetVO.h"

#include <algorithm>

namespace qm {

std::string getModelName(const RoomSetVO& settings) {
    const RoomConfig& config = RoomConfig::instance();
    for (const Ref<ModeConfig>& mode : config.modes.getArray()) {
        if (mode->id != settings.modeId) continue;
        for (const Ref<SchemamapConfig>& category : config.schema.getArray())
            if (std::ranges::count(category->refmapName, mode->key) > 0) return category->key;
        break;
    }
    return "";
}

} // namespace qm
