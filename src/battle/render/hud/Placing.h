#pragma once
#include "platform/core/Ref.h"

class Image2D;

namespace qm {

class BitmapText;

/// Puts pictures and texts of the HUD where they belong.
struct Placing {
    /// Sizes of the areas that the touch controls cover; 0 while the controls are hidden. `width`: width of the area
    /// along the right edge, without the control for weapons. `height`: height of the area in the upper right corner.
    /// `weapons`: width of the area in the lower right corner, with the control for weapons.
    struct Controls {
        double width = 0, height = 0, weapons = 0;
    };
    static Controls controls();

    /// Sets the pivot: the point of the picture that lies at the picture's position. `x`, `y`: shares of the width and
    /// height; the pivot is rounded down to whole pixels.
    static void anchor(const Ref<Image2D>& image, double x, double y);
    /// Sets the pivot to the picture's middle.
    static void centre(const Ref<Image2D>& image);
    static void centre(const Ref<Image2D>& image, double x, double y);

    /// These move a text or picture so that its left edge, middle or right edge lies at `x`, and its vertical middle at
    /// `line`. The pivot must be the upper left corner.
    static void left(const Ref<BitmapText>& text, double x, double line);
    static void middle(const Ref<BitmapText>& text, double x, double line);
    static void right(const Ref<BitmapText>& text, double x, double line);
    static void left(const Ref<Image2D>& image, double x, double line);
};

} // namespace qm
