#pragma once
#include "mvc/base/BaseMediator.h"

struct FocusEvent;

namespace qm {

class FriendEvent;
class FriendTipView2;
class MorvaneFriendView;

/// Shows the friend panel beside the desktop lobby's screens, or as a popup, and the menu of a player whom any screen names.
class UIFriendMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIFriendMediator";
    UIFriendMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    // --- the panel
    Ref<MorvaneFriendView> panel();
    void showPanel();
    void showPopup();
    void disposePanel();
    void disposePopups();

    // --- the menu
    void showTip(const Value& request);
    void disposeTip();
    void onTipFocusOut(FocusEvent& event);
    void onCheck(FriendEvent& event);
    void onChat(FriendEvent& event);
    void onAddFriend(FriendEvent& event);
    void onRemoveFriend(FriendEvent& event);
    void onAddBlack(FriendEvent& event);
    void onRemoveBlack(FriendEvent& event);

    Ref<FriendTipView2> tip_;
};

} // namespace qm
