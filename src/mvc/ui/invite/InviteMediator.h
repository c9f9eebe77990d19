#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class InviteEvent;

/// Fills the popup that invites friends, and sends the invitations. Lives as long as the popup.
class InviteMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "InviteMediator";
    static constexpr int32_t MOST = 5; // the most players that can be invited at a time
    InviteMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;

private:
    void onSure(InviteEvent& event);
    void onTab(InviteEvent& event);
};

} // namespace qm
