#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// The popup with the challenge stages.
class UIChallengeMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIChallengeMediator";
    UIChallengeMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showView();
    void disposeView();
};

} // namespace qm
