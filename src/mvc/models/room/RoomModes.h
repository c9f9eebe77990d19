#pragma once
#include "platform/core/Ref.h"

namespace qm {

class MapConfig;
class ModeConfig;

/// The room table's entry of a game mode; none for an unknown id.
Ref<ModeConfig> modeById(int32_t id);
/// One of the mode's maps; none without mode.
Ref<MapConfig> mapOfMode(const Ref<ModeConfig>& mode, int32_t mapId);

} // namespace qm
