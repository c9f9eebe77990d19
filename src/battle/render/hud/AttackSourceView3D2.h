#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// Where a hit came from.
class AttackSourceView3D2 : public OverlayUIItem {
public:
    virtual void showAttack(int32_t /*sourceType*/, int32_t /*sourceBid*/) {}
    virtual void showEvilAttack() {}
    virtual void setStatus(int32_t /*kill*/) {} // free-for-all only
};

} // namespace qm
