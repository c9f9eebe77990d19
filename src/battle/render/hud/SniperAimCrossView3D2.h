#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// The scope of a sniper rifle.
class SniperAimCrossView3D2 : public OverlayUIItem {
public:
};

} // namespace qm
