#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class PicContainer;

/// The table of levels with their badges.
class PlayerLevelView : public BaseObject {
public:
    static constexpr const char* DISPOSE_PLAYERLEVELVIEW = "DISPOSE_PLAYERLEVELVIEW"; // wants to be closed
    PlayerLevelView() : BaseObject("ui.PlayerLevelView", true, true) {}

    Ref<PicContainer> uiImage;
    Ref<Button> btnClose;
    RECORD(PlayerLevelView, (BaseObject), (uiImage, btnClose))

protected:
    void built() override;
};

} // namespace qm
