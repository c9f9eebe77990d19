/*
 * Connects the upgrade popup with the object that carries an upgrade out. A click in the view
 * arrives as an event and is passed on with both weapons; when the upgrade reports success, the
 * view is refreshed from the warehouse. Changes of the player's money reach the view as a
 * notification.
 */
#include "mvc/ui/ladder/LadderWeaponUpgradeMediator.h"

#include "mvc/events/LadderEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/ladder/LadderWpUpView.h"
#include "mvc/ui/ladder/WeaponUpgrade.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/WeaponVO.h"

namespace qm {

LadderWeaponUpgradeMediator::LadderWeaponUpgradeMediator() : BaseMediator(NAME), upgrade_(make<WeaponUpgrade>()) {}

void LadderWeaponUpgradeMediator::onRegister() {
    upgrade_->onUpgraded = bind(this, &LadderWeaponUpgradeMediator::onUpgraded);
    // Used without a null check: the view must exist before this mediator is registered.
    const Ref<LadderWpUpView>& view = uiManager().ladderWeaponUpView;
    view->addEventListener("close", bind(this, &LadderWeaponUpgradeMediator::onClose));
    view->addEventListener(LadderEvent::LD_UPGRADE_W_CLICK, bind(this, &LadderWeaponUpgradeMediator::onUpgrade));
}
void LadderWeaponUpgradeMediator::onRemove() { upgrade_->close(); }

std::vector<std::string> LadderWeaponUpgradeMediator::listNotificationInterests() { return {Names::UPDATE_MONEY}; }
// Only one notification is subscribed to, so its name needs no test.
void LadderWeaponUpgradeMediator::handleNotification(const Notification&) {
    if (const Ref<LadderWpUpView>& view = uiManager().ladderWeaponUpView) view->showMoney();
}

void LadderWeaponUpgradeMediator::onClose() { sendNotification(Names::DISPOSE_LD_WP_UP_VIEW); }
void LadderWeaponUpgradeMediator::onUpgrade(LadderEvent& event) { upgrade_->ask(event.w, event.nextWeapon); }
void LadderWeaponUpgradeMediator::onUpgraded(const Ref<WeaponVO>& weapon) {
    // The answer may come after the popup has been disposed of, hence the test.
    if (const Ref<LadderWpUpView>& view = uiManager().ladderWeaponUpView)
        view->resetInfo(warehouseProxy()->weapons, weapon);
}

} // namespace qm
