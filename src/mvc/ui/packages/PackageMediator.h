#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Fills the strip of weapon packages. Exists as long as the strip.
class PackageMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "PackageMediator";
    PackageMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;

private:
    void goWarehouse();
};

} // namespace qm
