/*
 * Labels one button for each package, and turns the player's answer into a notification. The view
 * doesn't equip anything or close itself: `WeaponEquipMediator` handles the choice and asks for
 * the view's removal.
 */
#include "mvc/ui/store/buying/WeaponEquipView.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(WeaponEquipView)

void WeaponEquipView::built() {
    BaseObject::built();
    txtName->setMarkup(lang("equipWeaponTip1", weapon_->displayName()));
    packageRadio->setLabels({lang("package1"), lang("package2"), lang("package3"), lang("package4"), lang("package5")});
    // Buttons and packages are matched by position alone: if the second package in the table has
    // expired, button 1 is disabled.
    int button = 0;
    for (const Ref<PackageVO>& package : packages_.getArray()) {
        if (package->isTimeout()) packageRadio->disable(button);
        ++button;
    }
    packageRadio->setSelectedIndex(0);
    btnOk->setLabel(lang("equip"));
    btnOk->clickHandler = bind(this, &WeaponEquipView::onOk);
    btnCancel->setLabel(lang("dontEquip"));
    btnCancel->clickHandler = bind(this, &WeaponEquipView::onCancel);
}

void WeaponEquipView::onOk() {
    // The tab counts from 0 but packages count from 1, so the third button, index 2, sends 3.
    sendNotification(Names::WEAPON_EQUIP, Value::record({{"weapon", weapon_}, {"index", packageRadio->index() + 1}}));
}
void WeaponEquipView::onCancel() { sendNotification(Names::DISPOSE_WEAPON_EQUIP_VIEW); }

} // namespace qm
