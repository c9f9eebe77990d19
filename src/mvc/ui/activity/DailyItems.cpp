/*
 * Draws the cells of the sign-in calendar, the rows of the reward list and the boxes for a
 * reward's goods. The owner pushes data in through setters, and each setter updates the visible
 * parts at once. Days and rewards don't act on clicks themselves; they expose their state for the
 * owner to read.
 */
#include "mvc/ui/activity/DailyItems.h"

#include "config/daily/DailyConfig.h"
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "uikit/utils/TextFieldUtil.h"

namespace qm {

RECORD_TABLE(DailyItem)
RECORD_TABLE(DailyRwdItem)
RECORD_TABLE(DailyCmtItem)

// --- A day -------------------------------------------------------------------------------------------------------

void DailyItem::built() {
    BaseObject::built();
    txtSign->setText(text("daily_title"));
    txtMend->setText(text("daily_pat"));
}

void DailyItem::setDate(int32_t date, int32_t today) {
    date_ = date;
    today_ = today;
    txtDate->setText(toText(date));
    uiToday->setVisible(date == today);
}

// Call `setDate` first: `needMend` compares the stored dates. With today at 9, an unsigned day 5
// gets the mend mark and the hand cursor, while day 9 itself gets neither.
void DailyItem::setState(int32_t state) {
    state_ = state;
    uiSign->setVisible(state == 1);
    uiMend->setVisible(needMend());
    handCursor = needMend();
}

// --- A reward ----------------------------------------------------------------------------------------------------

Ref<DailyVO> DailyRwdItem::dv() const { return userData().as<DailyVO>(); }

void DailyRwdItem::setUserData(const Value& reward) {
    // Must come first, because `dv` reads the reward back from the user data.
    BaseObject::setUserData(reward);
    const bool isTotal = dv()->at == DailyVO::TOTAL;
    btnAddUp->setVisible(isTotal);
    btnInRow->setVisible(!isTotal);
    if (isTotal) btnAddUp->setLabel(lang("daily_addup", dv()->ad));
    else btnInRow->setLabel(lang("daily_inrow", dv()->ad));
}

void DailyRwdItem::setState(int32_t state) {
    state_ = state;
    const bool claimed = state == CLAIMED;
    uiState->setVisible(state != OPEN);
    uiState->setAlpha(claimed ? 0.6 : 1);
    txtState->setText(text(claimed ? "daily_state_get" : "daily_state_finish"));
    txtState->setColour(claimed ? 0x93A0AE : 0xF2A93B);
}

void DailyRwdItem::setSelected(bool on) {
    selected_ = on;
    btnAddUp->setSelected(on);
    btnInRow->setSelected(on);
    // A selected row takes no more clicks until another one is selected.
    setInteractiveEnable(!on);
}

// --- Goods -------------------------------------------------------------------------------------------------------

void DailyCmtItem::built() {
    BaseObject::built();
    uiImage->fitToBg = uiImage->keepScale = true;
    hover_->on(uiImage);
}

void DailyCmtItem::setUserData(const Value& reward) {
    BaseObject::setUserData(reward);
    // Emptying first means that an unknown id leaves an empty box, not the previous goods.
    clearData();
    const Ref<CommodityVO> goods = PropConfig::instance().getCommodity(reward["id"].toInt32());
    hover_->setGoods(goods);
    if (!goods) return;
    uiImage->setUrl(goods->dailyUrl(), goods->dailyUrl_backup());
    const std::string time = reward["time"].toText();
    std::string name = goods->displayName();
    // Goods other than props also show how long they last. With time 7 and num 3, the name is
    // followed by the "kuohao" text around "7" and the word for days, then " x3".
    if (!CommodityVO::isProps(goods->type)) name += lang("kuohao", time == "-1" ? text("forever") : time + text("day"));
    txtName->setText(name + " x" + reward["num"].toText());
    TextFieldUtil::truncateToFit2(txtName);
}

void DailyCmtItem::clearData() {
    hover_->setGoods({});
    uiImage->clear();
    txtName->setText("");
}

void DailyCmtItem::destroy() {
    // The details card is closed along with the box it belongs to.
    hover_->close();
    BaseObject::destroy();
}

} // namespace qm
