#pragma once
#include "platform/core/Ref.h"

#include <cstdint>

namespace qm {

class CommodityVO;
class PicContainer;

/// The colours and pictures that all tiles of goods share.
struct GoodsLook {
    /// Colours of names: of goods sold for paid currency, and of all other goods.
    static constexpr uint32_t RMB_COLOR = 0x4FFA00, GB_COLOR = 0xFFFFFF;
    static constexpr uint32_t BROKEN_COLOR = 0xFF0000;

    static uint32_t nameColour(const CommodityVO& goods);      // of goods for sale
    static uint32_t ownedNameColour(const CommodityVO& goods); // a weapon that must be repaired stands out

    /// Shows the background of a weapon's grade in `ground`; other goods leave it empty.
    static void showGrade(PicContainer& ground, const Ref<CommodityVO>& goods);

    /// The number of the frame to show of the clip "local.IconEver", which marks goods that last forever.
    static int everFrame(bool forever, int32_t currency);
};

} // namespace qm
