#pragma once
#include "uikit/display/base/BaseSprite.h"

namespace qm {

class VLabel;

/// Turns in the middle of the stage and keeps the pointer from all that is below.
class LoadView : public BaseSprite {
public:
    explicit LoadView(const std::string& text = "");
    void resize() override;

private:
    void layOut();

    Ref<Sprite> _temp; // takes the pointer, shows nothing
    Ref<VLabel> _label;
    Ref<DisplayObject> _loadMC;
};

} // namespace qm
