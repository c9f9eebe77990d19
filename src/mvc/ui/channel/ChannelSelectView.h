#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;

/// The mode selection, shown after the login and on going back from the channel list. Each mode sends a `ChannelEvent`.
class ChannelSelectView : public BaseObject {
public:
    ChannelSelectView() : BaseObject("ui.morvane.ModeSelectPanel", true, true) {}
    void destroy() override;

    Ref<TextButton> btnFree, btnLadder, btnEvil, btnRace, btnTeam;
    Ref<TextField> txtTitle;
    RECORD(ChannelSelectView, (BaseObject), (btnFree, btnLadder, btnEvil, btnRace, btnTeam, txtTitle))

protected:
    void built() override;
};

} // namespace qm
