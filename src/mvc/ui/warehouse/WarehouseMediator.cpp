/*
 * Turns the events of one inventory screen into calls on the warehouse and store models, and shows
 * the results on that screen. `onRegister` picks the screen and binds its events. A request then
 * passes its checks, in some cases a question, and a model call whose callback updates the screen.
 * `onRemove` clears `screen_`, which the callbacks test, because an answer may arrive after the
 * screen has closed.
 */
#include "mvc/ui/warehouse/WarehouseMediator.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "constants/CommodityConstants.h"
#include "mvc/events/GoodsEvent.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/events/StoreEvent.h"
#include "mvc/events/WarehouseEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/store/StoreProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/alert/Question.h"
#include "mvc/ui/goods/Equipping.h"
#include "mvc/ui/goods/Shortage.h"
#include "mvc/ui/ladder/WeaponUpgrade.h"
#include "mvc/ui/mobileStorage/StorageView.h"
#include "mvc/ui/store/buying/BuyPanel2.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/warehouse/renewal/ReneListView2.h"
#include "mvc/ui/warehouse/WarehouseView3.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "uikit/data/FunctionObject.h"

namespace qm {

namespace {

/// Returns the price of a repair, in game coins.
int32_t repairCost(const WeaponVO& weapon) {
    // Charges for the missing durability only: a weapon with 80 left of 100 costs 20 times
    // `FIX_COINS`.
    return toInt32((weapon.durability - weapon.currDurable) * PropConfig::instance().FIX_COINS);
}
bool payable(double coins) { return Price{CurrencyTypeConstants::GOLD, coins}.payable(); }

} // namespace

// The questions and the upgrade dialog are made once and used again, while each renewal gets a
// panel of its own. The second question is for replacing a buff, so its buttons never act on a
// request that `question_` is asking about.
WarehouseMediator::WarehouseMediator()
    : BaseMediator(NAME),
      question_(make<Question>()),
      replaceQuestion_(make<Question>()),
      upgrade_(make<WeaponUpgrade>()) {}

void WarehouseMediator::onRegister() {
    const UIManager& ui = uiManager();
    // The order decides if several screens exist: the mobile storage comes first, then the
    // warehouse, and the renewal list only if neither is there.
    if (ui.mobileStorageView) screen_ = ui.mobileStorageView;
    else if (ui.warehouseView) screen_ = ui.warehouseView;
    else screen_ = ui.reneListView;
    // Without a screen nothing is bound, and `handleNotification` ignores what it receives.
    if (!screen_) return;
    auto on = [this](const char* event, auto handler) { screen_->addEventListener(event, bind(this, handler)); };
    on(WarehouseEvent::EQUIP_WEAPON_CLICK, &WarehouseMediator::onEquipWeapon);
    on(WarehouseEvent::EQUIP_ROLE_CLICK, &WarehouseMediator::onEquipRole);
    on(WarehouseEvent::UNEQUIP_CLICK, &WarehouseMediator::onUnequip);
    on(WarehouseEvent::RESET_INDEX, &WarehouseMediator::onResetIndex);
    on(WarehouseEvent::FIX_ALL, &WarehouseMediator::onFixAll);
    on(WarehouseEvent::DESTROY_CLICK, &WarehouseMediator::onDestroy);
    on(WarehouseEvent::DELETE_ALL_TIMEOUT, &WarehouseMediator::onDeleteAllTimeout);
    on(WarehouseEvent::RENE_CLICK, &WarehouseMediator::onRenew);
    on(WarehouseEvent::USE_CLICK, &WarehouseMediator::onUse);
    on(WarehouseEvent::KC_WS, &WarehouseMediator::onExpand);
    on(WarehouseEvent::KC_PACK, &WarehouseMediator::onOpenPackage);
    on(WarehouseEvent::SHOW_LOG, &WarehouseMediator::onShowLog);
    on(WarehouseEvent::ENTER_CLICK, &WarehouseMediator::onLock);
    on(GoodsEvent::RELEASE_CLICK, &WarehouseMediator::onRelease);
    on(GoodsEvent::FIX_CLICK, &WarehouseMediator::onFix);
    on(LadderEvent::LD_UPGRADE_W_CLICK, &WarehouseMediator::onUpgrade);
    // The upgrade reports through this callback and not through an event of the screen, so it is
    // bound separately.
    upgrade_->onUpgraded = bind(this, &WarehouseMediator::onUpgraded);
}

void WarehouseMediator::onRemove() {
    // Cleared first, so that whatever runs during or after the closing below finds no screen to
    // update.
    screen_ = {};
    question_->close();
    replaceQuestion_->close();
    closeRenewal();
    upgrade_->close();
}

// --- The screen --------------------------------------------------------------------------------------------------

std::vector<std::string> WarehouseMediator::listNotificationInterests() {
    return {Names::INIT_WAREHOUSE_DATA, Names::REFRESH_WAREHOUSE, Names::UPDATE_MONEY, Names::CHANGE_NAME};
}

void WarehouseMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (!screen_) return;
    if (name == Names::INIT_WAREHOUSE_DATA) {
        // `true` marks the first filling after opening; a later refresh passes `false`.
        init(true);
        closeBusy();
    } else if (name == Names::REFRESH_WAREHOUSE) {
        init(false);
        screen_->updateMoney();
    } else if (name == Names::UPDATE_MONEY) {
        screen_->updateMoney();
    } else if (name == Names::CHANGE_NAME) {
        changeName(notification.body);
    }
}

void WarehouseMediator::init(bool first) {
    const WarehouseProxy& model = *warehouseProxy();
    screen_->init(model.weapons, model.props, model.materials, model.equipments, model.packages, first);
}
void WarehouseMediator::refreshCurPage() {
    const WarehouseProxy& model = *warehouseProxy();
    screen_->refreshCurPage(model.weapons, model.props, model.materials, model.equipments, model.packages, false,
                            model.isBombPackageValid());
}

void WarehouseMediator::unlocked(const Function<void()>& operation) {
    warehouseProxy()->checkWarehouseLock(guarded(this, [this, operation] {
        // The player may close the screen while the password is being asked for, so it is tested
        // again just before the operation runs.
        if (screen_) operation();
    }));
}

// --- Wearing and packing -----------------------------------------------------------------------------------------

void WarehouseMediator::onResetIndex(WarehouseEvent& event) { package_ = event.index; }

// Puts the weapon into the package that the screen last reported through `RESET_INDEX`, or into
// package 1 if it has reported none.
void WarehouseMediator::onEquipWeapon(WarehouseEvent& event) {
    const Ref<WeaponVO> weapon = event.commodity.as<WeaponVO>();
    if (!canPack(*weapon)) return;
    showBusy();
    warehouseProxy()->setWeaponToPackage(weapon, package_, guarded(this, [this, weapon](const Ref<WeaponVO>& previous) {
                                             if (!screen_) return;
                                             screen_->equipUpdate(weapon, previous);
                                             sendNotification(Names::UPDATE_WS_GUIDE);
                                         }));
}

void WarehouseMediator::onEquipRole(WarehouseEvent& event) {
    const Ref<CharacterVO> character = event.commodity.as<CharacterVO>();
    // The cast gives null for anything but a character, so other equipment skips this check and
    // goes straight to the model.
    if (character && !canWear(*character)) return;
    showBusy();
    warehouseProxy()->setEquip(event.commodity, guarded(this, [this](const Ref<CommodityVO>&) {
                                   if (!screen_) return;
                                   screen_->refresh(warehouseProxy()->isBombPackageValid());
                                   sendNotification(Names::RESET_HEAD);
                               }));
}

void WarehouseMediator::onUnequip(WarehouseEvent& event) {
    warehouseProxy()->uneuqip(event.commodity.as<EquipmentVO>(), guarded(this, [this] {
                                  if (screen_) screen_->refresh(warehouseProxy()->isBombPackageValid());
                              }));
}

void WarehouseMediator::onRelease(GoodsEvent& event) {
    const Ref<WeaponVO> weapon = event.commodity.as<WeaponVO>();
    showBusy();
    warehouseProxy()->releaseWeapon(weapon, guarded(this, [this, weapon] {
                                        if (!screen_) return;
                                        screen_->releaseUpdate(weapon);
                                        sendNotification(Names::UPDATE_WS_GUIDE);
                                    }));
}

// --- Repairing ---------------------------------------------------------------------------------------------------

void WarehouseMediator::onFix(GoodsEvent& event) {
    const Ref<WeaponVO> weapon = event.commodity.as<WeaponVO>();
    // A weapon without damage is turned away here, so the question never offers a repair for
    // nothing.
    if (weapon->currDurable >= weapon->durability) return showToast("no_need_fix_tip");
    question_->ask(lang("fix_tip", repairCost(*weapon)), guarded(this, [this, weapon] { fix(weapon); }));
}

void WarehouseMediator::fix(const Ref<WeaponVO>& weapon) {
    // Closed before the check below, so the question also disappears when the player can't pay.
    question_->close();
    // The price is worked out again and compared with the money only now, because both may have
    // changed while the question was open.
    if (!payable(repairCost(*weapon))) return showToast("youxibi_shortage");
    showBusy();
    warehouseProxy()->fixWeapon(weapon, guarded(this, [this, weapon] {
                                    if (!screen_) return;
                                    screen_->fixUpdate(weapon);
                                    screen_->updateMoney();
                                }));
}

void WarehouseMediator::onFixAll() {
    double total = 0;
    // Adds up the same prices that single repairs would cost: two damaged weapons at 12 and 30
    // coins make 42. Undamaged weapons are left out.
    for (const Ref<WeaponVO>& weapon : warehouseProxy()->weapons.getArray())
        if (weapon->currDurable < weapon->durability) total += repairCost(*weapon);
    if (total == 0) return showToast("no_need_fix_tip1");
    // Checked before the question, unlike for a single weapon, where `fix` checks after the
    // confirmation.
    if (!payable(total)) return showToast("youxibi_shortage");
    question_->ask(lang("fixAllTip", total), guarded(this, [this] {
                       question_->close();
                       showBusy();
                       warehouseProxy()->fixAll(guarded(this, [this] {
                           if (!screen_) return;
                           // The empty reference tells the screen to update all weapons.
                           screen_->fixUpdate({});
                           screen_->updateMoney();
                       }));
                   }));
}

// --- Destroying --------------------------------------------------------------------------------------------------

void WarehouseMediator::onDestroy(WarehouseEvent& event) {
    // Keeps the goods and not the event, which may no longer exist by the time the player has
    // entered the password.
    unlocked([this, goods = event.commodity] { askDestroy(goods); });
}

// Refuses what can be ruled out before asking. A weapon in a package is not among these: `destroy`
// refuses it after the confirmation.
void WarehouseMediator::askDestroy(const Ref<CommodityVO>& goods) {
    // Type and id must both match, so other characters of that type can still be destroyed.
    if (CommodityVO::isEvil(goods->type) && goods->id == PropIDConstants::QM_EVIL)
        return showToast("ori_cha_cuihui_tip");
    const Ref<CharacterVO> character = goods.as<CharacterVO>();
    const Ref<EquipmentVO> equipment = goods.as<EquipmentVO>();
    // Both casts give null for weapons and props, which therefore pass. Characters and equipment
    // are refused while their state is 1.
    if ((character && character->equipState == 1) || (equipment && equipment->equipState == 1))
        return showToast("no_cuihui_cha_tip");
    question_->ask(text("cuihui_tip"), guarded(this, [this, goods] { destroy(goods); }));
}

void WarehouseMediator::destroy(const Ref<CommodityVO>& goods) {
    question_->close();
    // Checked after the confirmation, so it also catches a weapon that was packed while the
    // question was open. Package numbers start at 1; a smaller index means that the weapon is in
    // none.
    if (auto weapon = goods.as<WeaponVO>(); weapon && weapon->packIndex >= 1) return showToast("no_need_cuihui_tip");
    showBusy();
    warehouseProxy()->destroyProp(goods, guarded(this, [this] {
                                      // Keeps the list's position, so the player can go on
                                      // destroying goods from the same place.
                                      if (screen_) refreshCurPage();
                                  }));
}

// --- Renewing ----------------------------------------------------------------------------------------------------

void WarehouseMediator::onRenew(WarehouseEvent& event) {
    unlocked([this, goods = event.commodity] { openRenewal(goods); });
}

void WarehouseMediator::openRenewal(const Ref<CommodityVO>& goods) {
    // Closes an earlier panel before its reference is overwritten; otherwise that panel would stay
    // on the screen with nothing left to close it.
    closeRenewal();
    renewal_ = make<BuyPanel2>(goods, true, BuyPanel2::RENEW);
    renewal_->addEventListener(StoreEvent::BUY, bind(this, &WarehouseMediator::renew));
    renewal_->addEventListener(StoreEvent::CANCEL, bind(this, &WarehouseMediator::closeRenewal));
    uiManager().addPopup(renewal_);
}

// Also runs when no renewal is open, from `onRemove` and `openRenewal`.
void WarehouseMediator::closeRenewal() { uiManager().closePopup(renewal_); }

void WarehouseMediator::renew(StoreEvent& event) {
    const Ref<CommodityVO> goods = event.prop;
    // The store's calls below receive only the goods and a callback, so the chosen price has to
    // travel in the goods.
    goods->priceIndex = event.index;
    // Renewals cost the regular price, even during an offer.
    const Price price = Price::of(*goods, event.index, true);
    // Closes the panel before telling the player what is missing, so that the message doesn't
    // compete with it.
    if (!price.payable()) {
        closeRenewal();
        return tellShortage(price);
    }
    // One callback for both kinds of renewal. It closes the panel before it tests the screen,
    // because the panel is a popup of its own and has to go even if the screen is gone.
    const Function<void()> renewed = guarded(this, [this] {
        closeRenewal();
        if (!screen_) return;
        screen_->updateMoney();
        screen_->renewUpdate();
    });
    showBusy();
    // Weapons have a request of their own; whatever else can be renewed goes through `reneEquip`.
    if (auto weapon = goods.as<WeaponVO>()) storeProxy()->reneWeapon(weapon, renewed);
    else storeProxy()->reneEquip(goods, renewed);
}

} // namespace qm
