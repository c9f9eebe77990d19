#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// The cross-hair.
class AimCrossView3D2 : public OverlayUIItem {
public:
    virtual void setImage(int32_t /*index*/ = -1) {}
    virtual void setSize(double /*size*/) {}
    virtual void setCurSize(double /*size*/) {}
    virtual void setStatus(int32_t /*status*/) {}
};

} // namespace qm
