#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes two popups: the list of friends to invite into a room, and the popup that asks the player for a new
/// name during a battle.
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
