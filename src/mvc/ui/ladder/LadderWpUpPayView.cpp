/*
 * Fills a purchase popup from the two weapons given to the constructor and reports the player's
 * choice. Both buttons lead to the same method and differ only in the event name bound to them;
 * the listener gets both weapons with either answer.
 */
#include "mvc/ui/ladder/LadderWpUpPayView.h"

#include "config/LanManager.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(LadderWpUpPayView)

void LadderWpUpPayView::built() {
    BaseObject::built();
    txtNameT->setText(text("goodsName"));
    txtNumT->setText(text("useTime"));
    txtCostT->setText(text("price1"));
    btnOk->setLabel(text("levelUp"));
    btnCancel->setLabel(text("cancel"));
    btnOk->clickHandler = {bind(this, &LadderWpUpPayView::tell), LadderEvent::SURE_UPGRADE_CLICK};
    btnCancel->clickHandler = {bind(this, &LadderWpUpPayView::tell), LadderEvent::CANCEL_UPGRADE_CLICK};

    itemIcon->fitToBg = itemIcon->keepScale = true;
    // Both weapons must be set before the popup is built, as they are read here without a test.
    itemIcon->setUrl(nextWeapon_->smallUrl(), nextWeapon_->smallUrl_backup());
    txtName->setText(nextWeapon_->displayName());
    txtNum->setText(text("forever"));
    // The price is looked up by the weapon owned now, while name and picture are those of the next
    // level.
    txtCost->setText(Price::ofUpgrade(*w_).text());
}

void LadderWpUpPayView::tell(const std::string& event) {
    const auto answer = make<LadderEvent>(event);
    answer->w = w_;
    answer->nextWeapon = nextWeapon_;
    dispatchEvent(answer);
}

} // namespace qm
