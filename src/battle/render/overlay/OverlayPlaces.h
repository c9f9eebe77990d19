#pragma once
#include "platform/core/Ref.h"

class DisplayObject;

namespace qm {

/// Where views over a battle stand on the stage.
struct OverlayPlaces {
    /// Centres the view on the stage, and again whenever the stage changes its size. `below`: how far below the stage's
    /// middle the view is placed, as a share of the stage's height.
    static void centre(const Ref<DisplayObject>& view, double below = 0);
    static void centreX(DisplayObject& view);
};

} // namespace qm
