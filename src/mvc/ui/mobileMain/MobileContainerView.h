#pragma once
#include "uikit/display/base/BaseSprite.h"

class Picture;

namespace qm {

/// The background of the mobile lobby, with its main screens and the top menu on it.
class MobileContainerView : public BaseSprite {
public:
    MobileContainerView();

private:
    Ref<Picture> _bg; // as large as the whole lobby
};

} // namespace qm
