#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

#include <cstdint>
#include <vector>

class AtlasSlot;

/// Equal pixel columns (or rows) that aren't stored: column `at` is stretched over the `length` columns after it.
struct PixelCut {
    int at = 0, length = 0;

    /// Returns the part of a range of equal columns that needn't be stored; nothing if the range is short. In pixels.
    static PixelCut within(double from, double length);

    struct Part {
        int from, length; // in the stored pixels
        int place, shown; // position and length on the screen
    };
    std::vector<Part> parts(int kept) const;
};

/// The cached pixels of an object: drawn by Cairo at the object's size on the screen, or copied from a bitmap.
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
    bool shared_ = false;  // whether `slot_` is the texture region that pictures of the bitmap share
    bool lively_ = false;  // whether the bitmap's pixels change while it is shown
};
