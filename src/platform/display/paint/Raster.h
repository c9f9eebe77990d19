#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

#include <cstdint>
#include <vector>

class AtlasSlot;

/// A range of equal pixel columns (or rows), which aren't stored: the one before them is stretched instead.
struct PixelCut {
    int at = 0, length = 0;

    /// The cut for a range of equal columns, in pixels.
    static PixelCut within(double from, double length);

    struct Part {
        int from, length; // in the stored pixels
        int place, shown; // position and length on the screen
    };
    std::vector<Part> parts(int kept) const;
};

/// The cached pixels of an object's drawing: made by Cairo at its size on the screen, or those of a bitmap.
class Raster {
public:
    Raster();
    ~Raster();
    Raster(const Raster&) = delete;
    Raster& operator=(const Raster&) = delete;
    Raster(Raster&&) noexcept;
    Raster& operator=(Raster&&) noexcept;

    void drop(); // to be called when the drawing has changed

private:
    friend class Painter;
    Ref<AtlasSlot> slot_;
    Point origin_;                     // top left corner of the pixels, in the object's coordinates
    double scaleX_ = 0, scaleY_ = 0;   // pixels per unit
    double wantedX_ = 0, wantedY_ = 0; // the scale that the last painting asked for
    PixelCut columns_, rows_;

    // --- For bitmaps ---------------------------------------------------------------------------------------------
    uint32_t version_ = 0; // the bitmap's version when last painted
    bool shared_ = false;  // whether `slot_` is shared with other pictures that show the bitmap
    bool lively_ = false;  // whether the bitmap's pixels change while it is shown
};
