#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens the mobile lobby after a login, with or without an invitation, and the home screen whenever the player returns
/// to the lobby.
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
