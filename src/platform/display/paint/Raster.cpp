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
