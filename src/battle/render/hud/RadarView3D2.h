#pragma once
#include "battle/render/hud/OverlayUIItem.h"

#include <vector>

class Image2D;

namespace qm {

class QMRenderPlayer;

/// The round map in the corner.
class RadarView3D2 : public OverlayUIItem {
public:
    virtual void updateBoxes(const std::vector<double>& /*xs*/, const std::vector<double>& /*ys*/,
                             const std::vector<int32_t>& /*types*/) {}

    /// Puts a picture where a place of the world lies as seen from `center`, or at the edge when that is farther than
    /// `radius`. Turned by `rotation` (degrees) the other way round.
    static void handlePosition(Image2D& image, double x, double y, double rotation, double radius,
                               const QMRenderPlayer& center);

    bool showEnemy = false;
};

} // namespace qm
