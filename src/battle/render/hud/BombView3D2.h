#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// What the local player may do with the bomb.
class BombView3D2 : public OverlayUIItem {
public:
    virtual void setIsInPlantArea(bool /*in*/) {}
    virtual void setIsInRemoveArea(bool /*in*/) {}
    virtual void showText(int32_t /*key*/) {}

    bool isSelf = false; // holds it
    int32_t state = 0;   // of `QMRenderBomb`
};

} // namespace qm
