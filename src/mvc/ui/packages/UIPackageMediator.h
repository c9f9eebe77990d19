#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes the strip of weapon packages beside the room screen.
class UIPackageMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIPackageMediator";
    UIPackageMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void show();
    void dispose();
};

} // namespace qm
