/*
 * Shows one item of the exchange and decides whether a click may ask for it. Two conditions count:
 * enough weapon parts, judged from `ri` when the item is set, and a cooldown that has ended by
 * server time. The setters of both conditions renew the tip, while a click tests the clock again
 * at that moment.
 */
#include "mvc/ui/task/ShootChangeItem.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/ShootingRangeEvent.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/vo/shootRange/ShootAwardVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Button.h"
#include "uikit/component/PicContainer.h"
#include "uikit/utils/TextFieldUtil.h"
#include "zgamenet/logicServerData/ShootingRange.h"

namespace qm {

RECORD_TABLE(ShootChangeItem)

void ShootChangeItem::built() {
    BaseObject::built();
    imgGun->fitToBg = imgGun->keepScale = true;
    imgGun->setInteractiveEnable(false);
    txtName->pointer = false;
    tip->setData(text("clickChange"));
    tip->DisplayObject::setPosition((btnBg->width() - tip->width()) / 2, tip->height());
    tip->setVisible(false);
    handCursor = true;
    addEventListener("click", bind(this, &ShootChangeItem::onClick));
}

void ShootChangeItem::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    item_ = data.as<ShootChangeItemVO>();
    if (!item_) return;
    imgGun->setUrl(item_->img(), item_->img_backup());
    txtName->setText(item_->name());
    TextFieldUtil::truncateToFit(txtName);
    // Without `ri` the exchange counts as impossible. Equality is enough: `wb` 50 pays for `ljs`
    // 50.
    setChangeEnable(ri && ri->wb >= item_->ljs);
}

void ShootChangeItem::setChangeEnable(bool on) {
    changeEnable_ = on;
    showTip();
}
void ShootChangeItem::setCdTime(double time) {
    cdTime_ = time;
    showTip();
}
bool ShootChangeItem::cooledDown() const { return QMGameEngine::getServerTime() >= cdTime_; }
void ShootChangeItem::showTip() { tip->setVisible(changeEnable_ && cooledDown()); }

void ShootChangeItem::onClick() {
    // Missing parts are reported before the cooldown, so a player who fails both tests sees only
    // this alert.
    if (!changeEnable_) return showAlert("changeWeaponTip2");
    if (!cooledDown()) return showAlert("changeWeaponCDTip");
    const auto event = make<ShootingRangeEvent>(ShootingRangeEvent::CHANGE_WP_PARTS);
    event->changeItem = item_;
    dispatchEvent(event);
}

} // namespace qm
