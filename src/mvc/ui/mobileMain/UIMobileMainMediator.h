#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Shows and hides the container of the mobile lobby. Also adds and removes the layer for friends and chat above the
/// container, but keeps this layer invisible.
class UIMobileMainMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMobileMainMediator";
    UIMobileMainMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showContainer();
    void showFriendsAndChat();
};

} // namespace qm
