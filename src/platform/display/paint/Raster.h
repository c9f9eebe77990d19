#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

#include <cstdint>
#include <vector>

class AtlasSlot;

/// Pixels in a row that all look like the one before them: they are not kept, that one is stretched.
struct PixelCut {
    int at = 0, length = 0;

    /// Of a stretch that looks the same throughout.
    static PixelCut within(double from, double length);

    struct Part {
        int from, length; // among those that are kept
        int place, shown; // among all
    };
    std::vector<Part> parts(int kept) const;
};

/// The pixels of a part of an object: what Cairo drew at its size on the screen, kept until it is dropped, or a bitmap.
class Raster {
public:
    Raster();
    ~Raster();
    Raster(const Raster&) = delete;
    Raster& operator=(const Raster&) = delete;
    Raster(Raster&&) noexcept;
    Raster& operator=(Raster&&) noexcept;

    void drop(); // the content has changed

private:
    friend class Painter;
    Ref<AtlasSlot> slot_;
    Point origin_;                     // of the pixels, own coordinates
    double scaleX_ = 0, scaleY_ = 0;   // pixels for one unit
    double wantedX_ = 0, wantedY_ = 0; // what the last painting asked for
    PixelCut columns_, rows_;

    // --- Of a bitmap ---------------------------------------------------------------------------------------------
    uint32_t version_ = 0; // that was painted last
    bool shared_ = false;  // the slot is the bitmap's own
    bool lively_ = false;  // its pixels change while it is shown
};
