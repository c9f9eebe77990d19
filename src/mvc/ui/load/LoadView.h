#pragma once
#include "uikit/display/base/BaseSprite.h"

namespace qm {

class VLabel;

/// A loading animation in the middle of the stage. Blocks the pointer for everything below.
class LoadView : public BaseSprite {
public:
    explicit LoadView(const std::string& text = "");
    void resize() override;

private:
    void layOut();

    Ref<Sprite> _temp; // invisible; catches all pointer events
    Ref<VLabel> _label;
    Ref<DisplayObject> _loadMC;
};

} // namespace qm
