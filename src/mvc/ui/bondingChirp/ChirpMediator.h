#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// The two buttons of the binding panel.
class ChirpMediator : public BaseMediator {
public:
    static constexpr const char* Name = "ChirpMediator";
    ChirpMediator() : BaseMediator(Name) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
};

} // namespace qm
