#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// The frame of the desktop lobby: the background with the screens on it, and the layer above for friends and chat.
/// Both are laid out for 1920 x 1080, and scaled to the window.
///
/// Code that serves both lobbies opens screens by the mobile lobby's notifications. In the desktop lobby, this mediator
/// translates them into the desktop's notifications, by the table in the source file.
class UIMainMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMobileMainMediator"; // the mobile lobby's frame has the same name
    UIMainMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void drawAhead();
    void showContainer();
    void showFriendsAndChat();
};

} // namespace qm
