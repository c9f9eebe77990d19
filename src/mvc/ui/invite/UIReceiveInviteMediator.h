#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes an invitation into somebody's room. While it is open, further invitations are dropped.
class UIReceiveInviteMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIReceiveInviteMediator";
    UIReceiveInviteMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void show(const Value& invitation);
    void dispose();
};

} // namespace qm
