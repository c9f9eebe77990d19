#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Handles the two buttons of `BondingChirpView`: one links the accounts, the other receives the reward for it.
class ChirpMediator : public BaseMediator {
public:
    static constexpr const char* Name = "ChirpMediator";
    ChirpMediator() : BaseMediator(Name) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
};

} // namespace qm
