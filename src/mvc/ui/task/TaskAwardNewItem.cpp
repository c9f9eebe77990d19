/*
 * Presents one reward that medals can buy: its price, picture and exchange button, plus a tooltip
 * that follows the pointer. setData fills the row and decides whether the button works. A click
 * only sends an event carrying the row's index, and the listener makes the exchange. The tooltip
 * is built anew on roll-over and kept in tip_, which is empty while none is shown.
 */
#include "mvc/ui/task/TaskAwardNewItem.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/TaskConfig.h"
#include "constants/ExchangeConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/ExchangeEvent.h"
#include "mvc/ui/common/AtPointer.h"
#include "mvc/ui/goods/GoodsTips.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(TaskAwardNewItem)

void TaskAwardNewItem::built() {
    BaseObject::built();
    awardImg->fitToBg = awardImg->keepScale = true;
    btnChange->clickHandler = bind(this, &TaskAwardNewItem::onChange);
    addEventListener("rollOver", bind(this, &TaskAwardNewItem::showTip));
    addEventListener("mouseMove", bind(this, &TaskAwardNewItem::moveTip));
    addEventListener("rollOut", bind(this, &TaskAwardNewItem::hideTip));
}

void TaskAwardNewItem::destroy() {
    hideTip();
    BaseObject::destroy();
}

// An index outside the price table, negative ones included since the cast makes them huge, gives a
// cost of 0.
void TaskAwardNewItem::setData(int32_t exchanged, int32_t index) {
    exchanged_ = exchanged;
    index_ = index;
    const std::vector<int32_t>& costs = TaskConfig::s().reward_cost;
    const int32_t cost = static_cast<size_t>(index) < costs.size() ? costs[static_cast<size_t>(index)] : 0;
    // Having exactly the price is enough: 50 medals leave the button on at a cost of 50, 49 turn
    // it off.
    btnChange->setDisable(exchanged != 0 || QMGameEngine::s().chaPlayer->medal < cost);
    btnChange->setLabel(text(exchanged ? "exchanged" : "exchange"));
    txtNum->setText(text("medal") + toText(cost));
    awardImg->setUrl(ExchangeConstants::getImage(index), ExchangeConstants::getImage_backup(index));
    // showTip refuses exchanged rewards, but a tooltip opened before the exchange has to be taken
    // away here.
    if (exchanged) hideTip();
}

void TaskAwardNewItem::onChange() { dispatchEvent(make<ExchangeEvent>(ExchangeEvent::EXCHANGE, true, false, index_)); }

// --- What it gives -----------------------------------------------------------------------------------------------

void TaskAwardNewItem::showTip() {
    hideTip();
    if (exchanged_) return;
    constexpr int32_t firstGoods = 3;
    // The key is index and rank written together without a separator, so index 1 at rank 12 looks
    // up "112". The value found is a goods id from index 3 on, and an amount below that.
    const std::string value =
        TaskConfig::s().reward.getValue(toText(index_) + toText(QMGameEngine::s().chaPlayer->rank()));
    if (index_ >= firstGoods) {
        const auto goods = PropConfig::instance().getCommodity(toInt32(value));
        if (!goods) return;
        tip_ = make<DaojuTipView>(goods, GoodsTip::STORE_SCENE);
    } else {
        const std::string name = text(index_ == 0 ? "youxibi" : "exp");
        const auto tip = make<DaojuTipView>();
        tip->showName(name, name + "+" + value);
        tip_ = tip;
    }
    tip_->showAtPointer();
}

void TaskAwardNewItem::moveTip() {
    if (tip_) AtPointer::follow(tip_);
}

void TaskAwardNewItem::hideTip() {
    // Emptying tip_ before the disposal makes repeated calls harmless and keeps moveTip from
    // following a disposed tooltip.
    if (const Ref<GoodsTip> tip = std::exchange(tip_, {})) tip->dispose();
}

} // namespace qm
