#include "mvc/ui/activity/DailyItems.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/daily/DailyConfig.h"
#include "mvc/ui/common/AtPointer.h"
#include "mvc/ui/goods/GoodsTips.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "uikit/utils/TextFieldUtil.h"

namespace qm {

RECORD_TABLE(DailyItem)
RECORD_TABLE(DailyRwdItem)
RECORD_TABLE(DailyCmtItem)

static LanManager& texts() { return LanManager::instance(); }

// --- A day -------------------------------------------------------------------------------------------------------

void DailyItem::built() {
    BaseObject::built();
    txtSign->setText(texts().getText("daily_title"));
    txtMend->setText(texts().getText("daily_pat"));
}

void DailyItem::setDate(int32_t date, int32_t today) {
    date_ = date;
    today_ = today;
    txtDate->setText(toText(date));
    uiToday->setVisible(date == today);
}

void DailyItem::setState(int32_t state) {
    state_ = state;
    uiSign->setVisible(state == 1);
    uiMend->setVisible(needMend());
    handCursor = needMend();
}

// --- A reward ----------------------------------------------------------------------------------------------------

Ref<DailyVO> DailyRwdItem::dv() const { return userData().as<DailyVO>(); }

void DailyRwdItem::setUserData(const Value& reward) {
    BaseObject::setUserData(reward);
    const bool isTotal = dv()->at == DailyVO::TOTAL;
    btnAddUp->setVisible(isTotal);
    btnInRow->setVisible(!isTotal);
    if (isTotal) btnAddUp->setLabel(texts().getLang("daily_addup", dv()->ad));
    else btnInRow->setLabel(texts().getLang("daily_inrow", dv()->ad));
}

void DailyRwdItem::setState(int32_t state) {
    state_ = state;
    uiState->setVisible(state != OPEN);
    txtState->setText(texts().getText(state == CLAIMED ? "daily_state_get" : "daily_state_finish"));
}

void DailyRwdItem::setSelected(bool on) {
    selected_ = on;
    btnAddUp->setSelected(on);
    btnInRow->setSelected(on);
    setInteractiveEnable(!on);
}

// --- Goods -------------------------------------------------------------------------------------------------------

void DailyCmtItem::built() {
    BaseObject::built();
    uiImage->fitToBg = uiImage->keepScale = true;
    uiImage->addEventListener("rollOver", bind(this, &DailyCmtItem::showTip));
    uiImage->addEventListener("mouseMove", bind(this, &DailyCmtItem::moveTip));
    uiImage->addEventListener("rollOut", bind(this, &DailyCmtItem::closeTip));
}

void DailyCmtItem::setUserData(const Value& reward) {
    BaseObject::setUserData(reward);
    clearData();
    commodity_ = PropConfig::instance().getCommodity(reward["id"].toInt32());
    if (!commodity_) return;
    uiImage->setUrl(commodity_->dailyUrl(), commodity_->dailyUrl_backup());
    const std::string time = reward["time"].toText();
    std::string name = commodity_->displayName();
    if (!CommodityVO::isProps(commodity_->type))
        name += texts().getLang("kuohao", time == "-1" ? texts().getText("forever") : time + texts().getText("day"));
    txtName->setText(name + " x" + reward["num"].toText());
    TextFieldUtil::truncateToFit2(txtName);
}

void DailyCmtItem::clearData() {
    closeTip();
    commodity_ = nullptr;
    uiImage->clear();
    txtName->setText("");
}

void DailyCmtItem::showTip() {
    closeTip();
    if (!commodity_) return;
    tip_ = GoodsTip::of(commodity_, GoodsTip::STORE_SCENE);
    tip_->showAtPointer();
}
void DailyCmtItem::moveTip() {
    if (tip_) AtPointer::follow(tip_);
}
void DailyCmtItem::closeTip() {
    if (const Ref<GoodsTip> tip = std::exchange(tip_, {})) tip->dispose();
}

void DailyCmtItem::destroy() {
    closeTip();
    BaseObject::destroy();
}

} // namespace qm
