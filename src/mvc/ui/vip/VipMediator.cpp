/*
 * Turns the events of the membership screen and its two dialogs into requests to `vipProxy()` and
 * feeds the answers back into the views. `onRegister` listens to the screen; the dialogs get their
 * listeners when they are opened. A purchase first passes `canPay`, and beginning, renewing and
 * opening the upgrade dialog also pass the warehouse lock. Answers can arrive after a view has
 * closed, so the callbacks look up the screen or dialog again before they use it. `showChange` is
 * the common callback that redraws the screen after a purchase.
 */
#include "mvc/ui/vip/VipMediator.h"

#include "config/LanManager.h"
#include "config/vip/VipAdvanceConfig.h"
#include "config/vip/VipLevelConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/VipEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/vip/VipProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/vip/VipBuyView.h"
#include "mvc/ui/vip/VipUpgradeView.h"
#include "mvc/ui/vip/VipView.h"
#include "mvc/vo/player/PlayerVO.h"
#include "uikit/data/FunctionObject.h"

namespace qm {

namespace {

PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }
const Ref<VipView>& screen() { return UIManager::instance().vipView; }
void showChange() {
    // Copies the Ref, so that the view stays alive during the redraw. If the screen has closed
    // meanwhile, there is nothing to redraw.
    if (const Ref<VipView> view = screen()) view->resetPoints();
}

} // namespace

void VipMediator::onRegister() {
    const Ref<VipView>& view = screen();
    if (!view) return;
    view->addEventListener(VipEvent::OPEN_BUY, bind(this, &VipMediator::onOpenBuy));
    view->addEventListener(VipEvent::OPEN_UP, bind(this, &VipMediator::onOpenUpgrade));
    view->addEventListener(VipEvent::RCV, bind(this, &VipMediator::onReceive));
}

bool VipMediator::canPay(double cost) {
    // A price equal to the balance can be paid. The cost is a double because `onOpen` multiplies a
    // price by a number of months, which could exceed 32 bits.
    if (player().realMoney >= cost) return true;
    sendNotification(Names::GOTO_CHARGE);
    return false;
}

void VipMediator::refuseWithoutMembership() { showToast("vipTips6", lang("vipOpen")); }

// --- Months and levels -------------------------------------------------------------------------------------------

void VipMediator::onOpenBuy() {
    const Ref<VipView> view = screen();
    // A repeated event while the dialog is open does nothing, so listeners aren't attached twice.
    if (!view || view->viewBuy) return;
    view->openBuy();
    const Ref<VipBuyView> dialog = view->viewBuy;
    dialog->addEventListener(VipEvent::CLOSE_BUY, bind(this, &VipMediator::onCloseBuy));
    dialog->addEventListener(VipEvent::OPEN, bind(this, &VipMediator::onOpen));
    dialog->addEventListener(VipEvent::RENE, bind(this, &VipMediator::onRene));
    dialog->addEventListener(VipEvent::NEXT_LEVEL, bind(this, &VipMediator::onNextLevel));
    dialog->addEventListener(VipEvent::RENEW_COST, bind(this, &VipMediator::onRenewCost));
    // Comes after the listeners, so that an event sent by this call finds `onRenewCost` already
    // attached.
    dialog->updataCost();
}

void VipMediator::onCloseBuy() { sendNotification(Names::DISPOSE_VIP_BUY_VIEW); }

void VipMediator::onRenewCost(VipEvent& event) {
    // Holds the dialog weakly: if it closes before the answer comes, the price is dropped and the
    // dialog isn't kept alive for it.
    vipProxy()->getVipRenewCost(event.month, [dialog = WeakRef<VipBuyView>(screen()->viewBuy)](int32_t cost) {
        if (const Ref<VipBuyView> open = dialog.lock()) open->setRenewCost(cost);
    });
}

void VipMediator::onOpen(VipEvent& event) {
    // A player without a tier (0) pays the price of tier 1. With a cost of 300 a month, say, 3
    // months need 900.
    const Ref<VipAdvanceVO> tier = VipAdvanceConfig::getVO(std::max(player().vipAdvance(), 1));
    if (!tier || !canPay(double(tier->cost) * event.month)) return;
    warehouseProxy()->checkWarehouseLock(guarded(this, [months = event.month] {
        showBusy();
        vipProxy()->vipOpen(months, showChange);
    }));
}

void VipMediator::onRene(VipEvent& event) {
    // Tests against the price that the proxy holds, not one worked out here from `event.month`.
    if (!canPay(vipProxy()->renewCost)) return;
    warehouseProxy()->checkWarehouseLock(guarded(this, [months = event.month] {
        showBusy();
        vipProxy()->vipRene(months, showChange);
    }));
}

void VipMediator::onNextLevel() {
    const int32_t level = player().vipLevel();
    // The number of rows is the limit: with 5 rows, a player at level 5 is turned away. Below
    // that, the row of the present level gives the price of the step up; without a row nothing
    // happens.
    if (level >= VipLevelConfig::h().size()) return showToast("vipTips11");
    if (player().vipIsTimeout()) return refuseWithoutMembership();
    const Ref<VipLevelVO> row = VipLevelConfig::getVO(level);
    if (row && canPay(row->luCost)) vipProxy()->vipToNextLevel(showChange);
}

// --- Tiers -------------------------------------------------------------------------------------------------------

void VipMediator::onOpenUpgrade() {
    if (player().vipAdvance() >= VipAdvanceConfig::h().size()) return showToast("vipTips5");
    if (player().vipAdvance() == 0 || player().vipIsTimeout()) return refuseWithoutMembership();
    warehouseProxy()->checkWarehouseLock(guarded(this, [this] {
        // The lock check may answer later, so the screen is fetched anew, and a dialog that is
        // already open is left alone.
        const Ref<VipView> view = screen();
        if (!view || view->viewUpgrade) return;
        view->openUpgrade();
        const Ref<VipUpgradeView> dialog = view->viewUpgrade;
        dialog->addEventListener(VipEvent::CLOSE_UP, bind(this, &VipMediator::onCloseUpgrade));
        dialog->addEventListener(VipEvent::UP, bind(this, &VipMediator::onUp));
        dialog->addEventListener(VipEvent::TOP, bind(this, &VipMediator::onTop));
        dialog->addEventListener(VipEvent::UP_COST, bind(this, &VipMediator::onUpCost));
        // The dialog selects its first tab before it attaches its tab handler, so the price for
        // that tab has to be requested here.
        askCost(0);
    }));
}

void VipMediator::onCloseUpgrade() { sendNotification(Names::DISPOSE_VIP_UPGRADE_VIEW); }
void VipMediator::onUpCost(VipEvent& event) { askCost(event.ctype); }

/// Asks the server for the price of the next tier (0) or the top one (1).
void VipMediator::askCost(int32_t kind) {
    const Ref<VipView> view = screen();
    if (!view || !view->viewUpgrade) return;
    const auto onCost = guarded(this, [this, kind, dialog = WeakRef<VipUpgradeView>(view->viewUpgrade)](int32_t cost) {
        constexpr int32_t notOffered = -1;
        const Ref<VipUpgradeView> open = dialog.lock();
        // Accepts the price only while the dialog that asked is still the screen's current one. A
        // dialog closed and opened again in the meantime is a different object.
        if (!open || !screen() || screen()->viewUpgrade != open) return;
        // -1 isn't a price but says that there is no such offer, so the dialog closes instead of
        // showing it.
        if (cost == notOffered) onCloseUpgrade();
        else if (kind == 0) open->setNCost(cost);
        else open->setTCost(cost);
    });
    if (kind == 0) vipProxy()->getVipUpgradeCost(onCost);
    else vipProxy()->getVipTopCost(onCost);
}

void VipMediator::onUp() {
    if (!canPay(vipProxy()->upgradeCost)) return;
    showBusy();
    vipProxy()->vipUp(showChange);
}
void VipMediator::onTop() {
    if (canPay(vipProxy()->upTopCost)) vipProxy()->vipToTopQuality(showChange);
}

// --- The gift ----------------------------------------------------------------------------------------------------

void VipMediator::onReceive() {
    vipProxy()->getVipGift(guarded(this, [this] {
        const Ref<VipView> view = screen();
        if (!view) return;
        // The listener is removed in the answer, not at the click. From then on the screen's gift
        // event has no effect here until `onRegister` runs again.
        view->removeEventListener(VipEvent::RCV, bind(this, &VipMediator::onReceive));
        view->resetGifts();
    }));
}

} // namespace qm
