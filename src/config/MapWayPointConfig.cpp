#include "config/MapWayPointConfig.h"

#include "platform/core/Numbers.h"
#include "platform/data/Xml.h"

namespace qm {

/// A flat run of elements: the number of paths, then for each path the number of its points, and these. What a file
/// that breaks off announces beyond its end does not count.
void MapWayPointConfig::fill(const Xml& file) {
    MapWayPointConfig& table = instance();
    table = {};
    std::vector<Xml> elements = file.children();
    if (elements.empty()) return;

    int32_t announcedPaths = toInt32(elements[0].attr("value"));
    for (size_t at = 1; at < elements.size() && table.pathNum < announcedPaths; ++table.pathNum) {
        int32_t announcedPoints = toInt32(elements[at++].attr("value"));
        std::vector<double> x, y, z, style;
        for (int32_t i = 0; i < announcedPoints && at < elements.size(); ++i, ++at) {
            x.push_back(toNumber(elements[at].attr("x")));
            y.push_back(toNumber(elements[at].attr("y")));
            z.push_back(toNumber(elements[at].attr("z")));
            style.push_back(toNumber(elements[at].attr("rt")));
        }
        table.wayPointNum.push_back(static_cast<int32_t>(x.size()));
        table.bornPosition.push_back(x.empty() ? std::nullopt : std::optional(Vector3{x[0], y[0], z[0]}));
        table.wpx.push_back(std::move(x));
        table.wpy.push_back(std::move(y));
        table.wpz.push_back(std::move(z));
        table.runStyle.push_back(std::move(style));
    }
}

} // namespace qm
