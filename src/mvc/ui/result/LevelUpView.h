#pragma once
#include "uikit/display/base/BaseSprite.h"

namespace qm {

/// From the old rank to the new one, after a battle.
class LevelUpView : public BaseSprite {
public:
    LevelUpView();
};

} // namespace qm
