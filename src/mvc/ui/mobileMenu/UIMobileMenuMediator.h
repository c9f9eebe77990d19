#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Shows the mobile top menu, and registers the mediator that handles its buttons for as long.
class UIMobileMenuMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMenuMobileMediator";
    UIMobileMenuMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showMenu();
    void disposeMenu();
};

} // namespace qm
