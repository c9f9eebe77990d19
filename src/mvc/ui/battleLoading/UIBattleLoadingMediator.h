#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class ILoading;

/// The screen that covers the stage while a battle loads. It fills the UI manager's place for loading views, which the
/// downloads of the resource list use too.
class UIBattleLoadingMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIBattleLoadingMediator";
    UIBattleLoadingMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void show(bool isTeamBattle);
    void dispose();
};

} // namespace qm
