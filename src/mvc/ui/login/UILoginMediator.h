#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes the login screen, and with it the mediator that logs in.
class UILoginMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UILoginMediator";
    UILoginMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void show();
    void close();
};

} // namespace qm
