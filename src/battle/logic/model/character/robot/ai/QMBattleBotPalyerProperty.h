#pragma once
#include "platform/scene/Vector3.h"

#include <cstdint>
#include <optional>

namespace qm {

/// Values that a robot's player sets for its character.
struct QMBattleBotPalyerProperty {
    std::optional<Vector3> bornPlace;
    int32_t pathIndex = 0; // index among the map's paths
    bool watchSwitch = true;

    void dispose() { bornPlace.reset(); }
};

} // namespace qm
