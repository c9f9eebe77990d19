#include "mvc/ui/mobilePerson/UIMobilePersonMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/manager/LogicMediatorManager.h"
#include "mvc/manager/info/InfoMediator.h"
#include "mvc/manager/player/PlayerProxy.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/mobilePerson/MobilePersonView.h"
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

using Names = ApplicationConstants;

std::vector<std::string> UIMobilePersonMediator::listNotificationInterests() {
    return {Names::MOBILE_SHOW_PERSON_VIEW, Names::MOBILE_DISPOSE_PERSON_VIEW};
}

void UIMobilePersonMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::MOBILE_SHOW_PERSON_VIEW) showView(notification.body.as<PlayerVO>());
    else disposeView();
}

void UIMobilePersonMediator::showView(const Ref<PlayerVO>& player) {
    Ref<MobilePersonView>& view = uiManager().mobilePersonView;
    if (!view) view = make<MobilePersonView>();
    view->setData(player);
    uiManager().addPopup(view);

    // It hands the battles over, and stays.
    LogicMediatorManager::instance().createMediator<InfoMediator>(InfoMediator::NAME);
    playerProxy()->getRecentBattleRecord(player->account, player->platform);
    sendNotification(Names::DISPOSE_LOAD_VIEW);
}

void UIMobilePersonMediator::disposeView() {
    const Ref<MobilePersonView> view = std::exchange(uiManager().mobilePersonView, {});
    if (!view) return;
    uiManager().removePopup(view);
    view->destroy();
}

} // namespace qm
