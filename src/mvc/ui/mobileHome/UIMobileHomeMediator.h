#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens the mobile lobby after a login, also after one by invitation, and its home screen whenever the player returns
/// to it.
class UIMobileHomeMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMobileHomeMediator";
    UIMobileHomeMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showHome();
    void disposeHome();
};

} // namespace qm
