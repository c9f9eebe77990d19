/*
 * Takes a ladder weapon through its upgrade. `ask()` leads to the price panel, the panel's
 * confirmation to `upgrade()`, and the server's answer to `upgraded()`. The conditions are checked
 * only after the player has confirmed, so the panel also opens for a weapon that can't be
 * upgraded.
 */
#include "mvc/ui/ladder/WeaponUpgrade.h"

#include "config/LadderConfig.h"
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "constants/CommodityConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/goods/Shortage.h"
#include "mvc/ui/ladder/LadderWpUpPayView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "uikit/data/FunctionObject.h"

namespace qm {

void WeaponUpgrade::ask(const Ref<WeaponVO>& weapon, const Ref<WeaponVO>& next) {
    if (weapon->um != CurrencyTypeConstants::REALMONEY) return open(weapon, next);
    warehouseProxy()->checkWarehouseLock(guarded(this, [this, weapon, next] { open(weapon, next); }));
}

void WeaponUpgrade::open(const Ref<WeaponVO>& weapon, const Ref<WeaponVO>& next) {
    // Checked here and not in `ask()`, because opening the warehouse lock can take a while, and
    // another question may be open by then.
    if (panel_) return;
    panel_ = make<LadderWpUpPayView>(weapon, next);
    panel_->addEventListener(LadderEvent::SURE_UPGRADE_CLICK, bind(this, &WeaponUpgrade::upgrade));
    panel_->addEventListener(LadderEvent::CANCEL_UPGRADE_CLICK, bind(this, &WeaponUpgrade::close));
    UIManager::instance().addPopup(panel_);
}

void WeaponUpgrade::close() { UIManager::instance().closePopup(panel_); }

void WeaponUpgrade::upgrade(LadderEvent& event) {
    // Closing first means that every outcome below, refusal or request, leaves room for a new
    // question.
    close();
    const Ref<WeaponVO> weapon = event.w;
    const Ref<WeaponVO> next = PropConfig::instance().weapons.getValue(weapon->nl);
    // The highest level shows in `nl`: it names either no known weapon or the weapon itself.
    if (!next || next->id == weapon->id)
        return sendNotification(Names::SHOW_TIP_VIEW, weapon->displayName() + text("ladder_weaponuprade_max"));

    const HashMap<Ref<LadderVO>>& levels = LadderConfig::s().levels;
    const Ref<LadderVO> level = levels.getValue(toText(weapon->ldLevel));
    // A level that isn't configured sets no condition. If the lock were 1200, a player with 1199
    // points would be refused and one with 1200 let through.
    if (level && QMGameEngine::s().chaPlayer->ladderPoint < level->upgradWeaponLock) {
        const Ref<LadderVO> nextLevel = levels.getValue(toText(next->ldLevel));
        return showToast("ladder_weaponuprade_nolevel", nextLevel ? nextLevel->name() : "");
    }
    if (const Price price = Price::ofUpgrade(*weapon); !price.payable()) return tellShortage(price);
    showBusy();
    ladderProxy()->upgradeWeapon(weapon, event.nextWeapon, bind(this, &WeaponUpgrade::upgraded));
}

void WeaponUpgrade::upgraded(const Ref<WeaponVO>& weapon) {
    // The owner's callback runs first; the notification then makes an open match screen refresh
    // its packages.
    onUpgraded(weapon);
    sendNotification(Names::UPDATE_LADDER_WEAPON);
}

} // namespace qm
