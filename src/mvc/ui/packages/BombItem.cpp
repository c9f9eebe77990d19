/*
 * Draws three weapons into three parallel sets of a picture, a name and an expiry mark, where
 * index 0 to 2 picks the same weapon in each. `showBombs` can be called again for another package,
 * because it resets every slot, and a null weapon leaves its slot blank.
 */
#include "mvc/ui/packages/BombItem.h"

#include "mvc/ui/common/uiPicture.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/utils/TextFieldUtil.h"

namespace qm {

RECORD_TABLE(BombItem)

void BombItem::built() {
    BaseObject::built();
    for (const Ref<PicContainer>& picture : {pic0, pic1, pic2}) picture->fitToBg = picture->keepScale = true;
    for (const Ref<Sprite>& mark : {iconTimeout0, iconTimeout1, iconTimeout2}) mark->setVisible(false);
}

void BombItem::showBombs(const std::array<Ref<WeaponVO>, 3>& bombs, bool inWarehouse) {
    const std::array pictures{pic0, pic1, pic2};
    const std::array names{txtName0, txtName1, txtName2};
    const std::array marks{iconTimeout0, iconTimeout1, iconTimeout2};
    for (size_t i = 0; i < bombs.size(); ++i) {
        const Ref<WeaponVO>& bomb = bombs[i];
        const bool expired = bomb && bomb->isExpired();
        if (bomb) pictures[i]->setUrl(bomb->smallUrl(), bomb->smallUrl_backup());
        else pictures[i]->clear();
        names[i]->setText(bomb ? bomb->displayName() : "");
        TextFieldUtil::truncateToFit(names[i]);
        marks[i]->setVisible(expired);
        // Takes off a stamp from the previous package before deciding on a new one; otherwise it
        // would stay over a weapon that hasn't expired.
        if (overlays_[i]) overlays_[i]->leaveParent();
        if (!expired || !inWarehouse) continue;
        if (!overlays_[i]) overlays_[i] = uiPicture("ui.warehouse.timeout");
        overlays_[i]->setPosition(pictures[i]->x(), pictures[i]->y());
        add(overlays_[i]);
    }
}

} // namespace qm
