#pragma once
#include "uikit/display/base/BaseSprite.h"

class Picture;

namespace qm {

/// The background of the desktop lobby, to which its screens are added. It doesn't exist in the mobile lobby.
class ContainerView : public BaseSprite {
public:
    static constexpr const char* GROUND = "ui.morvane.UIBg";
    ContainerView();
    const Ref<Picture>& bg() const { return _bg; }

private:
    Ref<Picture> _bg;
};

} // namespace qm
