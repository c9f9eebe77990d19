/*
 * Releases an object's cached pixels, and finds the run of equal pixel columns or rows that can be
 * left out of them.
 */
#include "platform/display/paint/Raster.h"

#include "platform/display/paint/Atlas.h"

Raster::Raster() = default;
Raster::~Raster() = default;
Raster::Raster(Raster&&) noexcept = default;
Raster& Raster::operator=(Raster&&) noexcept = default;

void Raster::drop() {
    slot_ = {};
    shared_ = lively_ = false;
}

PixelCut PixelCut::within(double from, double length) {
    constexpr int margin = 3, worthwhile = 64;
    const int first = static_cast<int>(std::ceil(from)) + margin;
    const int last = static_cast<int>(std::floor(from + length)) - margin;
    return last - first < worthwhile ? PixelCut() : PixelCut{first, last - first};
}

// A cut of {14, 93} draws column 14 at 14 with width 94, and the columns after it from 108 on.
std::vector<PixelCut::Part> PixelCut::parts(int kept) const {
    if (length == 0) return {{0, kept, 0, kept}};
    const int rest = kept - at - 1;
    return {{0, at, 0, at}, {at, 1, at, 1 + length}, {at + 1, rest, at + 1 + length, rest}};
}
