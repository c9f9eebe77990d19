#pragma once
#include "battle/render/hud/OverlayUIItem.h"

#include <vector>

namespace qm {

/// The round map in the corner.
class RadarView3D2 : public OverlayUIItem {
public:
    virtual void updateBoxes(const std::vector<double>& /*xs*/, const std::vector<double>& /*ys*/,
                             const std::vector<int32_t>& /*types*/) {}

    bool showEnemy = false;
};

} // namespace qm
