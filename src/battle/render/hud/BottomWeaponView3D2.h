#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// The held weapon, or the row of throwables, above the bottom bar.
class BottomWeaponView3D2 : public OverlayUIItem {
public:
    virtual void updateWeapon(int32_t /*id*/, int32_t /*id2*/ = 0, int32_t /*id3*/ = 0, int32_t /*selectId*/ = 0) {}
};

} // namespace qm
