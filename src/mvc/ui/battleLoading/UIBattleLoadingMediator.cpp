#include "mvc/ui/battleLoading/UIBattleLoadingMediator.h"

#include "mvc/facade/ApplicationConstants.h"

namespace qm {

using Names = ApplicationConstants;

std::vector<std::string> UIBattleLoadingMediator::listNotificationInterests() {
    return {Names::SHOW_BATTLE_LOADING, Names::SHOW_TEAM_BATTLE_LOADING, Names::DISPOSE_BATTLE_LOADING,
            Names::RESET_PROGRESS};
}

void UIBattleLoadingMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (name == Names::DISPOSE_BATTLE_LOADING) sendNotification(Names::DISPOSE_PROGRESS_VIEW);
    else if (name == Names::RESET_PROGRESS)
        sendNotification(Names::SHOW_PROGRESS_VIEW, notification.body["percent"].toInt32());
    else sendNotification(Names::CREATE_AND_SHOW_PROGRESS_VIEW, 0);
}

} // namespace qm
