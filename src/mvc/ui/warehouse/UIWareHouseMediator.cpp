/*
 * Opens and closes the desktop warehouse, and routes notifications to this mediator's methods
 * through a single table. The table supplies both the names to subscribe to and the method for
 * each, so the two can't drift apart. Opening creates the view, then its mediator, and then sends
 * the notification that makes that mediator fill the view. Closing undoes this and restarts the
 * store's character preview.
 */
#include "mvc/ui/warehouse/UIWareHouseMediator.h"

#include "constants/SceneStateConstants.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/menu/IMenuView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/warehouse/WarehouseMediator.h"
#include "mvc/ui/warehouse/WarehouseShowView.h"
#include "mvc/ui/warehouse/WarehouseView3.h"
#include "zgamenet/logicServerData/Warehouse.h"

namespace qm {

std::span<const UIWareHouseMediator::Row> UIWareHouseMediator::rows() {
    using M = UIWareHouseMediator;
    // Must be static, because the returned span only points at the rows.
    static constexpr Row all[] = {
        {Names::SHOW_WAREHOUSE_VIEW, &M::showWarehouse},
        {Names::DISPOSE_WAREHOUSE_VIEW, &M::disposeWarehouse},

        {Names::SHOW_WAREHOUSELOCK_VIEW, &M::showLock},
        {Names::DISPOSE_WAREHOUSELOCK_VIEW, &M::disposeLock},
        {Names::SHOW_WAREHOUSEDEBLOC_VIEW, &M::showState},
        {Names::DISPOSE_WAREHOUSEDEBLOC_VIEW, &M::unlock},
        {Names::WAREHOUSELOCK_UNLOCKED, &M::unlocked},
        {Names::SHOW_INPUTPASSWORD_VIEW, &M::showState},
        {Names::SHOW_PASSWORDCHANGE_VIEW, &M::showPasswordChange},
        {Names::SHOW_COUNT_VIEW, &M::showCount},

        {Names::SHOW_CHANGE_NAME_VIEW, &M::showChangeName},
        {Names::DISPOSE_CHANGE_NAME_VIEW, &M::disposePopups},
        {Names::DISPOSE_ALL_POPUP, &M::disposePopups},
        {Names::ADD_PROP_LOG, &M::addLog},
        {Names::SHOW_PROP_LOG_VIEW, &M::showLog},
        {Names::DISPOSE_PROP_LOG_VIEW, &M::disposeLog},
    };
    return all;
}

std::vector<std::string> UIWareHouseMediator::listNotificationInterests() {
    std::vector<std::string> names;
    for (const Row& row : rows()) names.emplace_back(row.name);
    return names;
}

void UIWareHouseMediator::handleNotification(const Notification& notification) {
    // The first row with the name wins, so a second row with the same name would never run.
    // Different names may share a method, as with `showState`.
    for (const Row& row : rows())
        if (notification.name == row.name) return (this->*row.act)(notification.body);
}

void UIWareHouseMediator::showWarehouse(const Value&) {
    constexpr int32_t menuEntry = 1, noArrow = 1;
    UIManager& ui = uiManager();
    if (!ui.containerView) return;
    WarehouseProxy& model = *warehouseProxy();
    model.checkBombPackage();
    model.checkTimeoutBag();
    SceneStateConstants::setFuState(SceneStateConstants::WAREHOUSE_STATE);
    // If the warehouse is already open, the view and its mediator are kept, and the steps below
    // only bring them up to date.
    if (!ui.warehouseView) {
        // Closing the renewal list removes its `WarehouseMediator`: the warehouse needs a new one.
        sendNotification(Names::DISPOSE_RENE_LIST_VIEW);
        // Has to be stored before the mediator is created, because `WarehouseMediator::onRegister`
        // looks up its screen in the `UIManager`.
        ui.warehouseView = make<WarehouseView3>();
        LogicMediatorManager::instance().createMediator<WarehouseMediator>(WarehouseMediator::NAME);
        sendNotification(Names::STORE_RENDER_STOP); // pauses the store's character preview: the warehouse has its own
    }
    const Ref<WarehouseView3> view = ui.warehouseView;
    view->setPosition(places::FULL.x, places::FULL.y);
    ui.containerView->add(view);
    view->showLeft();
    view->showRight(model.weaponSize, model.propSize, model.materiaSize,
                    model.warehouseLock ? model.warehouseLock->s : noArrow);
    // Needs the mediator from above: its handler passes the model's goods to the view.
    sendNotification(Names::INIT_WAREHOUSE_DATA);
    sendNotification(Names::DISPOSE_LOAD_VIEW);
    if (ui.menuView) ui.menuView->selectedIndex(menuEntry);
    view->show->setHasBombPackage(model.isBombPackageValid());
}

void UIWareHouseMediator::disposeWarehouse(const Value&) {
    // Empties the shared field at once, so a repeated call finds null and returns. The local
    // reference keeps the view alive until it is destroyed below.
    const Ref<WarehouseView3> view = std::exchange(uiManager().warehouseView, nullptr);
    if (!view) return;
    // Comes before the view is destroyed, so that the mediator lets go of its screen and closes
    // its own popups first.
    LogicMediatorManager::instance().removeMediator(WarehouseMediator::NAME);
    view->leaveParent();
    view->destroy();
    sendNotification(Names::STORE_RENDER_START);
    warehouseProxy()->removeNewTag();
    sendNotification(Names::SHOW_NEW_ITEMS);
}

} // namespace qm
