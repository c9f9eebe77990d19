#pragma once
#include "battle/render/hud/OverlayUIItem.h"

#include <string>

namespace qm {

/// What a stun grenade leaves to see.
class FlashbangView3D2 : public OverlayUIItem {
public:
    virtual void flash(double /*flashIntensity*/, double /*flashTime*/, double /*totalTime*/, uint32_t /*color*/,
                       const std::string& /*type*/) {}
};

} // namespace qm
