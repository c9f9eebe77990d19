#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// The screen while a skill works.
class EffectView3D2 : public OverlayUIItem {
public:
    virtual void active(double /*time*/) {}
    virtual void stop() {}
};

} // namespace qm
