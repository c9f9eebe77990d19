#pragma once
#include "uikit/display/base/BaseSprite.h"

class Picture;

namespace qm {

/// The ground of the desktop lobby, into which its screens put themselves. The mobile lobby has none.
class ContainerView : public BaseSprite {
public:
    static constexpr const char* GROUND = "ui.morvane.UIBg";
    ContainerView();
    const Ref<Picture>& bg() const { return _bg; }

private:
    Ref<Picture> _bg;
};

} // namespace qm
