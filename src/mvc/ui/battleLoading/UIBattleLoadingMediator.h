#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Shows how far a battle's loading is, with the bar of the start for now.
class UIBattleLoadingMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIBattleLoadingMediator";
    UIBattleLoadingMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
};

} // namespace qm
