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

using Names = ApplicationConstants;

void WeaponEquipView::built() {
    BaseObject::built();
    const LanManager& texts = LanManager::instance();
    txtName->setMarkup(texts.getLang("equipWeaponTip1", weapon_->displayName()));
    packageRadio->setLabels({texts.getLang("package1"), texts.getLang("package2"), texts.getLang("package3"),
                             texts.getLang("package4"), texts.getLang("package5")});
    int button = 0;
    for (const Ref<PackageVO>& package : packages_.getArray()) {
        if (package->isTimeout()) packageRadio->disable(button);
        ++button;
    }
    packageRadio->setSelectedIndex(0);
    btnOk->setLabel(texts.getLang("equip"));
    btnOk->clickHandler = bind(this, &WeaponEquipView::onOk);
    btnCancel->setLabel(texts.getLang("dontEquip"));
    btnCancel->clickHandler = bind(this, &WeaponEquipView::onCancel);
}

void WeaponEquipView::onOk() {
    ApplicationFacade::getInstance().sendNotification(
        Names::WEAPON_EQUIP, Value::record({{"weapon", weapon_}, {"index", packageRadio->index() + 1}}));
}
void WeaponEquipView::onCancel() {
    ApplicationFacade::getInstance().sendNotification(Names::DISPOSE_WEAPON_EQUIP_VIEW);
}

} // namespace qm
