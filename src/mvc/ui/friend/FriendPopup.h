#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class MorvaneFriendView;
class TextButton;

/// The friend panel as a popup, for screens that leave no room for the panel beside them.
class FriendPopup : public BaseObject {
public:
    /// Takes the panel out of the lobby's layer.
    explicit FriendPopup(const Ref<MorvaneFriendView>& panel)
        : BaseObject("ui.FriendPopup", true, true), friendView(panel) {}

    Ref<TextButton> btnClose;
    Ref<MorvaneFriendView> friendView;

    RECORD(FriendPopup, (BaseObject), (btnClose))

protected:
    void built() override;
};

} // namespace qm
