/*
 * Lets the player choose a running time for the recruiting notice, shows its price and sends the
 * notice off. A new choice goes through `onTime`, which updates the price, the publish button and
 * the remaining time. `onOk` joins the time with the conditions from the other page and dispatches
 * both on the clan screen.
 */
#include "mvc/ui/team/TeamRecruitCondition1Panel.h"

#include "config/LanManager.h"
#include "config/team/TeamRecruitCostConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/ui/team/TeamRecruitCondition2Panel.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/DropListCustom.h"
#include "uikit/component/TextButton.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamRecruitCondition1Panel)

void TeamRecruitCondition1Panel::built() {
    BaseObject::built();
    txtTip->setText(lang("publisRecruitTip"));
    txtTimeT->setText(lang("publishTime"));
    txtCostT->setText(lang("publishCost"));
    std::vector<Value> durations;
    // Keeps the order of `getHours`, since `hours` looks the chosen index up there.
    for (const int32_t hour : TeamRecruitCostConfig::getHours()) durations.emplace_back(hour);
    dropTime->showLabelFun = [](const Value& hour) { return hour.toText() + lang("hour"); };
    dropTime->setUserData(Value::list(std::move(durations)));
    dropTime->selectedHandler = bind(this, &TeamRecruitCondition1Panel::onTime);
    btnPrev->setLabel(lang("lastStep"));
    // Reads `onPrev` at the click, so it can be assigned after the panel is built.
    btnPrev->clickHandler = guarded(this, [this] { onPrev(); });
    btnCancel->setLabel(lang("cancelRecruit"));
    btnCancel->clickHandler = guarded(this, [] { cancelRecruit(); });
    btnCancel->setVisible(false);
    btnOk->setLabel(lang("startRecruit"));
    btnOk->clickHandler = bind(this, &TeamRecruitCondition1Panel::onOk);
    // Fills in price and button for the initial choice, before any click.
    onTime();
}

int32_t TeamRecruitCondition1Panel::hours() const {
    const std::vector<int32_t> all = TeamRecruitCostConfig::getHours();
    // An index of -1 counts as the first entry; with no entries at all the result is 0.
    const auto chosen = static_cast<size_t>(std::max(dropTime->index(), 0));
    return chosen < all.size() ? all[chosen] : 0;
}

void TeamRecruitCondition1Panel::onTime() {
    const int32_t cost = TeamRecruitCostConfig::getCost(hours());
    // Gold equal to the cost is enough: with 100 gold, a cost of 100 passes and 101 doesn't.
    const bool poor = QMGameEngine::s().chaPlayer->gold < cost;
    txtCost->setText(toText(cost) + lang("youxibi") + (poor ? " " + lang("notEnough", lang("youxibi")) : ""));
    btnOk->setDisable(poor);
    showLastTime();
}

void TeamRecruitCondition1Panel::setUserData(const Value& notice) {
    // Comes first because `showLastTime` reads the notice back through `userData()`.
    BaseObject::setUserData(notice);
    btnCancel->setVisible(notice.is<RcutIf>());
    showLastTime();
}

/// Shows how long the present notice still runs. The chosen hours are added to that.
void TeamRecruitCondition1Panel::showLastTime() {
    constexpr double shortest = 60; // in ms; a shorter remaining time isn't shown
    const auto notice = userData().as<RcutIf>();
    // No notice counts as no time left, which empties both texts.
    const double left = notice ? notice->et - QMGameEngine::getServerTime() : 0;
    txtLastTimeT->setText(left > shortest ? lang("lastTimeT") : "");
    // With 24 hours chosen, the remaining time is followed by "+24" and the word for hours.
    txtLastTime->setText(left > shortest ? DateUtil::formatTime(left, 4) + "+" + toText(hours()) + lang("hour") : "");
}

void TeamRecruitCondition1Panel::onOk() {
    const Ref<TeamView2> screen = UIManager::instance().teamView;
    if (!screen) return;
    const auto notice = make<PbRcut>();
    // `conditions` must be set by now; it is read at the click, so later edits on that page are
    // included.
    notice->lv = conditions->lv();
    notice->llv = conditions->ladderLv();
    notice->vlv = conditions->vipLv();
    notice->vq = conditions->vipQuality();
    notice->a = conditions->slogan();
    notice->iaa = conditions->isAuto();
    notice->idx = dropTime->index();
    const auto event = make<TeamEvents>(TeamEvents::PUBLISH_RECRUIT);
    // Here `oper` carries the price, not an operation.
    event->oper = TeamRecruitCostConfig::getCost(hours());
    event->recruitInfo = notice;
    screen->dispatchEvent(event);
}

} // namespace qm
