#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes the match screen of a ladder team, and updates the weapons on it.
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
