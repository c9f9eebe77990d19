#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes two popups of rooms: the friends to invite, and over a battle the choice of another name.
class UIInviteMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIInviteMediator";
    UIInviteMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showInvite();
    void disposeInvite();
    void showRename();
    void disposeRename();
};

} // namespace qm
