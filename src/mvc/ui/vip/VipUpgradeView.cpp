/*
 * Compares the player's present tier with the next one or with a month of the top one, and shows
 * the price. The tab decides which offer is meant: `showTiers` fills the texts from the player's
 * data, while the price comes from outside through `setNCost` or `setTCost` after an `UP_COST`
 * event. The buttons only send events; buying and closing are left to the listener.
 */
#include "mvc/ui/vip/VipUpgradeView.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/VipEvent.h"
#include "mvc/ui/vip/VipView.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(VipUpgradeView)

enum { NEXT_TIER, TOP_TIER };

void VipUpgradeView::built() {
    BaseObject::built();
    txtTitle_p->setText(lang("vipUpBefore"));
    txtTitle_n->setText(lang("vipUpAfter"));
    btnYes->setLabel(lang("vipAdvance"));
    btnNot->setLabel(lang("cancel0"));
    uiTab->setLabels({lang("vipAdvance"), lang("vipMonth")});
    // Set before the handler is attached, so that no `UP_COST` goes out while the view is being
    // built, and before `showTiers`, which reads the index.
    uiTab->setIndex(NEXT_TIER);
    uiTab->selectedHandler = bind(this, &VipUpgradeView::onTab);
    showTiers();
    btnYes->clickHandler = bind(this, &VipUpgradeView::onYes);
    btnNot->clickHandler = btnClose->clickHandler = bind(this, &VipUpgradeView::onNot);
}

void VipUpgradeView::onTab(int index) {
    const auto event = make<VipEvent>(VipEvent::UP_COST);
    // The tab's index, 0 or 1, is also the kind of price that the mediator asks for, so the order
    // of the labels matters.
    event->ctype = index;
    showTiers();
    dispatchEvent(event);
}

void VipUpgradeView::showTiers() {
    constexpr int32_t top = 4;
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    const bool isNext = uiTab->index() == NEXT_TIER;
    // At tier 2 the first tab offers tier 3 and the second tier 4. A player without a tier is
    // shown as tier 1.
    const int32_t present = std::max(1, player.vipAdvance()), target = isNext ? present + 1 : top;
    txtLevel_p->setText(lang("vipName" + toText(present)));
    txtLevel_n->setText(lang("vipName" + toText(target)));
    uiLevel_p->show(present);
    uiLevel_n->show(target);
    const double left = player.vipTimeout() - QMGameEngine::getServerTime();
    txtTime->setText(isNext ? lang("vipTime", VipView::duration(left)) : lang("vipMonthTime", lang("vipName4"), "30"));
}

void VipUpgradeView::setNCost(int32_t cost) { showCost("vipCost", cost); }
void VipUpgradeView::setTCost(int32_t cost) { showCost("vipMonthCost", cost); }

void VipUpgradeView::showCost(const char* key, int32_t cost) {
    txtCost->setMarkup(lang(key, "<font color='#00FF00'>" + toText(cost) + "</font>", text("rmb")));
}

void VipUpgradeView::onYes() {
    dispatchEvent(make<VipEvent>(uiTab->index() == NEXT_TIER ? VipEvent::UP : VipEvent::TOP));
    // Closing comes second, because the order must be sent while the dialog still exists. The
    // dialog also closes when the player can't pay.
    onNot();
}
void VipUpgradeView::onNot() { dispatchEvent(make<VipEvent>(VipEvent::CLOSE_UP)); }

} // namespace qm
