#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens the mobile lobby after the login, which may have been by an invitation, and its home whenever the player goes
/// back there.
class UIMobileHomeMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMobileHomeMediator";
    UIMobileHomeMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showHome();
    void disposeHome();
};

} // namespace qm
