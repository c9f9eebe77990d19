#pragma once
#include "platform/core/Ref.h"

class Image2D;

namespace qm {

class BitmapText;

/// Puts pictures and texts of the HUD where they belong.
struct Placing {
    /// The touch controls cover so much at the right edge, and at the top of it.
    static constexpr double CONTROLS_WIDTH = 180, CONTROLS_HEIGHT = 155;
    /// From the right edge, those at the bottom reach so far to the left.
    static constexpr double WEAPONS_WIDTH = 900;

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
