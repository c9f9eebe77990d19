/*
 * Fills two weapon popups, one about worn-out weapons and one that offers to equip a new weapon.
 * The buttons don't remove the popups themselves: they send notifications, and UIAlertMediator
 * closes the popup or starts equipping.
 */
#include "mvc/ui/alert/WeaponAlerts.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/alert/AlertView.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(BrokenWeaponAlert)
RECORD_TABLE(EquipWeaponAlert)

// --- Worn out ----------------------------------------------------------------------------------------------------

void BrokenWeaponAlert::built() {
    placeMessage(*this, *txtInfo);
    btnOk->setLabel(lang("enter_warehouse"));
    btnOk->clickHandler = bind(this, &BrokenWeaponAlert::onOk);
    btnCancel->setLabel(text("close"));
    btnCancel->clickHandler = bind(this, &BrokenWeaponAlert::onCancel);
}

// Takes one list of weapons per package. With a single weapon, the text names it and its package,
// counted from 1: a weapon in `weapons[1]` is reported for package 2. With more, a general text
// replaces the sentence, so it doesn't matter that the loop keeps just the last one. Without
// weapons the text is empty.
void BrokenWeaponAlert::refresh(const std::vector<std::vector<Ref<WeaponVO>>>& weapons) {
    size_t count = 0;
    std::string broken;
    for (size_t package = 0; package < weapons.size(); ++package)
        for (const auto& weapon : weapons[package]) {
            ++count;
            broken = text("no_njd_s_tip1", toText(package + 1)) + weapon->displayName() + text("no_njd_s_tip2");
        }
    txtInfo->setText(count > 1 ? text("no_njd_m_tip") : broken);
    // The new text can differ in size, so the placing done in `built` has to be repeated.
    placeMessage(*this, *txtInfo);
}

// Asks for the popup to be closed first, so that the callback can open another screen.
void BrokenWeaponAlert::answer(const Function<void()>& callback) {
    sendNotification(Names::DISPOSE_ALERT);
    callback();
}

// --- New ---------------------------------------------------------------------------------------------------------

void EquipWeaponAlert::built() {
    itemIcon->setUrl(weapon_->smallUrl(), weapon_->smallUrl_backup());
    txtInfo->setMarkup(lang("equipTip4", weapon_->displayName()));
    btnOk->setLabel(lang("equipImmediate"));
    btnOk->clickHandler = bind(this, &EquipWeaponAlert::onOk);
    btnCancel->setLabel(lang("gotoWarehouseLater"));
    btnCancel->clickHandler = bind(this, &EquipWeaponAlert::onCancel);
}

// Leaves the popup open: the mediator dismisses it from the callback of its equip request, and a
// refused weapon leaves it in place.
void EquipWeaponAlert::onOk() { sendNotification(Names::EQUIP_WEAPON, weapon_); }
void EquipWeaponAlert::onCancel() { sendNotification(Names::DISPOSE_EQUIP_WEAPON_ALERT); }

} // namespace qm
