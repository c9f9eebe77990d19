#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class ILoading;

/// The screen that covers the stage while a battle loads. It is kept in `UIManager::loadingView`, where the resource
/// manager also puts its progress bar.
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
