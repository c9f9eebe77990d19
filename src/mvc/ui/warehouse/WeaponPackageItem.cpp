/*
 * Shows one weapon, or the name of the slot while there is none. `show` sets every part anew for
 * the weapon it gets and keeps it in `weapon_`, which the two buttons then send along in a
 * `GoodsEvent`. Repair and removal are left to whoever handles that event.
 */
#include "mvc/ui/warehouse/WeaponPackageItem.h"

#include "config/LanManager.h"
#include "constants/BattleConstants.h"
#include "constants/CommodityConstants.h"
#include "mvc/events/GoodsEvent.h"
#include "mvc/ui/goods/GoodsLook.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Button.h"
#include "uikit/component/PicContainer.h"

namespace qm {

RECORD_TABLE(WeaponPackageItem)

void WeaponPackageItem::built() {
    BaseObject::built();
    img->fitToBg = img->keepScale = true;
    imgBg->fitToBg = true;
    imgBg->setGap(0);
    btnFix->clickHandler = guarded(this, [this] { want(GoodsEvent::FIX_CLICK); });
    btnFix->setTip(Ref<IToolTip>(&ChangeTip::instance()), text("fix"));
    btnRemove->clickHandler = guarded(this, [this] { want(GoodsEvent::RELEASE_CLICK); });
    btnRemove->setTip(Ref<IToolTip>(&ChangeTip::instance()), text("removeWeapon"));
    // Starts as an empty slot, so that nothing from the skin shows before the first weapon
    // arrives.
    show({});
}

void WeaponPackageItem::setLabel(const std::string& label) const { txtSlot->setText(label); }

void WeaponPackageItem::show(const Ref<WeaponVO>& weapon) {
    weapon_ = weapon;
    const bool expired = weapon && weapon->isExpired(),
               melee = weapon && weapon->weaponType() == WeaponTypeConstants::KNIFE;
    txtSlot->setVisible(!weapon);
    emptyMc->setVisible(!weapon);
    iconTimeout->setVisible(expired);
    // Knives have no repair here, and neither do expired weapons.
    btnFix->setVisible(weapon && !melee && !expired);
    // The knife that fills a package without a melee weapon has this id, and there is nothing to
    // remove then.
    btnRemove->setVisible(weapon && weapon->id != PropIDConstants::QM_KNIFE);
    // Runs before the test for an empty slot, so the grade is also updated when the weapon is
    // null.
    GoodsLook::showGrade(*imgBg, weapon);
    if (!weapon) {
        img->clear();
        txtName->setText("");
        return txtDuring->setText("");
    }
    const uint32_t colour = GoodsLook::ownedNameColour(*weapon);
    img->setUrl(weapon->smallUrl(), weapon->smallUrl_backup());
    txtName->setColour(colour);
    txtName->setText(weapon->displayName());
    txtDuring->setColour(colour);
    // A gun with 750 of 1000 left shows "750/1000" after the label; a knife shows nothing.
    txtDuring->setText(melee ? "" : text("durable") + toText(weapon->currDurable) + "/" + toText(weapon->durability));
}

void WeaponPackageItem::want(const char* event) {
    if (weapon_) dispatchEvent(make<GoodsEvent>(event, true, false, weapon_));
}

} // namespace qm
