/*
 * Shows a weapon's picture and name in a selectable list entry. The weapon stays in the user data,
 * and the selection is stored nowhere but in the visibility of its marker.
 */
#include "mvc/ui/ladder/LadderWpUpItem.h"

#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"

namespace qm {

RECORD_TABLE(LadderWpUpItem)

void LadderWpUpItem::built() {
    BaseObject::built();
    handCursor = true;
    icon->fitToBg = icon->keepScale = true;
    setSelected(false);
}

void LadderWpUpItem::setUserData(const Value& weapon) {
    BaseObject::setUserData(weapon);
    // The user data must be a weapon, as the result is used without a test.
    const Ref<WeaponVO> shown = weapon.as<WeaponVO>();
    icon->setUrl(shown->ladderWpUpUrl(), shown->ladderWpUpUrl_backup());
    txtName->setText(shown->displayName());
}
Ref<WeaponVO> LadderWpUpItem::weapon() const { return userData().as<WeaponVO>(); }

bool LadderWpUpItem::selected() const { return iconSelected->visible(); }
void LadderWpUpItem::setSelected(bool on) { iconSelected->setVisible(on); }

} // namespace qm
