/*
 * Builds the membership window, with four pages behind a tab and purchase buttons that depend on
 * the player's membership. The gift panels on the pages call `getAward`, which sends the claim
 * through WarehouseProxy. A successful reply goes on to `received`, which queues one notification
 * for each award; other replies end in an alert.
 */
#include "mvc/ui/amber/AmberView.h"

#include "config/AmberConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/amber/AmberAwards.h"
#include "mvc/ui/common/places.h"
#include "mvc/vo/AmberCrestVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/Slice.h"
#include "uikit/component/TextTab.h"
#include "uikit/oper/Queue.h"
#include "zgamenet/logicServerData/Vip.h"

namespace qm {

RECORD_TABLE(AmberView)

using places::SCALE;

void AmberView::built() {
    BaseObject::built();
    // The tab's index is passed straight to this Slice, so the order of the pages must match the
    // order of the tabs.
    pages_ = make<Slice>(std::vector<Ref<DisplayObject>>{rightView, dailyAwardList, levelUpAwardList, fresherAward});
    toasts_ = make<Queue>();
    tab->selectedHandler = guarded(this, [this](int index) { pages_->setIndex(index); });
    // Comes after `pages_` and the handler are set, so that a selection reported during this call
    // finds both.
    tab->setSelectedIndex(0);

    // Before scaling, 300 holds two rows of 135 and leaves 30 for the top of a third.
    const Rect window{0, 0, 640 * SCALE, 300 * SCALE};
    const int width = toInt32(630 * SCALE), height = toInt32(135 * SCALE);
    levelUpAwardList->setRender(RenderClass::of<AmberLevelUpAwardItem>(), 1, window, width, height);
    dailyAwardList->setRender(RenderClass::of<AmberDailyAwardItem>(), 1, window, width, height);
    levelUpAwardList->setUserData(List<Ref<AmberAwardVO>>::of(AmberConfig::getLevelUpAward()));
    // This list holds kinds instead of award records. Each item looks up its own row, as the daily
    // row depends on the player's level.
    dailyAwardList->setUserData(List<int32_t>{AmberDailyAwardItem::EACH_DAY, AmberDailyAwardItem::YEARLY});
    fresherAward->showAward();

    showMembership();
    btnClose->clickHandler = Function<void()>([] { sendNotification(Names::DISPOSE_AMBER_VIEW); });
    btnCharge->clickHandler = Function<void()>(QMGameEngine::gotoChargeWeb);
    for (const auto& button : {btnOpen, btnOpenA}) button->clickHandler = Function<void()>(QMGameEngine::openAmber);
    for (const auto& button : {btnOpenYear, btnOpenYearA})
        button->clickHandler = Function<void()>(QMGameEngine::openAmberYear);
    // The web pages for recharging and for buying a membership can't be opened yet.
    for (const auto& button : {btnCharge, btnOpen, btnOpenA, btnOpenYear, btnOpenYearA}) button->setDisable(true);
}

// Without a crest the player counts as neither member nor yearly member. `btnOpenYearA` is laid
// over `btnOpenYear`, and just one button of each pair is visible.
void AmberView::showMembership() {
    const Ref<AmberCrestVO> crest = QMGameEngine::s().chaPlayer->amberCrest;
    const bool member = crest && crest->isAmber, yearly = crest && crest->isYear;
    btnOpenYearA->setPosition(btnOpenYear->x(), btnOpenYear->y());
    btnOpen->setVisible(!member);
    btnOpenA->setVisible(member);
    btnOpenYear->setVisible(!yearly);
    btnOpenYearA->setVisible(yearly);
}

// --- Claiming ----------------------------------------------------------------------------------------------------

void AmberView::getAward(int32_t type, const std::vector<AwardItem>& awards) {
    const auto warehouse = model<WarehouseProxy>();
    // The reply comes later, so the callback holds its own copy of the awards and doesn't depend
    // on the panel's list.
    warehouse->getAmberAward(type, guarded(this, [this, awards](VRevRe& reply) {
                                 constexpr int32_t done = 0, before = -1;
                                 if (reply.stat == done) received(awards);
                                 else showAlert(reply.stat == before ? "jihuoma_alreadyused" : "jihuoma_stfull");
                             }));
}

void AmberView::received(const std::vector<AwardItem>& awards) {
    constexpr int pause = 1000; // ms
    for (const AwardItem& award : awards) {
        const Value body = Value::record({{"id", award.id}, {"num", award.num}});
        // The first toast has no delay if the queue is empty, and each later one waits a second:
        // three awards get delays of 0, 1000 and 1000. If toasts of an earlier claim are still
        // queued, the first new one waits too.
        toasts_->push(make<DelayOper>(toasts_->arr().empty() ? 0 : pause,
                                      Function<void()>([body] { sendNotification(Names::SHOW_AWARD_TIP, body); })));
    }
    toasts_->execuse();
}

} // namespace qm
