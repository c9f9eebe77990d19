#pragma once
#include "platform/mvc/Mvc.h"

namespace qm {

/// For developers: the setting "battle" names a battle that begins as soon as the player is in the lobby, "robots" or
/// "training"; "challenge" opens the list of stages.
class FirstBattle : public Mediator {
public:
    explicit FirstBattle(std::string kind) : Mediator("FirstBattle"), kind_(std::move(kind)) {}
    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification&) override;

private:
    const std::string kind_;
};

} // namespace qm
