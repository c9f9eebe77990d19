#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes the top menu of the desktop lobby.
class UIMenuMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMenuMediator";
    UIMenuMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showMenu();
    void disposeMenu();
};

} // namespace qm
