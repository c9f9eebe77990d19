#pragma once
#include "uikit/display/base/BaseSprite.h"

namespace qm {

/// Translucent layers over the stage or the lobby, with a hint in the middle. Mouse events pass through them.
class LeftBtnTipView : public BaseSprite {
public:
    LeftBtnTipView();
    /// Covers the stage in a battle, else the lobby, at its present size.
    void reset();

private:
    Ref<DisplayObject> hint_;
};

class FullscreenTipView : public BaseSprite {
public:
    FullscreenTipView();
};

} // namespace qm
