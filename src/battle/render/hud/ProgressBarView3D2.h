#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// The bar that counts down: back to life, invincible, planting or defusing.
class ProgressBarView3D2 : public OverlayUIItem {
public:
    virtual void startCountDown(int32_t /*status*/, double /*seconds*/) {}
};

} // namespace qm
