#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes the registration screen, and with it the mediator that sends the new account to the server.
class UIRegsiterMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIRegsiterMediator";
    UIRegsiterMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void show();
    void close();
};

} // namespace qm
