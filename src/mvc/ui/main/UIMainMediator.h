#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// The frame of the desktop lobby: its ground, on which the screens stand, and the layer above for friends and chat.
/// Both are 1920 x 1080 inside and follow the window.
///
/// Models and battles lead back into the lobby by the names of the mobile screens. The frame answers them: the table in
/// the source file says which screens of this lobby each one means.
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
