/*
 * Shows the player's membership and holds the buy and upgrade dialogs. `built` prepares the
 * lasting parts, `showMembership` fills in what depends on the player, and `resetPoints` repeats
 * that and redraws the panels after a change. The buttons send events instead of opening a dialog;
 * the listener calls back `openBuy` or `openUpgrade`, which fill `viewBuy` or `viewUpgrade`.
 * Remaining times are differences in milliseconds from the server's clock, which `duration` turns
 * into words.
 */
#include "mvc/ui/vip/VipView.h"

#include "config/LanManager.h"
#include "config/vip/VipLevelConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/VipEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/vip/VipBuyView.h"
#include "mvc/ui/vip/VipGiftPanel.h"
#include "mvc/ui/vip/VipPrivileges.h"
#include "mvc/ui/vip/VipUpgradeView.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/core/Text.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Progress.h"
#include "uikit/component/Slice.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(VipRulePanel)
RECORD_TABLE(VipView)

static const PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }

void VipRulePanel::built() {
    BaseObject::built();
    txtRule->setMarkup(lang("vipHelp"));
}

void VipView::built() {
    BaseObject::built();
    name = "vipView"; // for UI test scripts, because other open screens have buttons of the same names
    btnUp->setLabel(lang("vipAdvance"));
    int level = 0;
    for (const Ref<TextField>& mark : {txtLevel1, txtLevel2, txtLevel3, txtLevel4, txtLevel5})
        mark->setText(lang("vipLevel", ++level));

    constexpr double fullBar = 464 * places::SCALE;
    uiProgress->setProgress(Progress::MODE_WIDTH, 0, fullBar);
    barTip_ = make<BaseObject>();
    barTip_->graphics().fill(0, 0);
    // The rectangle gives the otherwise empty object the size of the bar, so that there is an area
    // for the tip.
    barTip_->graphics().rect({0, 0, uiProgress->width(), uiProgress->height()});
    barTip_->setPosition(uiProgress->x(), uiProgress->y());
    add(barTip_);
    barTip_->setTip(Ref<IToolTip>(&MailToolTip::instance()));

    // The order must match the labels in `vipTab`, because `onTab` passes the tab's index straight
    // on.
    panels_ = make<Slice>(std::vector<Ref<DisplayObject>>{uiPrivilege, uiCompare, uiGift, uiRule});
    uiTab->setLabels(split(lang("vipTab"), ","));
    uiTab->selectedHandler = bind(this, &VipView::onTab);
    uiTab->setIndex(0);
    // Can't run earlier, because it changes the tip of `barTip_`.
    showMembership();

    btnClose->clickHandler = [] { sendNotification(Names::DISPOSE_VIP_VIEW); };
    btnGs->clickHandler = guarded(this, [this] { dispatchEvent(make<VipEvent>(VipEvent::OPEN_BUY)); });
    btnUp->clickHandler = guarded(this, [this] { dispatchEvent(make<VipEvent>(VipEvent::OPEN_UP)); });
}

void VipView::onTab(int index) { panels_->setIndex(index); }

// --- The membership ----------------------------------------------------------------------------------------------

void VipView::showMembership() {
    uiIcon->setVisible(player().vipAdvance() > 0);
    uiIcon->show(player().vipAdvance());
    const Ref<VipLevelVO> highest = VipLevelConfig::getVO("5");
    // The whole bar stands for the points up to the fifth level's `ceil`: if that is 1000, say,
    // 250 points give 0.25. The double keeps the fraction; without the row the bar is empty.
    uiProgress->setPercent(highest ? double(player().vipIntegral()) / highest->ceil : 0);
    btnGs->setLabel(lang(player().vipIsTimeout() ? "vipOpen" : "vipRenew"));
    barTip_->changeTip(lang("curVipScore", player().vipIntegral()));
    resetDay();
}

void VipView::resetDay() {
    const double now = QMGameEngine::getServerTime();
    std::string line = lang("vipTimeName") + duration(player().vipTimeout() - now);
    // The month of the top tier has an end of its own and is mentioned only while it lasts.
    if (player().vipTopTimeout - now > 0)
        line += "    " + lang("vipMonthName") + duration(player().vipTopTimeout - now);
    txtTime->setText(line);
}

void VipView::resetPoints() {
    showMembership();
    resetGifts();
    // The tier and the end of the membership decide each icon's picture and its grey, so the icons
    // are drawn anew.
    uiPrivilege->list->refresh();
    uiCompare->markOwn();
}

void VipView::resetGifts() {
    uiGift->gift_list->refresh();
    uiGift->updataGiftSelectedIndex();
}

std::string VipView::duration(double ms) {
    constexpr double minute = 60'000, hour = 60 * minute, day = 24 * hour;
    const auto count = [](double of, const char* unit) { return toText(toInt64(of)) + text(unit); };
    // Written as a negation so that NaN ends here too, along with zero and times already past.
    if (!(ms > 0)) return count(0, "day");
    // Takes the largest unit that fits, and the next smaller one if at least one whole of it
    // remains. 277,200,000 ms are 3 days with 18,000,000 ms left, which make 5 hours; 3 days and
    // 20 minutes give just the days. The 0 in the minutes row stands for "no second unit" and
    // keeps the code from dividing by it.
    for (const auto& [whole, name, part, partName] :
         {std::tuple(day, "day", hour, "hour"), {hour, "hour", minute, "minute"}, {minute, "minute", 0., ""}}) {
        if (ms < whole) continue;
        const double rest = std::fmod(ms, whole);
        return count(ms / whole, name) + (part > 0 && rest >= part ? count(rest / part, partName) : "");
    }
    return "";
}

// --- Dialogs -----------------------------------------------------------------------------------------------------

namespace {

template <class Dialog>
void openDialog(Ref<Dialog>& dialog) {
    // A filled Ref means that the dialog is open, so a repeated call adds no second popup. Opening
    // again therefore needs the member to be empty after closing.
    if (dialog) return;
    dialog = make<Dialog>();
    UIManager::instance().addPopup(dialog);
}

} // namespace

void VipView::openBuy() { openDialog(viewBuy); }
void VipView::destoryBuy() { UIManager::instance().closePopup(viewBuy); }
void VipView::openUpgrade() { openDialog(viewUpgrade); }
void VipView::destoryUpgrade() { UIManager::instance().closePopup(viewUpgrade); }

void VipView::destroy() {
    // The dialogs were handed to `UIManager` as popups and not added to this view, so they are
    // closed explicitly with it.
    destoryBuy();
    destoryUpgrade();
    barTip_->setTip({});
    BaseObject::destroy();
}

} // namespace qm
