#pragma once
#include "platform/core/Ref.h"

class Image2D;

namespace qm {

class BitmapText;

/// Puts pictures and texts of the HUD where they belong.
struct Placing {
    /// What the touch controls cover, nothing while they are hidden: so much at the right edge, and at the top of it. From
    /// there, those at the bottom reach as far to the left as `weapons`.
    struct Controls {
        double width = 0, height = 0, weapons = 0;
    };
    static Controls controls();

    /// Which of its points stands at its place from now on, as shares of its size; in whole pixels.
    static void anchor(const Ref<Image2D>& image, double x, double y);
    /// Its middle.
    static void centre(const Ref<Image2D>& image);
    static void centre(const Ref<Image2D>& image, double x, double y);

    /// Of a text or picture that is placed by its upper left corner: its edge or middle at x, and its middle line.
    static void left(const Ref<BitmapText>& text, double x, double line);
    static void middle(const Ref<BitmapText>& text, double x, double line);
    static void right(const Ref<BitmapText>& text, double x, double line);
    static void left(const Ref<Image2D>& image, double x, double line);
};

} // namespace qm
