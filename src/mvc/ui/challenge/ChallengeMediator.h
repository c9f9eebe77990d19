#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class ChallengeEvent;
class ChallengeLevel;

/// Fills the list of challenge stages, and starts the chosen stage. Lives as long as the list.
class ChallengeMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ChallengeMediator";
    ChallengeMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;

private:
    void onClose();
    void onStart(ChallengeEvent& event);
    void start(const Ref<ChallengeLevel>& challenge) const;
};

} // namespace qm
