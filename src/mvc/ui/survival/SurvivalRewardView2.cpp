/*
 * Fills a popup with two pages: exchanges that cost survival cards, and the goods that each kind
 * of box can hold. Both pages draw their rows by index from `SurvivalConfig`. The states of the
 * exchanges arrive separately and are matched with them by position, so both must be in the same
 * order. A click on a row only sends an event; the page changes when `reset` is called.
 */
#include "mvc/ui/survival/SurvivalRewardView2.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/SurvivalConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/SurvivalEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/survival/SurvivalVO.h"
#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(SurviveChangeItem)
RECORD_TABLE(SurvivalChangeView)
RECORD_TABLE(SurvivalAwardItem)
RECORD_TABLE(SurvivalAwardView)
RECORD_TABLE(SurvivalRewardView2)

static constexpr int32_t DONE = 1, POSSIBLE = 2;

// Returns null for an index past the end of the table, so a list may be longer than its
// configuration.
template <class Row>
static Ref<Row> rowOf(const HashMap<Ref<Row>>& table, int index) {
    return index < table.size() ? table.getValueAtIndex(index) : Ref<Row>();
}

// --- An exchange -------------------------------------------------------------------------------------------------

void SurviveChangeItem::built() {
    BaseObject::built();
    itemImage->fitToBg = itemImage->keepScale = true;
    btnBuy->clickHandler = guarded(this, [this] {
        // The event starts at a row but is listened for at the popup, so it has to bubble, which
        // the second argument asks for. `cr_` is read at the click, so the handler stays right
        // when the row is given another exchange.
        const auto event = make<SurvivalEvent>(SurvivalEvent::CONVERT, true);
        event->cr = cr_;
        dispatchEvent(event);
    });
}

void SurviveChangeItem::show(const Ref<ConvertReward>& cr, int32_t state) {
    cr_ = cr;
    btnBuy->setLabel(lang(state == DONE ? "exchanged" : "exchange"));
    // Any state but `POSSIBLE` locks the button, though only `DONE` changes its label.
    btnBuy->setDisable(state != POSSIBLE || !cr);
    const Ref<CommodityVO> goods = cr ? PropConfig::instance().getCommodity(cr->propId) : nullptr;
    // Cleared before the early return, so that a row used again doesn't keep the picture and texts
    // of its last exchange.
    itemImage->clear();
    txtName->setText("");
    txtPrice->setText("");
    if (!goods) return;
    itemImage->setUrl(goods->smallUrl(), goods->smallUrl_backup());
    txtName->setText(text(goods->name));
    txtPrice->setText(text("shengcun_numtoexch", toText(cr->cost)));
    // Too few cards lock even a possible exchange: at a cost of 30, a player with 29 can't click,
    // but one with 30 can.
    if (cr->cost > QMGameEngine::s().chaPlayer->pveCard) btnBuy->setDisable(true);
}

void SurvivalChangeView::built() {
    BaseObject::built();
    txtInfo->setText(text("shengcun_tgkinfo"));
    txtCard->setMarkup(lang("survivalCard0", toText(QMGameEngine::s().chaPlayer->pveCard)));
    list->renderHandler = bind(this, &SurvivalChangeView::onRow);
    list->setRenderClass(RenderClass::of<SurviveChangeItem>());
}

void SurvivalChangeView::setUserData(const Value& states) {
    BaseObject::setUserData(states);
    states_.clear();
    for (const Value& state : states.items().items()) states_.push_back(state.toInt32());
    // Comes after `states_` is filled, because `onRow` reads a state for each row of the list.
    list->setLength(static_cast<int>(states_.size()));
}

void SurvivalChangeView::onRow(const Ref<SurviveChangeItem>& row, int index) {
    // The list is as long as `states_`, so the state exists; the exchange may be null, and the row
    // then stays blank and locked.
    row->show(rowOf(SurvivalConfig::s().converts, index), states_.at(static_cast<size_t>(index)));
}

/// Marks an exchange as done, and shows how many cards are left.
void SurvivalChangeView::reset(const Ref<ConvertReward>& cr) {
    for (size_t i = 0; i < states_.size(); ++i) {
        const Ref<ConvertReward> row = rowOf(SurvivalConfig::s().converts, static_cast<int>(i));
        // Compared by id, so `cr` needn't be the same object as the one in the configuration.
        if (!row || row->id != cr->id) continue;
        states_[i] = DONE;
        break;
    }
    // The number is read from the player, so the cards must have been deducted there before this
    // is called.
    txtCard->setMarkup(lang("survivalCard0", toText(QMGameEngine::s().chaPlayer->pveCard)));
    // Redraws the other rows too, as the remaining cards may no longer be enough for them.
    list->refresh();
}

// --- What boxes hold ---------------------------------------------------------------------------------------------

void SurvivalAwardItem::setUserData(const Value& goodsId) {
    BaseObject::setUserData(goodsId);
    const Ref<CommodityVO> goods = PropConfig::instance().getCommodity(goodsId.toInt32());
    itemImage->fitToBg = itemImage->keepScale = true;
    // Unknown goods get empty addresses and, below, an empty name, which also wipes what a reused
    // row showed before.
    itemImage->setUrl(goods ? goods->smallUrl() : "", goods ? goods->smallUrl_backup() : "");
    txtName->setText(goods ? text(goods->name) : "");
}

void SurvivalAwardView::built() {
    BaseObject::built();
    list->renderHandler = bind(this, &SurvivalAwardView::onRow);
    list->setRenderClass(RenderClass::of<SurvivalAwardItem>());
    std::vector<std::string> labels;
    // Must be in the order of the configured rewards, since `onTab` uses the tab's index to find
    // the box.
    for (const char* key : {"shengcun_qtbox", "shengcun_bybox", "shengcun_hjbox", "shengcun_bjbox", "shengcun_zsbox"})
        labels.push_back(text(key));
    tab->setLabels(labels);
    tab->selectedHandler = bind(this, &SurvivalAwardView::onTab);
    // Comes last, so that the handlers and the row class are in place when the first tab fills the
    // list.
    tab->setIndex(0);
}

void SurvivalAwardView::onTab(int index) {
    const Ref<BoxReward> box = rowOf(SurvivalConfig::s().rewards, index);
    // Replaced before the length is set, since `onRow` reads from it. A kind without configured
    // rewards gives an empty list.
    goods_ = box ? box->propIds : std::vector<std::string>();
    list->setLength(static_cast<int>(goods_.size()));
}

void SurvivalAwardView::onRow(const Ref<SurvivalAwardItem>& row, int index) {
    // The configuration keeps the ids as strings, but the row looks its goods up by number.
    row->setUserData(toInt32(goods_.at(static_cast<size_t>(index))));
}

// --- The popup ---------------------------------------------------------------------------------------------------

void SurvivalRewardView2::built() {
    BaseObject::built();
    // Hands the states to the exchange page, whose `setUserData` makes a row for each.
    change->setUserData(states_);
    btnClose->setLabel(lang("close"));
    btnClose->clickHandler = [] { sendNotification(Names::DISPOSE_SURVIVALREWARD_VIEW); };
    tab->setLabels({lang("survivalAwardT0"), lang("survivalAwardT1")});
    tab->selectedHandler = bind(this, &SurvivalRewardView2::onTab);
    tab->setIndex(0);
}

void SurvivalRewardView2::onTab(int index) {
    // Both pages exist all the time and are only shown or hidden, so changing tabs doesn't reload
    // them.
    change->setVisible(index == 0);
    award->setVisible(index == 1);
}

} // namespace qm
