#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// The local player's place in a competition.
class PlayerRankView3D2 : public OverlayUIItem {
public:
    virtual void updatePlayerRank(int32_t /*k*/, int32_t /*m*/) {}
};

} // namespace qm
