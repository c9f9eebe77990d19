#pragma once
#include "uikit/display/base/BaseSprite.h"

namespace qm {

/// Shows the player's old and new rank, if he has risen by a battle.
class LevelUpView : public BaseSprite {
public:
    LevelUpView();
};

} // namespace qm
