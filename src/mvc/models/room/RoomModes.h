#pragma once
#include "platform/core/Ref.h"

namespace qm {

class MapConfig;
class ModeConfig;

/// The room table's entry of a game mode; null for an unknown id.
Ref<ModeConfig> modeById(int32_t id);
/// The mode's map with that id; null if there is none.
Ref<MapConfig> mapOfMode(const Ref<ModeConfig>& mode, int32_t mapId);

} // namespace qm
