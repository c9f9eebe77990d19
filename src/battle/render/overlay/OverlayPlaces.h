#pragma once
#include "platform/core/Ref.h"

class DisplayObject;

namespace qm {

/// Where views over a battle stand on the stage.
struct OverlayPlaces {
    /// Keeps the view in the middle of the stage, also when that changes its size. `below`: how much lower, as a share
    /// of the stage's height.
    static void centre(const Ref<DisplayObject>& view, double below = 0);
    static void centreX(DisplayObject& view);
};

} // namespace qm
