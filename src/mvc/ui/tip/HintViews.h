#pragma once
#include "uikit/display/base/BaseSprite.h"

namespace qm {

/// Layers with a hint in the middle of what they cover. They let the pointer through.
class LeftBtnTipView : public BaseSprite {
public:
    LeftBtnTipView();
    /// For the present size of stage or lobby.
    void reset();

private:
    Ref<DisplayObject> hint_;
};

class FullscreenTipView : public BaseSprite {
public:
    FullscreenTipView();
};

} // namespace qm
