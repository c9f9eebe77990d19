#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class RegsiterEvent;

/// Sends the new account to the server, and shows an error if its name is taken. Exists as long as the registration
/// screen.
class RegsiterMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "RegsiterMediator";
    RegsiterMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;

    void validFail(); // the account exists already

private:
    void onOk(RegsiterEvent& event);
};

} // namespace qm
