/*
 * Opens and closes the storage screen in answer to two notifications. UIManager holds the view,
 * and WarehouseMediator is created and removed along with it. Opening first runs the warehouse
 * checks, then puts the view into the main container and asks for the warehouse data.
 */
#include "mvc/ui/mobileStorage/UIMobileStorageMediator.h"

#include "constants/SceneStateConstants.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/MobileDisposeView.h"
#include "mvc/ui/mobileMain/MobileContainerView.h"
#include "mvc/ui/mobileStorage/StorageView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/warehouse/WarehouseMediator.h"

namespace qm {

std::vector<std::string> UIMobileStorageMediator::listNotificationInterests() {
    return {Names::MOBILE_SHOW_STORAGE_VIEW, Names::MOBILE_DISPOSE_STORAGE_VIEW};
}

void UIMobileStorageMediator::handleNotification(const Notification& notification) {
    // Just two names are subscribed above, so the else branch can only mean closing. A third name
    // would need its own branch.
    if (notification.name == Names::MOBILE_SHOW_STORAGE_VIEW) showView();
    else disposeView();
}

void UIMobileStorageMediator::showView() {
    UIManager& ui = uiManager();
    SceneStateConstants::setState(SceneStateConstants::MOBILE_STORAGE_STATE);
    showBusy();
    warehouseProxy()->checkBombPackage();
    warehouseProxy()->checkTimeoutBag();
    // A repeated show notification finds the view and keeps it, so no second WarehouseMediator is
    // created for it.
    if (!ui.mobileStorageView) {
        ui.mobileStorageView = make<StorageView>();
        LogicMediatorManager::instance().createMediator<WarehouseMediator>(WarehouseMediator::NAME);
    }
    MobileDisposeView::disposeView(ui, StorageView::viewName);
    ui.mobileContainerView->add(ui.mobileStorageView);
    sendNotification(Names::INIT_WAREHOUSE_DATA);
    closeBusy();
}

void UIMobileStorageMediator::disposeView() {
    LogicMediatorManager::instance().removeMediator(WarehouseMediator::NAME);
    // The shared pointer is cleared before the view is destroyed, so nobody can fetch a dying view
    // from UIManager. A second close finds null and stops at the next line.
    Ref<StorageView> view = std::exchange(uiManager().mobileStorageView, nullptr);
    if (!view) return;
    view->leaveParent();
    view->destroy();
}

} // namespace qm
