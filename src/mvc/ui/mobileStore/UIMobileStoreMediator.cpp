/*
 * Runs the store's life from two notifications. Opening has two steps, since the view needs data
 * from the server: `open` sets the scene state and requests it, and `showView` fills and adds the
 * view once the reply is in. Closing removes the mediator and the view together. The view itself
 * is held by `UIManager`, whose pointer tells whether the store exists.
 */
#include "mvc/ui/mobileStore/UIMobileStoreMediator.h"

#include "config/PropConfig.h"
#include "constants/SceneStateConstants.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/store/StoreProxy.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/MobileDisposeView.h"
#include "mvc/ui/mobileMain/MobileContainerView.h"
#include "mvc/ui/mobileStore/MobileStoreView.h"
#include "mvc/ui/store/StoreMediator.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "zgamenet/logicServerData/Store.h"

namespace qm {

using Scenes = SceneStateConstants;

std::vector<std::string> UIMobileStoreMediator::listNotificationInterests() {
    return {Names::MOBILE_SHOW_STORE_VIEW, Names::MOBILE_DISPOSE_STORE_VIEW};
}

void UIMobileStoreMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::MOBILE_SHOW_STORE_VIEW) open();
    else disposeView();
}

void UIMobileStoreMediator::open() {
    Scenes::setState(Scenes::MOBILE_STORE_STATE);
    storeProxy()->getLimitNumProps(awaitHere(guarded(this, [this] { showView(); })));
}

void UIMobileStoreMediator::showView() {
    UIManager& ui = uiManager();
    // A store that is still open keeps its view and mediator and only gets fresh data.
    if (!ui.mobileStoreView) {
        ui.mobileStoreView = make<MobileStoreView>();
        LogicMediatorManager::instance().createMediator<StoreMediator>(StoreMediator::NAME); // listens to the view
    }
    const PropConfig& goods = PropConfig::instance();
    ui.mobileStoreView->initData(goods.weapons, goods.props, goods.materials, goods.characters, goods.evils,
                                 goods.equipments, storeProxy()->limitsProps());
    MobileDisposeView::disposeView(ui, MobileStoreView::viewName);
    ui.mobileContainerView->add(ui.mobileStoreView);
}

void UIMobileStoreMediator::disposeView() {
    LogicMediatorManager::instance().removeMediator(StoreMediator::NAME);
    // Emptying the pointer first means that the next `showView` builds a new view, and a second
    // close finds null and stops.
    Ref<MobileStoreView> view = std::exchange(uiManager().mobileStoreView, nullptr);
    if (!view) return;
    view->leaveParent();
    view->destroy();
}

} // namespace qm
