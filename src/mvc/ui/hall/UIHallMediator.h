#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes the desktop hall with all that stands around it.
class UIHallMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIHallMediator";
    UIHallMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showView();
    void disposeView();
    void showAll();
};

} // namespace qm
