/*
 * Links the open store, mobile or desktop, with the purchase dialogue, the balances and the
 * limited stock. Registration subscribes to the store's BUY event, so the view must already be in
 * UIManager by then. Notifications fill, pause or refresh the desktop store, while updating the
 * money and closing the buy panel work for either store. If both views exist, the mobile one takes
 * precedence.
 */
#include "mvc/ui/store/StoreMediator.h"

#include "config/PropConfig.h"
#include "constants/SceneStateConstants.h"
#include "mvc/events/mobile/MobileStoreEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/store/StoreProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/alert/Question.h"
#include "mvc/ui/mobileStore/MobileBuyPanelView.h"
#include "mvc/ui/mobileStore/MobileStoreView.h"
#include "mvc/ui/store/buying/Purchase.h"
#include "mvc/ui/store/StoreListView.h"
#include "mvc/ui/store/StoreShowView.h"
#include "mvc/ui/store/StoreView3.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "uikit/data/FunctionObject.h"
#include "zgamenet/logicServerData/Store.h"

namespace qm {

// The question lives as long as the mediator, whereas the purchase that shares it is made by
// onRegister.
StoreMediator::StoreMediator() : BaseMediator(NAME), question_(make<Question>()) {}

void StoreMediator::onRegister() {
    const UIManager& ui = uiManager();
    purchase_ = make<Purchase>(question_);
    // The goods that were bought don't matter here; only the balance on the screen has to change.
    purchase_->onBought = guarded(this, [this](const Ref<CommodityVO>&, const Ref<CommodityVO>&) { updateMoney(); });
    if (ui.mobileStoreView)
        ui.mobileStoreView->addEventListener(StoreEvent::BUY, bind(this, &StoreMediator::onRequest));
    else if (ui.storeView) ui.storeView->addEventListener(StoreEvent::BUY, bind(this, &StoreMediator::onRequest));
}

void StoreMediator::onRemove() {
    // The pointer is cleared before close() runs, so a second removal closes only the question.
    if (const Ref<Purchase> purchase = std::exchange(purchase_, nullptr)) purchase->close();
    question_->close();
}

// --- Notifications, most of them for the desktop store -----------------------------------------------------------

std::vector<std::string> StoreMediator::listNotificationInterests() {
    return {Names::INIT_STORE_DATA,      Names::UPDATE_MONEY,  Names::STORE_RENDER_START, Names::STORE_RENDER_STOP,
            Names::RESET_WAREHOUSE_ROLE, Names::REFRESH_STORE, Names::DISPOSE_BUY_PANEL};
}

void StoreMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    // These two come before the check for a desktop store because they serve the mobile store as
    // well.
    if (name == Names::DISPOSE_BUY_PANEL) return purchase_->close();
    if (name == Names::UPDATE_MONEY) return updateMoney();
    const Ref<StoreView3> store = uiManager().storeView;
    if (!store) return;
    if (name == Names::INIT_STORE_DATA) initStore();
    else if (name == Names::STORE_RENDER_START) store->continueRender();
    else if (name == Names::STORE_RENDER_STOP) store->stopRender();
    else if (name == Names::RESET_WAREHOUSE_ROLE) store->show->changeWarehouseRole();
    else if (name == Names::REFRESH_STORE) store->shop->refreshLimitNumProp(storeProxy()->limitsProps());
}

// Called only after handleNotification has found a desktop store, hence no null check here.
void StoreMediator::initStore() {
    const PropConfig& goods = PropConfig::instance();
    SceneStateConstants::setFuState(SceneStateConstants::STORE_STATE);
    uiManager().storeView->initData(goods.weapons, goods.props, goods.materials, goods.characters, goods.evils,
                                    goods.equipments, storeProxy()->limitsProps());
    closeBusy();
}

// --- Buying ------------------------------------------------------------------------------------------------------

void StoreMediator::onRequest(StoreEvent& event) {
    // Without a mobile store the purchase starts at once. Only this way passes on the event's
    // `arr`.
    if (!uiManager().mobileStoreView) return purchase_->ask(event.prop, event.original, event.arr);
    // The answer may come after the event is gone, so the goods are copied into the callback. The
    // mobile store is looked up again inside it: if it was closed meanwhile, no panel opens.
    warehouseProxy()->checkWarehouseLock(guarded(this, [this, goods = event.prop, original = event.original] {
        if (uiManager().mobileStoreView) purchase_->open(make<MobileBuyPanelView>(goods, original));
    }));
}

// With neither store open this does nothing.
void StoreMediator::updateMoney() {
    const UIManager& ui = uiManager();
    if (ui.mobileStoreView) ui.mobileStoreView->updateMoney();
    else if (ui.storeView) ui.storeView->updateMoney();
}

} // namespace qm
