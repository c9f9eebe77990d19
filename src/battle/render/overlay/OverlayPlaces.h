#pragma once
#include "platform/core/Ref.h"

class DisplayObject;

namespace qm {

/// Where views over a battle stand on the stage.
struct OverlayPlaces {
    /// Also when the stage changes its size; so much of the stage's height below the middle.
    static void centre(const Ref<DisplayObject>& view, double below = 0);
    static void centreX(DisplayObject& view);
};

} // namespace qm
