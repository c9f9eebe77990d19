#pragma once
#include "mvc/ui/friend/FriendTipView.h"
#include "uikit/component/TextButton.h"

namespace qm {

/// A player's menu, which any screen can open with the notification "SHOW_FRIEND_TIP". Sends `FriendEvent`s that don't
/// bubble, then "DISPOSE_FRIEND_TIP".
class FriendTipView2 : public BaseObject {
public:
    static constexpr int32_t TYPE_NORMAL = 0, TYPE_1 = 1; // `TYPE_1`: without the entries for chat and blacklist
    explicit FriendTipView2(int32_t type = TYPE_NORMAL) : BaseObject("ui.FriendTipMenu", true, true), type(type) {}

    Ref<Clip> bg;
    const int32_t type;
    void setUserData(const Value& player) override; // a `PlayerBroadcastInfo`

    RECORD(FriendTipView2, (BaseObject), (bg))

private:
    void onEntry(int entry);
    Ref<Sprite> entries_;
};

class FriendTipItem2 : public TextButton {
public:
    FriendTipItem2() : TextButton("ui.FriendTipItem") {}
};

} // namespace qm
