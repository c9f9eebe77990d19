#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Shows what a challenge stage brought. Lives as long as its popup.
class UIChallengeResultMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIChallengeResultMediator";
    UIChallengeResultMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showView(const Value& body);
    void disposeView();
};

} // namespace qm
