#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Shows the mobile top menu. The mediator that handles the menu's buttons is registered while the menu is shown.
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
