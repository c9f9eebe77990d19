/*
 * Takes a purchase from the store view's BUY event through a panel, a price test and the server's
 * reply to the offer to wear a new character. onRequest opens the panel, whose own BUY event leads
 * to onBuy; onBought then closes it and refreshes the money. The mobile view goes before the
 * desktop one wherever both are looked for. At most one panel is held, in panel_, and open_ tells
 * late replies whether the mediator is still registered.
 */
#include "mvc/manager/store/StoreMediator.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "constants/SceneStateConstants.h"
#include "mvc/events/mobile/MobileStoreEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/manager/Notices.h"
#include "mvc/manager/Question.h"
#include "mvc/manager/store/Shortage.h"
#include "mvc/manager/store/StoreProxy.h"
#include "mvc/manager/warehouse/Equipping.h"
#include "mvc/manager/warehouse/WarehouseProxy.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/mobileStore/MobileBuyPanelView.h"
#include "mvc/ui/mobileStore/MobileStoreView.h"
#include "mvc/ui/store/BuyPanel2.h"
#include "mvc/ui/store/BuyWeaponView.h"
#include "mvc/ui/store/StoreView3.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "uikit/data/FunctionObject.h"
#include "zgamenet/logicServerData/Store.h"

namespace qm {

using Names = ApplicationConstants;

// One question is made here and used again for each offer.
StoreMediator::StoreMediator() : BaseMediator(NAME), question_(make<Question>()) {}

void StoreMediator::onRegister() {
    const UIManager& ui = uiManager();
    open_ = true;
    if (ui.mobileStoreView)
        ui.mobileStoreView->addEventListener(StoreEvent::BUY, bind(this, &StoreMediator::onRequest));
    else if (ui.storeView) ui.storeView->addEventListener(StoreEvent::BUY, bind(this, &StoreMediator::onRequest));
}

void StoreMediator::onRemove() {
    // Cleared so that a purchase reply still on its way is dropped in onBuy's callback and opens
    // no question after the store has gone.
    open_ = false;
    closePanel();
    question_->close();
}

// --- Notifications, most of them for the desktop store -------------------------------------------------------------

std::vector<std::string> StoreMediator::listNotificationInterests() {
    return {Names::INIT_STORE_DATA,      Names::UPDATE_MONEY,  Names::STORE_RENDER_START, Names::STORE_RENDER_STOP,
            Names::RESET_WAREHOUSE_ROLE, Names::REFRESH_STORE, Names::DISPOSE_BUY_PANEL};
}

void StoreMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (name == Names::DISPOSE_BUY_PANEL) return closePanel();
    // The mobile store needs only its money updated, so this comes before the test for the desktop
    // view, where the other names end if that view is absent.
    if (name == Names::UPDATE_MONEY && uiManager().mobileStoreView) return uiManager().mobileStoreView->updateMoney();
    const Ref<StoreView3> store = uiManager().storeView;
    if (!store) return;
    if (name == Names::INIT_STORE_DATA) initStore();
    else if (name == Names::UPDATE_MONEY) store->updateMoney();
    else if (name == Names::STORE_RENDER_START) store->continueRender();
    else if (name == Names::STORE_RENDER_STOP) store->stopRender();
    else if (name == Names::RESET_WAREHOUSE_ROLE) store->show.changeWarehouseRole();
    else if (name == Names::REFRESH_STORE) store->shop.refreshLimitNumProp(storeProxy()->limitsProps());
}

// Relies on handleNotification having found the desktop view; it isn't tested again here.
void StoreMediator::initStore() {
    const PropConfig& goods = PropConfig::instance();
    SceneStateConstants::setFuState(SceneStateConstants::STORE_STATE);
    uiManager().storeView->initData(goods.weapons, goods.props, goods.materials, goods.characters, goods.evils,
                                    goods.equipments, storeProxy()->limitsProps());
    closeBusy();
}

// --- The purchase panel --------------------------------------------------------------------------------------------

void StoreMediator::onRequest(StoreEvent& event) {
    // Keeps the event alive for the lock check, whose callback may run after this handler has
    // returned.
    const Ref<StoreEvent> request(&event);
    // The mobile panel opens at once; only the desktop store goes through the warehouse lock.
    if (uiManager().mobileStoreView) return openPanel(make<MobileBuyPanelView>(event.prop, event.original));
    warehouseProxy()->checkWarehouseLock(guarded(this, [this, request] { openDesktopPanel(request); }));
}

void StoreMediator::openDesktopPanel(const Ref<StoreEvent>& request) {
    if (!request->prop.as<WeaponVO>()) return openPanel(make<BuyPanel2>(request->prop, request->original));
    openPanel(make<BuyWeaponView>(request->prop, request->original, request->arr));
    // Must follow openPanel: that closes the former panel, and if it was a weapon's, closePanel
    // sends STORE_RENDER_START, which would undo a stop sent earlier.
    sendNotification(Names::STORE_RENDER_STOP);
}

void StoreMediator::openPanel(const Ref<BaseObject>& panel) {
    closePanel();
    panel_ = panel;
    panel->addEventListener(StoreEvent::BUY, bind(this, &StoreMediator::onBuy));
    panel->addEventListener(StoreEvent::CANCEL, bind(this, &StoreMediator::closePanel));
    uiManager().addPopup(panel);
}

void StoreMediator::closePanel() {
    // panel_ is emptied before anything else, so a nested call finds nothing to close, while the
    // local reference keeps the panel alive until the end, even when its own event led here.
    const Ref<BaseObject> panel = std::exchange(panel_, nullptr);
    if (!panel) return;
    uiManager().removePopup(panel);
    panel->destroy();
    // Only the weapon panel stopped the store's rendering, so only it starts it again.
    if (panel.as<BuyWeaponView>()) sendNotification(Names::STORE_RENDER_START);
}

// --- Buying ----------------------------------------------------------------------------------------------------------

void StoreMediator::onBuy(StoreEvent& event) {
    const Ref<CommodityVO> goods = event.prop;
    // The chosen price option goes into the goods themselves, which are then handed to
    // buyCommodity; the price tested below is taken from the same index.
    goods->priceIndex = event.index;
    const Price price = Price::of(*goods, event.index, event.original);
    if (!price.payable()) {
        // The panel goes first, and nothing is asked of the server when the price can't be paid.
        closePanel();
        return tellShortage(price);
    }
    showBusy();
    storeProxy()->buyCommodity(goods, event.original, guarded(this, [this, goods](const Ref<CommodityVO>& item) {
                                   if (open_) onBought(goods, item);
                               }));
}

void StoreMediator::onBought(const Ref<CommodityVO>& goods, const Ref<CommodityVO>& item) {
    closePanel();
    const UIManager& ui = uiManager();
    if (ui.mobileStoreView) ui.mobileStoreView->updateMoney();
    else if (ui.storeView) ui.storeView->updateMoney();
    // The reply may bring no item, so it is tested before its type is read; weapons and items that
    // aren't roles end without an offer.
    if (!goods.as<WeaponVO>() && item && CommodityVO::isRole(item->type)) offerToWear(item.as<CharacterVO>());
}

void StoreMediator::offerToWear(const Ref<CharacterVO>& character) {
    const LanManager& texts = LanManager::instance();
    question_->ask(texts.getLang("equipTip2", character->displayName()),
                   guarded(this, [this, character] { wear(character); }), texts.getLang("equip"),
                   texts.getLang("dontEquip"));
}

void StoreMediator::wear(const Ref<CharacterVO>& character) {
    // Asked only now, when the player has agreed; a character that can't be worn just closes the
    // question.
    if (!canWear(*character)) return question_->close();
    showBusy();
    warehouseProxy()->setEquip(character, guarded(this, [this](const Ref<CommodityVO>&) {
                                   // This mediator listens to the name too: the desktop store
                                   // changes the role it shows. The question stays open until this
                                   // reply.
                                   sendNotification(Names::RESET_WAREHOUSE_ROLE);
                                   question_->close();
                               }));
}

} // namespace qm
