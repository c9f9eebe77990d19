#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// The match screen of a ladder team, as long as the team is there and no other screen takes its place.
class UITeamMatchMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UITeamMatchMediator";
    UITeamMatchMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void show();
    void build();
    void dispose();
};

} // namespace qm
