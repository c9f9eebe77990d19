#pragma once
#include "platform/scene/Vector3.h"

#include <cstdint>
#include <optional>

namespace qm {

/// What a robot's player decides for it.
struct QMBattleBotPalyerProperty {
    std::optional<Vector3> bornPlace;
    int32_t pathIndex = 0; // of the map's way points
    bool watchSwitch = true;

    void dispose() { bornPlace.reset(); }
};

} // namespace qm
