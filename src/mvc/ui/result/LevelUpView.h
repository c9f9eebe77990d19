#pragma once
#include "uikit/display/base/BaseSprite.h"

namespace qm {

/// Shows the player's old and new rank, after a battle in which he has risen.
class LevelUpView : public BaseSprite {
public:
    LevelUpView();
};

} // namespace qm
