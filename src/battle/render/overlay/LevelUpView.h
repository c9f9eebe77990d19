#pragma once
#include "uikit/display/base/BaseSprite.h"

namespace qm::battleOverlay {

/// What the next level of each ability costs in a survival battle. The keys 1 to 4 buy a level.
class LevelUpView : public BaseSprite {
public:
    /// `bombNumLevel` isn't shown: more grenades are not for sale.
    LevelUpView(int32_t fireRateLevel, int32_t attackAddLevel, int32_t reloadSpeedLevel, int32_t moveSpeedLevel,
                int32_t bombNumLevel);
};

} // namespace qm::battleOverlay
