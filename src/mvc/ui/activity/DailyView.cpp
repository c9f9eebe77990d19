/*
 * Shows a month of sign-in days and its rewards from a server record. `init` stores the record,
 * then sizes both lists, whose render handlers look up the state of each cell. Choosing a reward
 * fills the goods boxes and sets up the claim picture through `chosen_`. Claims and late sign-ins
 * leave as notifications; a successful claim comes back through `onClaimed`, which updates the
 * stored record and redraws from it.
 */
#include "mvc/ui/activity/DailyView.h"

#include "config/daily/DailyConfig.h"
#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "loading/LoadManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/activity/DailyItems.h"
#include "mvc/ui/common/faint.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/TextField.h"
#include "platform/services/Calendar.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Button.h"
#include "uikit/component/PicContainer.h"
#include "zgamenet/logicServerData/Activity.h"

namespace qm {

RECORD_TABLE(DailyView)

void DailyView::built() {
    BaseObject::built();
    txtTitle->setText(text("daily_title"));

    listDay->selectByClick = listRwd->selectByClick = true;
    listDay->renderHandler = bind(this, &DailyView::onDay);
    listDay->setRenderClass(RenderClass::of<DailyItem>());
    listDay->setSelectable(true);
    listDay->markIndex(-1);
    listDay->selectedHandler = bind(this, &DailyView::selectDay);

    listRwd->renderHandler = bind(this, &DailyView::onReward);
    listRwd->setRenderClass(RenderClass::of<DailyRwdItem>());
    listRwd->setSelectable(true);
    listRwd->selectedHandler = bind(this, &DailyView::selectReward);

    // The lists stay hidden until `init` supplies a record, since their handlers read from it.
    listDay->setVisible(false);
    listRwd->setVisible(false);
    imgGet->name = "claim"; // the picture also serves as the button
    imgGet->addEventListener("click", bind(this, &DailyView::onClaim));
    showClaim();
}

void DailyView::init(const Ref<Atn>& record) {
    record_ = record;
    // `onDay` reads `states_` and `today_`, and `onReward` reads `rewards_` and `record_`, so
    // these are filled before the matching list gets its length.
    states_ = record->states();
    txtLjNum->setText(lang("daily_ljNum", record->ljNum()));
    txtLxNum->setText(lang("daily_lxNum", record->lxNum()));
    txtBqNum->setText(lang("daily_bqNum", record->fc));
    txtCdNum->setText(lang("daily_cdNum", record->pc));
    listDay->setVisible(true);
    listRwd->setVisible(true);

    const Calendar now = Calendar::local(QMGameEngine::getServerTime());
    month_ = now.month;
    today_ = now.day;
    showMonth(now.year);
    rewards_ = DailyConfig::ofMonth(month_);
    listRwd->setLength(static_cast<int>(rewards_.size()));
    // Looks the selected reward up again, because `chosen_` may still point into the previous
    // record.
    selectReward(listRwd->selectedIndex());
}

// --- Days --------------------------------------------------------------------------------------------------------

void DailyView::showMonth(int year) {
    // Day 0 of the next month is the last day of this one: for February 2024 that is the 29th,
    // which gives 29 cells.
    const int days = Calendar::local(Calendar::fromLocal(year, month_ + 1, 0)).day;
    listDay->setLength(days);
    txtDate->setText(lang("daily_date", year, month_));
}

// Cells count from 0 and dates from 1. `states_` needs an entry for every day of the month.
void DailyView::onDay(const Ref<DailyItem>& cell, int index) {
    cell->setDate(index + 1, today_);
    cell->setState(states_[static_cast<size_t>(index)]);
}

void DailyView::selectDay(int index) {
    // The cell is fetched before the mark is reset. Days that are signed, or not before today,
    // send nothing.
    const Ref<DailyItem> cell = listDay->items[static_cast<size_t>(index)].as<DailyItem>();
    listDay->markIndex(-1); // so that the same day can be chosen again
    if (cell->needMend()) sendNotification(Names::DAILY_PAT, cell->date());
}

// --- Rewards -----------------------------------------------------------------------------------------------------

Ref<AtnGs> DailyView::stateOf(const DailyVO& reward) const {
    Ref<AtnGs> found;
    // A reward is identified by its number of days together with its type, as the same number can
    // occur for days in total and in a row. If two entries match, the last one counts.
    for (const Ref<AtnGs>& state : record_->res.items())
        if (state->d == reward.ad && state->t == reward.at) found = state;
    return found;
}

void DailyView::onReward(const Ref<DailyRwdItem>& row, int index) {
    const Ref<DailyVO>& reward = rewards_[static_cast<size_t>(index)];
    row->setUserData(reward);
    const Ref<AtnGs> state = stateOf(*reward);
    // A reward that the record doesn't list looks like one not reached yet.
    row->setState(state ? state->s : DailyRwdItem::OPEN);
}

// Clears the old choice first, so an index of -1, or one beyond a shorter list of rewards, leaves
// empty boxes and no claim picture.
void DailyView::selectReward(int index) {
    uiRwd1->clearData();
    uiRwd2->clearData();
    chosen_ = nullptr;
    if (index >= 0 && index < static_cast<int>(rewards_.size())) {
        const DailyVO& reward = *rewards_[static_cast<size_t>(index)];
        chosen_ = stateOf(reward);
        showGoods(reward);
    }
    showClaim();
}

void DailyView::showGoods(const DailyVO& reward) {
    const std::vector<AwardItem> goods = reward.agArray();
    const Ref<DailyCmtItem> boxes[] = {uiRwd1, uiRwd2};
    // There are two boxes: a third item isn't shown, and with one item the second box stays empty.
    for (size_t i = 0; i < std::min(goods.size(), std::size(boxes)); ++i)
        boxes[i]->setUserData(Value::record({{"id", goods[i].id}, {"num", goods[i].num}, {"time", goods[i].time}}));
}

// Not reached gives a grey, faint picture; reached gives a clear one that can be clicked; claimed
// gives the other picture, which can't be clicked. With no chosen state there is no picture at
// all.
void DailyView::showClaim() {
    imgGet->clear();
    const bool isReady = chosen_ && chosen_->s == DailyRwdItem::REACHED;
    imgGet->setInteractiveEnable(isReady);
    imgGet->handCursor = isReady;
    const bool isOpen = chosen_ && chosen_->s == DailyRwdItem::OPEN;
    imgGet->setFilters(isOpen ? std::vector<Filter>{Button::DISABLE_FILTER} : std::vector<Filter>{});
    imgGet->setAlpha(isOpen ? FAINT : 1);
    if (!chosen_) return;
    imgGet->addBmp(LoadManager::getBmp(chosen_->s == DailyRwdItem::CLAIMED ? "local.daily.geted" : "local.daily.get"));
}

void DailyView::onClaim() {
    if (!chosen_) return;
    // The callback carries the type and days, not the entry itself, so `onClaimed` finds the right
    // reward even if `init` has replaced the record by then.
    sendNotification(
        Names::GET_DAILY_RWD,
        Value::record({{"data", chosen_},
                       {"callback", FunctionObject(bind(this, &DailyView::onClaimed), chosen_->t, chosen_->d)}}));
}

void DailyView::onClaimed(int32_t type, int32_t days) {
    for (const Ref<AtnGs>& state : record_->res.items())
        if (state->t == type && state->d == days) state->s = DailyRwdItem::CLAIMED;
    listRwd->refresh();
    // Selecting again redraws the claim picture with the new state.
    selectReward(listRwd->selectedIndex());
}

} // namespace qm
