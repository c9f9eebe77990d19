#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;

/// The choice of modes, after the login and behind the channel list. Tells a `ChannelEvent`.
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
