#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class RuleView;

/// Shows the rules of the ladder or of the shooting range. While one of them is open, requests for the other are
/// ignored.
class UILadderRuleMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UILadderRuleMediator";
    UILadderRuleMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void show(int type);
    void dispose();

    Ref<RuleView> view_;
};

} // namespace qm
