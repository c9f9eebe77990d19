#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Shows the boxes that a won survival battle earned.
class UISurvivalBoxMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UISurvivalBoxMediator";
    UISurvivalBoxMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showView(const Value& body);
    void disposeView();
};

} // namespace qm
