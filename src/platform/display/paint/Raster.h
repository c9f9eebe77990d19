#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

#include <cstdint>

class AtlasSlot;

/// What Cairo drew for a part of an object, at its size on the screen; kept until it is dropped.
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
    Rect area_;                      // own coordinates
    double scaleX_ = 0, scaleY_ = 0; // pixels for one unit
};
