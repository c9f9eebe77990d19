#pragma once
#include "platform/core/Ref.h"

class Image2D;

namespace qm {

class BitmapText;

/// Puts pictures and texts of the HUD where they belong.
struct Placing {
    /// How far the touch controls reach into the view; 0 while they are hidden. `width`: from the right edge; `height`:
    /// from the top, in the right corner; `weapons`: from the right edge, at the bottom.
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
