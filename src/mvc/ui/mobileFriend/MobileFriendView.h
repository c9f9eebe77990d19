#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class Button;
class TextTab;

/// The frame of the friends screen; nothing is listed in it.
class MobileFriendView : public BaseObject {
public:
    MobileFriendView() : BaseObject("ui.mobile.friendView", true, true) {}

    Ref<TextField> title, playerNum;
    Ref<TextTab> topTab;
    Ref<BaseList> friendPanel, applyPanel, shieldPanel;
    Ref<Button> closeBtn;

    RECORD(MobileFriendView, (BaseObject), (title, playerNum, topTab, friendPanel, applyPanel, shieldPanel, closeBtn))

protected:
    void built() override;
};

} // namespace qm
