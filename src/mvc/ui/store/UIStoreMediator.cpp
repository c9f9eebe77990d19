/*
 * Turns notifications into opening and closing the desktop store, single purchases, the question
 * about a weapon package and the offer to recharge. Opening waits for the limited stock first; a
 * counter shared with closing discards outdated answers. Then the view is made, StoreMediator is
 * created for it, and a notification has it filled. Purchases and the recharge offer share one
 * question.
 */
#include "mvc/ui/store/UIStoreMediator.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/store/StoreProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/alert/Question.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/mobileMain/MobileContainerView.h"
#include "mvc/ui/store/buying/Purchase.h"
#include "mvc/ui/store/buying/WeaponEquipMediator.h"
#include "mvc/ui/store/buying/WeaponEquipView.h"
#include "mvc/ui/store/StoreListView.h"
#include "mvc/ui/store/StoreMediator.h"
#include "mvc/ui/store/StoreShowView.h"
#include "mvc/ui/store/StoreView3.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"

namespace qm {

// `question_` is declared before `purchase_` in the class and so exists when the purchase receives
// it. Keep that order.
UIStoreMediator::UIStoreMediator()
    : BaseMediator(NAME), question_(make<Question>()), purchase_(make<Purchase>(question_)) {}

std::vector<std::string> UIStoreMediator::listNotificationInterests() {
    return {Names::SHOW_STORE_VIEW,        Names::DISPOSE_STORE_VIEW,        Names::GOTO_CHARGE,
            Names::SHOW_WEAPON_EQUIP_VIEW, Names::DISPOSE_WEAPON_EQUIP_VIEW, Names::BUY_SOMETHING,
            Names::DISPOSE_ALL_POPUP};
}

// The last branch stands for DISPOSE_ALL_POPUP, the one interest without a test of its own. A new
// interest needs its own branch before it, or it would close the popups.
void UIStoreMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    const Value& body = notification.body;
    if (name == Names::SHOW_STORE_VIEW) open(body);
    else if (name == Names::DISPOSE_STORE_VIEW) disposeStore();
    else if (name == Names::GOTO_CHARGE) offerRecharge();
    else if (name == Names::SHOW_WEAPON_EQUIP_VIEW) askForPackage(body.as<WeaponVO>());
    else if (name == Names::DISPOSE_WEAPON_EQUIP_VIEW) disposePackageQuestion();
    else if (name == Names::BUY_SOMETHING) buySomething(body);
    else closePopups();
}

// --- The store ---------------------------------------------------------------------------------------------------

void UIStoreMediator::open(const Value& tabs) {
    // Each request gets its own number. If two follow each other as 1 and 2, the answer to the
    // first finds `opening_` at 2 and is dropped.
    const int32_t mainTab = tabs["mainTab"].toInt32(), subTab = tabs["subTab"].toInt32(), wish = ++opening_;
    storeProxy()->getLimitNumProps(awaitHere(guarded(this, [this, mainTab, subTab, wish] {
        if (wish == opening_) showStore(mainTab, subTab); // unless the store was closed or requested again meanwhile
    })));
}

void UIStoreMediator::showStore(int32_t mainTab, int32_t subTab) {
    UIManager& ui = uiManager();
    const Ref<Sprite> lobby = ui.containerView ? Ref<Sprite>(ui.containerView) : ui.mobileContainerView;
    // The lobby may have gone while the answer was awaited; then no store is made.
    if (!lobby) return;
    // A store that is already open is used again and refilled, without a second mediator.
    const bool isNew = !ui.storeView;
    if (isNew) ui.storeView = make<StoreView3>();
    const Ref<StoreView3> store = ui.storeView;
    store->setPosition(places::FULL.x, places::FULL.y);
    // StoreMediator subscribes to the view in UIManager when it is registered, so the view must be
    // set before this line. INIT_STORE_DATA has to follow it, because StoreMediator is what
    // answers it by filling the store.
    if (isNew) LogicMediatorManager::instance().createMediator<StoreMediator>(StoreMediator::NAME);
    store->show->changeWeapon(warehouseProxy()->getCurWeaponId());
    lobby->add(store);
    sendNotification(Names::INIT_STORE_DATA);
    sendNotification(Names::DISPOSE_LOAD_VIEW);
    sendNotification(Names::UPDATE_STORE_GUIDE);
    // With both tabs at 0 the store keeps the tabs it has.
    if (mainTab > 0 || subTab > 0) store->shop->showTab(mainTab, subTab);
}

void UIStoreMediator::disposeStore() {
    // Counts even when no store is open, so that a request still waiting for its answer doesn't
    // open one afterwards.
    ++opening_;
    sendNotification(Names::DISPOSE_WAREHOUSELOCK_VIEW);
    // UIManager forgets the store before it is taken apart, so notifications sent during the steps
    // below find none.
    const Ref<StoreView3> store = std::exchange(uiManager().storeView, nullptr);
    if (!store) return;
    LogicMediatorManager::instance().removeMediator(StoreMediator::NAME);
    store->leaveParent();
    store->destroy();
}

// --- Into which package a new weapon goes ------------------------------------------------------------------------

void UIStoreMediator::askForPackage(const Ref<WeaponVO>& weapon) {
    // A reference, so that the assignment below puts the view into UIManager.
    Ref<WeaponEquipView>& view = uiManager().weaponEquipView;
    // Only one question is open at a time: while it is shown, a further weapon raises none.
    if (view || !weapon) return;
    LogicMediatorManager::instance().createMediator<WeaponEquipMediator>(WeaponEquipMediator::NAME);
    view = make<WeaponEquipView>(weapon, warehouseProxy()->packages);
    uiManager().addPopup(view);
}

void UIStoreMediator::disposePackageQuestion() {
    LogicMediatorManager::instance().removeMediator(WeaponEquipMediator::NAME);
    uiManager().closePopup(uiManager().weaponEquipView);
}

// --- Single goods ------------------------------------------------------------------------------------------------

void UIStoreMediator::buySomething(const Value& wish) {
    // Replaces the callback of an earlier wish that led to no purchase; that one is then never
    // called.
    callback_ = FunctionObject(wish["callback"]);
    purchase_->onBought =
        guarded(this, [this](const Ref<CommodityVO>&, const Ref<CommodityVO>& item) { onBought(item); });
    // An id without goods in the catalogue raises no question. `false` asks for the price of a
    // present offer rather than the regular one.
    if (const auto goods = PropConfig::instance().getCommodity(wish["id"].toInt32())) purchase_->ask(goods, false);
}

void UIStoreMediator::onBought(const Ref<CommodityVO>& item) {
    // This mediator listens for the notification itself and answers it with askForPackage.
    if (const auto weapon = item.as<WeaponVO>()) sendNotification(Names::SHOW_WEAPON_EQUIP_VIEW, weapon);
    // The callback is taken out before it runs. It is called once at most, and if it starts
    // another purchase, the new callback isn't wiped out.
    std::exchange(callback_, {}).execuse();
}

// --- Paid currency -----------------------------------------------------------------------------------------------

void UIStoreMediator::offerRecharge() { question_->ask(text("rmb_buy_tip"), bind(this, &UIStoreMediator::recharge)); }

// The handler that offerRecharge gives to the question; it closes the question before the site
// opens.
void UIStoreMediator::recharge() {
    question_->close();
    QMGameEngine::gotoChargeWeb();
}

// The question is closed separately because offerRecharge also opens it without a purchase.
void UIStoreMediator::closePopups() {
    purchase_->close();
    question_->close();
    disposePackageQuestion();
}

} // namespace qm
