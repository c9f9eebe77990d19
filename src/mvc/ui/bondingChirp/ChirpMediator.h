#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Sends the server the requests of the two buttons in `BondingChirpView`.
class ChirpMediator : public BaseMediator {
public:
    static constexpr const char* Name = "ChirpMediator";
    ChirpMediator() : BaseMediator(Name) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
};

} // namespace qm
