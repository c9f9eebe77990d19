#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// All players, with their kills and deaths.
class PlayerListView3D2 : public OverlayUIItem {
public:
    virtual void updatePlayers() {}
    virtual void updateFPS(int32_t /*fps*/) {}

    // --- competition only
    virtual void updateRaceEliminate(int32_t /*bid*/) {}
    virtual void setAlwaysShow(bool /*on*/) {}
};

} // namespace qm
