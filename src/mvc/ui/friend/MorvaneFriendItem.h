#pragma once
#include "uikit/component/Button.h"

namespace qm {

class FriendTipView;
class PicContainer;
struct PlayerBroadcastInfo;

/// A row of the friend panel: a player, or a friend request. Sends `FriendEvent`s that bubble: the choice in the
/// player's menu, or "PROMPT" when a request is clicked.
class MorvaneFriendItem : public Button {
public:
    static constexpr uint32_t OFF_LINE_COLOR = 0x666666, ON_LINE_COLOR = 0xFFFFFF;
    explicit MorvaneFriendItem(const Skin& skin) : Button(skin, true, true) {}

    Ref<TextField> txtName, txtTeam; // `txtTeam`: online, or how long the player has been away
    Ref<Clip> msgIcon, own;
    Ref<PicContainer> vip, lv;

    /// `inHall`: the record holds the player's experience instead of his level.
    void setData(const Ref<PlayerBroadcastInfo>& player, bool inHall = false);
    void changeTextColor(uint32_t colour);

    RECORD(MorvaneFriendItem, (BaseObject), (txtName, txtTeam, msgIcon, own, vip, lv))

protected:
    void built() override;

private:
    void onClick();
    Ref<PlayerBroadcastInfo> player_;
    Ref<FriendTipView> menu_;
};

} // namespace qm
