#pragma once

class DisplayObject;

namespace qm {

/// Where views over a battle stand on the stage.
struct OverlayPlaces {
    static void centre(DisplayObject& view);
    static void centreX(DisplayObject& view);
};

} // namespace qm
