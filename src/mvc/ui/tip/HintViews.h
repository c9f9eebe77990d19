#pragma once
#include "uikit/display/base/BaseSprite.h"

namespace qm {

/// Layers with a hint in the middle of what they cover. They let the pointer through.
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
