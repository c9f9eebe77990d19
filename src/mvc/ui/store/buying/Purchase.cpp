/*
 * Leads a purchase from the warehouse lock through a panel to the server request and, for a
 * character, to the offer to wear it. Panels only report the player's decision by events; the
 * balance check and the request happen here. `panel_` holds the panel shown last, and `open`
 * closes it before it shows another.
 */
#include "mvc/ui/store/buying/Purchase.h"

#include "config/LanManager.h"
#include "mvc/events/StoreEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/models/store/StoreProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/alert/Question.h"
#include "mvc/ui/goods/Equipping.h"
#include "mvc/ui/goods/Shortage.h"
#include "mvc/ui/store/buying/BuyPanel2.h"
#include "mvc/ui/store/buying/BuyWeaponView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "uikit/data/FunctionObject.h"

namespace qm {

// --- The panel ---------------------------------------------------------------------------------------------------

void Purchase::ask(const Ref<CommodityVO>& goods, bool original, const List<Ref<CommodityVO>>& list) {
    warehouseProxy()->checkWarehouseLock(
        guarded(this, [this, goods, original, list] { showPanel(goods, original, list); }));
}

void Purchase::showPanel(const Ref<CommodityVO>& goods, bool original, const List<Ref<CommodityVO>>& list) {
    const Ref<WeaponVO> weapon = goods.as<WeaponVO>();
    if (!weapon) return open(make<BuyPanel2>(goods, original));
    open(make<BuyWeaponView>(weapon, original, list));
    // Must follow `open`, which first calls `close`: if the previous panel showed a weapon, that
    // restarts the store's figure, and would undo a stop sent earlier.
    sendNotification(Names::STORE_RENDER_STOP); // pauses the store's figure: one preview is enough
}

void Purchase::open(const Ref<BaseObject>& panel) {
    close();
    panel_ = panel;
    panel->addEventListener(StoreEvent::BUY, bind(this, &Purchase::onBuy));
    panel->addEventListener(StoreEvent::CANCEL, bind(this, &Purchase::close));
    UIManager::instance().addPopup(panel);
}

void Purchase::close() {
    // Only a weapon's panel has paused the store's figure, so only such a panel starts it again.
    const bool showsWeapon = panel_.as<BuyWeaponView>() != nullptr;
    UIManager::instance().closePopup(panel_);
    if (showsWeapon) sendNotification(Names::STORE_RENDER_START);
}

// --- Buying ------------------------------------------------------------------------------------------------------

void Purchase::onBuy(StoreEvent& event) {
    const Ref<CommodityVO> goods = event.prop;
    // `buyCommodity` gets no index, so the player's choice travels in the goods.
    goods->priceIndex = event.index;
    const Price price = Price::of(*goods, event.index, event.original);
    if (!price.payable()) {
        // Without enough money, no request is sent, and the panel makes way for the message.
        close();
        return tellShortage(price);
    }
    showBusy();
    storeProxy()->buyCommodity(goods, event.original,
                               guarded(this, [this, goods](const Ref<CommodityVO>& item) { bought(goods, item); }));
}

// Runs when the server has answered; until then the panel stays open. `item` is null for props, so
// it is checked before its type is read.
void Purchase::bought(const Ref<CommodityVO>& goods, const Ref<CommodityVO>& item) {
    close();
    if (item && CommodityVO::isRole(item->type)) offerToWear(item.as<CharacterVO>());
    onBought(goods, item);
}

// --- Wearing -----------------------------------------------------------------------------------------------------

void Purchase::offerToWear(const Ref<CharacterVO>& character) {
    question_->ask(lang("equipTip2", character->displayName()), guarded(this, [this, character] { wear(character); }),
                   lang("equip"), lang("dontEquip"));
}

void Purchase::wear(const Ref<CharacterVO>& character) {
    // Both paths close the question: at once if the character can't be worn, otherwise only after
    // the server has equipped it.
    if (!canWear(*character)) return question_->close();
    showBusy();
    warehouseProxy()->setEquip(character, guarded(this, [this](const Ref<CommodityVO>&) {
                                   sendNotification(Names::RESET_WAREHOUSE_ROLE);
                                   question_->close();
                               }));
}

} // namespace qm
