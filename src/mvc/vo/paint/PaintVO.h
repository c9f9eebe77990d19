#pragma once
#include "platform/data/Record.h"

namespace qm {

/// A spray-paint pattern: a row of the paint table.
struct PaintVO : Record {
    int32_t id = 0;
    int32_t width = 0, height = 0;
    std::string assetName; // texture
    RECORD(PaintVO, (Record), (id, width, height, assetName))
};

} // namespace qm
