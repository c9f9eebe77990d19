#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Does what the two buttons of the binding panel ask for.
class ChirpMediator : public BaseMediator {
public:
    static constexpr const char* Name = "ChirpMediator";
    ChirpMediator() : BaseMediator(Name) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
};

} // namespace qm
