#pragma once
#include "platform/core/Ref.h"

class Image2D;

namespace qm {

class BitmapText;

/// Puts pictures and texts of the HUD where they belong.
struct Placing {
    /// By its middle from now on, in whole pixels.
    static void centre(const Ref<Image2D>& image);
    static void centre(const Ref<Image2D>& image, double x, double y);

    /// Of a text or picture that is placed by its upper left corner: its edge or middle at x, and its middle line.
    static void left(const Ref<BitmapText>& text, double x, double line);
    static void middle(const Ref<BitmapText>& text, double x, double line);
    static void right(const Ref<BitmapText>& text, double x, double line);
    static void left(const Ref<Image2D>& image, double x, double line);
};

} // namespace qm
