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

using Names = ApplicationConstants;

// --- worn out --------------------------------------------------------------------------------------------------------

void BrokenWeaponAlert::built() {
    const LanManager& texts = LanManager::instance();
    placeMessage(*this, *txtInfo);
    btnOk->setLabel(texts.getLang("enter_warehouse"));
    btnOk->clickHandler = bind(this, &BrokenWeaponAlert::onOk);
    btnCancel->setLabel(texts.getText("close"));
    btnCancel->clickHandler = bind(this, &BrokenWeaponAlert::onCancel);
}

void BrokenWeaponAlert::refresh(const std::vector<std::vector<Ref<WeaponVO>>>& weapons) {
    const LanManager& texts = LanManager::instance();
    size_t count = 0;
    std::string text;
    for (size_t package = 0; package < weapons.size(); ++package)
        for (const auto& weapon : weapons[package]) {
            ++count;
            text = texts.getText("no_njd_s_tip1", toText(package + 1)) + weapon->displayName() +
                   texts.getText("no_njd_s_tip2");
        }
    txtInfo->setText(count > 1 ? texts.getText("no_njd_m_tip") : text);
    placeMessage(*this, *txtInfo);
}

void BrokenWeaponAlert::answer(const Function<void()>& callback) {
    ApplicationFacade::getInstance().sendNotification(Names::DISPOSE_ALERT);
    callback();
}

// --- new -------------------------------------------------------------------------------------------------------------

void EquipWeaponAlert::built() {
    const LanManager& texts = LanManager::instance();
    itemIcon->setUrl(weapon_->smallUrl(), weapon_->smallUrl_backup());
    txtInfo->setMarkup(texts.getLang("equipTip4", weapon_->displayName()));
    btnOk->setLabel(texts.getLang("equipImmediate"));
    btnOk->clickHandler = bind(this, &EquipWeaponAlert::onOk);
    btnCancel->setLabel(texts.getLang("gotoWarehouseLater"));
    btnCancel->clickHandler = bind(this, &EquipWeaponAlert::onCancel);
}

void EquipWeaponAlert::onOk() { ApplicationFacade::getInstance().sendNotification(Names::EQUIP_WEAPON, weapon_); }
void EquipWeaponAlert::onCancel() {
    ApplicationFacade::getInstance().sendNotification(Names::DISPOSE_EQUIP_WEAPON_ALERT);
}

} // namespace qm
