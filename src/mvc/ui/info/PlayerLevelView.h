#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class PicContainer;

/// The table of levels with their badges.
class PlayerLevelView : public BaseObject {
public:
    PlayerLevelView() : BaseObject("ui.PlayerLevelView", true, true) {}

    Ref<PicContainer> uiImage;
    Ref<Button> btnClose;
    RECORD(PlayerLevelView, (BaseObject), (uiImage, btnClose))

protected:
    void built() override;
};

} // namespace qm
