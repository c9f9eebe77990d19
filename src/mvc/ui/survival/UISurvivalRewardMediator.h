#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// The popup with the rewards of the survival mode.
class UISurvivalRewardMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UISurvivalRewardMediator";
    UISurvivalRewardMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showView(const Value& body);
    void disposeView();
};

} // namespace qm
