/*
 * Turns the chosen tab into a price and, on confirmation, into a `VipEvent` for the listener to
 * act on. For an expired membership the price is worked out here from the tier's monthly cost. For
 * a running one, `updataCost` only sends `RENEW_COST`, and the price is shown once `setRenewCost`
 * is called.
 */
#include "mvc/ui/vip/VipBuyView.h"

#include "config/LanManager.h"
#include "config/vip/VipAdvanceConfig.h"
#include "config/vip/VipLevelConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/VipEvent.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(VipBuyView)

static constexpr int NEXT_LEVEL = 3; // the last tab
static const PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }

void VipBuyView::built() {
    BaseObject::built();
    uiTab->setLabels({lang("months", 1), lang("months", 3), lang("months", 6), lang("vipNextLevel")});
    const bool isOver = player().vipIsTimeout();
    // There is no next level to buy without a running membership, or when the player's level has
    // reached the number of configured levels.
    if (isOver || player().vipLevel() >= VipLevelConfig::h().size()) uiTab->disable(NEXT_LEVEL);
    uiTab->setIndex(0);
    // Attached after `setIndex`, so choosing the first tab here cannot run `onTab` and send a cost
    // request while the view is being built.
    uiTab->selectedHandler = bind(this, &VipBuyView::onTab);

    const std::string action = lang(isOver ? "vipOpen" : "vipRenew");
    txtTitle->setText(lang("vipTips1", action));
    btnYes->setLabel(action);
    btnNot->setLabel(lang("cancel0"));
    _advanceVO = VipAdvanceConfig::getVO(isOver ? 1 : player().vipAdvance());
    btnYes->clickHandler = bind(this, &VipBuyView::onYes);
    btnNot->clickHandler = btnClose->clickHandler = bind(this, &VipBuyView::onNot);
}

// The tabs 0, 1 and 2 give 1, 3 and 6 months. The last tab gives 9, which is no term on offer;
// `onYes` sends `NEXT_LEVEL` there.
int32_t VipBuyView::months() const { return std::max(1, uiTab->index() * 3); }
void VipBuyView::tell(const char* event) { dispatchEvent(make<VipEvent>(event, false, false, months())); }

void VipBuyView::onTab(int index) {
    if (index != NEXT_LEVEL) return updataCost();
    if (const Ref<VipLevelVO> level = VipLevelConfig::getVO(std::max(1, player().vipLevel())))
        setRenewCost(level->luCost);
}

void VipBuyView::updataCost() {
    // With a monthly cost of 20, the second tab shows 20 * 3 = 60.
    if (!player().vipIsTimeout()) tell(VipEvent::RENEW_COST);
    else if (_advanceVO) setRenewCost(_advanceVO->cost * months());
}

void VipBuyView::setRenewCost(int32_t cost) { txtTotal->setText(lang("vipTips4", cost, text("rmb"))); }

void VipBuyView::onYes() {
    tell(uiTab->index() == NEXT_LEVEL ? VipEvent::NEXT_LEVEL
         : player().vipIsTimeout()    ? VipEvent::OPEN
                                      : VipEvent::RENE);
    // Closing comes second, so that the order is sent before the listener is told to close the
    // view.
    onNot();
}
void VipBuyView::onNot() { tell(VipEvent::CLOSE_BUY); }

} // namespace qm
