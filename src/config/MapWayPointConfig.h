#pragma once
#include "platform/core/PerWorker.h"
#include "platform/scene/Vector3.h"

#include <optional>

class Xml;

namespace qm {

/// The ways of robots. Robot i walks one of the paths 3i to 3i + 2, so a path keeps its number in all lists, even one
/// without points.
class MapWayPointConfig {
public:
    static MapWayPointConfig& instance() { return perWorker<MapWayPointConfig>(); }
    static void fill(const Xml& file);

    int32_t pathNum = 0;
    // --- By path -------------------------------------------------------------------------------------------------
    std::vector<int32_t> wayPointNum;
    std::vector<std::optional<Vector3>> bornPosition; // its first point
    // --- By path and point ---------------------------------------------------------------------------------------
    std::vector<std::vector<double>> wpx, wpy, wpz;
    std::vector<std::vector<double>> runStyle; // on the way to the next point: 1 forward, 0 backward
};

} // namespace qm
