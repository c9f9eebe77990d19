#pragma once
#include "mvc/ui/friend/PlayerMenuMediator.h"

struct FocusEvent;

namespace qm {

class FriendTipView2;
class MorvaneFriendView;

/// Shows the friend panel beside the desktop lobby's screens, or as a popup. Also opens the context menu for a player
/// when a screen asks for it.
class UIFriendMediator : public PlayerMenuMediator {
public:
    static constexpr const char* NAME = "UIFriendMediator";
    UIFriendMediator() : PlayerMenuMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    // --- The panel -----------------------------------------------------------------------------------------------
    Ref<MorvaneFriendView> panel();
    void showPanel();
    void showPopup();
    void disposePanel();
    void disposePopups();

    // --- The menu ------------------------------------------------------------------------------------------------
    void showTip(const Value& request);
    void disposeTip();
    void onTipFocusOut(FocusEvent& event);

    Ref<FriendTipView2> tip_;
};

} // namespace qm
