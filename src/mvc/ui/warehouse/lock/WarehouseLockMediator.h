#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Lives as long as the lock window, and hands what is typed there to the model.
class WarehouseLockMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "WarehouseLockMediator";
    WarehouseLockMediator() : BaseMediator(NAME) {}
    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
};

} // namespace qm
