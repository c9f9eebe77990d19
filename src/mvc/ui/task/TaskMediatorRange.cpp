/*
 * Handles the shooting range: loading its record, firing, booking and showing prizes, exchanging
 * weapon parts and buying gold bullets. A shot has two stages: fired books bullets and prizes as
 * soon as the server answers, while getAwardAlert shows them later, when the popup asks for it.
 * range_ is the record shared with the popup; goldAllowed_, gold_ and normal_ are the mediator's
 * own counts, copied from the same reply. Until getRangeInfo has been answered, range_ is empty
 * and neither shots nor part exchanges are booked.
 */
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/PropLogVO.h"
#include "config/ShootingConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/ShootingRangeEvent.h"
#include "mvc/events/StoreEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/task/TaskProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/alert/Question.h"
#include "mvc/ui/goods/Shortage.h"
#include "mvc/ui/store/buying/BuyPanel2.h"
#include "mvc/ui/task/ShootRewardView.h"
#include "mvc/ui/task/TaskMediator.h"
#include "mvc/ui/task/TaskShootingView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/shootRange/ShootAwardVO.h"
#include "platform/core/Text.h"
#include "uikit/data/FunctionObject.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/ShootingRange.h"

#include <algorithm>

// The functions of `TaskMediator` for the shooting range.
namespace qm {

namespace {

// Callers test the result, since a serial may have no entry in the table.
Ref<ShootAwardVO> awardOf(int32_t serial) { return ShootingConfig::instance().awards.getValue(toText(serial)); }

Ref<PropLogVO> logOf(const std::string& line) {
    const auto log = make<PropLogVO>(PropLogVO::LOG_TYPE_3);
    log->name.push_back(line);
    return log;
}

Value banner(const std::string& name, const ShootGoodsVO& goods) {
    return Value::record({{"name", name}, {"url", goods.img()}, {"url_backup", goods.img_backup()}});
}

} // namespace

// Does nothing before the first reply or once the popup has closed, so callers needn't check
// either.
void TaskMediator::refreshRange() {
    if (const Ref<TaskShootingView2> view = uiManager().shootingView; view && range_) view->getRangeInfo(range_);
}

void TaskMediator::getRangeInfo() {
    showBusy();
    taskProxy()->getRangeInfo(guarded(this, [this](RIRe& reply) {
        // The reply itself becomes the shared record. The three counts below are copies, so
        // whatever changes bullets later has to update both sides.
        range_ = Ref(&reply);
        goldAllowed_ = reply.dgbu;
        gold_ = reply.tgb;
        normal_ = reply.tnb;
        refreshRange();
        sendNotification(Names::DISPOSE_SHOOTINGRAGE_TIP);
    }));
}

void TaskMediator::showAnno() {
    taskProxy()->showAnno(guarded(this, [](const List<Ref<LtI>>& winners) {
        if (const Ref<TaskShootingView2> view = uiManager().shootingView) view->showAnno(winners);
    }));
}

// --- Fire --------------------------------------------------------------------------------------------------------

void TaskMediator::useBullet(ShootingRangeEvent& event) {
    // Normal bullets or a remaining gold allowance are enough to ask the server; with neither, no
    // request is sent.
    if (goldAllowed_ == 0 && normal_ == 0) return showToast("goldBulletLimitTip");
    showBusy();
    const bool all = event.isAll;
    taskProxy()->useBullet(all, guarded(this, [this, all](UsBRe& reply) {
                               constexpr int32_t refused = 1, noGold = 3;
                               // Status 1 and 3 book nothing and end the draw. Every other status
                               // counts as a shot and goes on to fired.
                               if (reply.sts == refused) showAlert("rangeTip6");
                               else if (reply.sts == noGold) showToast("goldBulletLimitTip");
                               else return fired(Ref(&reply), all);
                               stopBullet();
                           }));
}

void TaskMediator::stopBullet() {
    if (const Ref<TaskShootingView2> view = uiManager().shootingView) view->stopBullet();
}

// goldAllowed_ limits how many gold bullets may be fired, gold_ is how many are held. Firing all
// with 5 held and 3 allowed goes to -2, is raised to 0, and so spends 3 and leaves 2 held. With 2
// held and 5 allowed it spends 2 and leaves 3 allowed. A single shot uses a normal bullet first
// and then returns 0.
int32_t TaskMediator::spend(bool all) {
    const int32_t before = goldAllowed_;
    if (all) {
        goldAllowed_ -= gold_;
        normal_ = 0;
    } else if (normal_ > 0) {
        --normal_;
    } else {
        --goldAllowed_;
    }
    goldAllowed_ = std::max(goldAllowed_, 0);
    gold_ -= before - goldAllowed_;
    return before - goldAllowed_;
}

void TaskMediator::fired(const Ref<UsBRe>& reply, bool all) {
    const Ref<TaskShootingView2> view = uiManager().shootingView;
    if (!view || !range_) return;
    // Kept to tell a shot that has just used up the allowance, which brings the message, from one
    // fired with normal bullets when the allowance was already 0, which doesn't.
    const int32_t before = goldAllowed_;
    view->useBullet(reply, spend(all)); // subtracts the spent bullets before won ones are added
    // Only the serials in os are credited. Those in ds are left out here and lead to the full
    // warehouse question in getAwardAlert.
    for (const int32_t serial : reply->os.items())
        if (const auto award = awardOf(serial)) receive(*award);
    const bool nothing = reply->os.empty() && reply->ds.empty();
    if (nothing || (goldAllowed_ == 0 && before != 0)) showToast("goldBulletLimitTip");
    // Without a prize in either list there is nothing to show, so the draw is ended here.
    if (nothing) view->stopBullet();
}

// Credits the prize to the local data without drawing the range anew; getAwardAlert does that at
// the end of the draw. The caller must have checked range_, which two of the cases use.
void TaskMediator::receive(const ShootAwardVO& award) {
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    switch (award.id) {
    case CommodityVO::EX_ID:
        player.exp += award.sl;
        player.execLevelUp();
        return;
    case CommodityVO::GB_ID: player.gold += award.sl; return sendNotification(Names::UPDATE_MONEY);
    case CommodityVO::VD_ID: player.realMoney += award.sl; return sendNotification(Names::UPDATE_MONEY);
    case CommodityVO::BULLET_ID:
        // Won bullets go into the shared record and into the mediator's own count, or the next
        // shot would be reckoned from different numbers.
        range_->tnb += award.sl;
        normal_ += award.sl;
        return;
    case CommodityVO::PART_ID: range_->wb += award.sl; return;
    default: return; // goods arrive by another message
    }
}

// --- What was won ------------------------------------------------------------------------------------------------

void TaskMediator::getAwardAlert(ShootingRangeEvent& event) {
    const Ref<UsBRe> reply = event.reward;
    if (!reply) return;
    if (!reply->ds.empty()) alertWarehouseFull();
    // Both lists are shown together, in a new list that leaves the reply as it was. The number of
    // serials picks the window, not the number of different prizes: the same serial once in os and
    // once in ds opens the list, with one entry counted twice.
    List<int32_t> serials = List<int32_t>::of(reply->os.items());
    for (const int32_t serial : reply->ds.items()) serials.push(serial);
    if (serials.size() == 1) showAward(serials.at(0));
    else if (!serials.empty()) showAwards(serials);
    // Brings the bullets and parts that receive has added onto the popup.
    refreshRange();
}

void TaskMediator::showAward(int32_t serial) {
    const Ref<ShootAwardVO> award = awardOf(serial);
    if (!award) return;
    sendNotification(Names::SHOW_AWARD_ALERT, banner(award->name(), *award));
    sendNotification(Names::ADD_PROP_LOG, logOf(award->awardLogString()));
}

void TaskMediator::showAwards(const List<int32_t>& serials) {
    const std::vector<Value> awards = composeAwards(serials);
    // Prizes missing from the table get no log line, though they stay in the list handed to the
    // window.
    for (const Value& entry : awards)
        if (const auto award = awardOf(entry["id"].toInt32()))
            sendNotification(Names::ADD_PROP_LOG, logOf(award->name() + ":" + entry["num"].toText()));
    // awards_ holds a single window, so an earlier one must be closed before it is replaced.
    closeAwards();
    awards_ = make<ShootRewardView>(awards);
    awards_->addEventListener("close", bind(this, &TaskMediator::closeAwards));
    uiManager().addPopup(awards_);
}

void TaskMediator::closeAwards() { uiManager().closePopup(awards_); }

/// Lists each prize once, with the number of times it was won. The best grades come first, within a grade the most
/// frequent prizes; unknown prizes come last.
std::vector<Value> TaskMediator::composeAwards(const List<int32_t>& serials) {
    struct Entry {
        int32_t serial, count, grade;
    };
    std::vector<Entry> entries;
    for (const int32_t serial : serials.items()) {
        const auto known = std::ranges::find(entries, serial, &Entry::serial);
        const auto award = awardOf(serial);
        if (known != entries.end()) ++known->count;
        else entries.push_back({serial, 1, award ? award->dj : INT32_MIN});
    }
    // Serials 7, 9, 7 with grade 2 for 7 and grade 3 for 9 give 9 once, then 7 twice: grade
    // outweighs count. Entries equal in both keep the order in which they were first won.
    std::ranges::stable_sort(entries, [](const Entry& a, const Entry& b) {
        return std::tie(a.grade, a.count) > std::tie(b.grade, b.count);
    });
    std::vector<Value> composed;
    for (const Entry& entry : entries) composed.push_back(Value::record({{"id", entry.serial}, {"num", entry.count}}));
    return composed;
}

void TaskMediator::alertWarehouseFull() {
    full_->ask(lang("rangeTip8"),
               guarded(this,
                       [this] {
                           full_->close();
                           sendNotifications(
                               {Names::DISPOSE_TASK_VIEW, Names::DISPOSE_SHOOTING_VIEW, Names::GO_WAREHOUSE});
                       }),
               lang("enter_warehouse"));
}

// --- Weapon parts ------------------------------------------------------------------------------------------------

void TaskMediator::changeWeaponHandler(ShootingRangeEvent& event) {
    const Ref<ShootChangeItemVO> item = event.changeItem;
    // The name is escaped because the question's text is read as markup, where special characters
    // in a name would be taken for tags.
    exchange_->ask(lang("changeWeaponConfirm", escapeMarkup(item->name())), guarded(this, [this, item] {
                       exchange_->close();
                       changeWeapon(item);
                   }));
}

void TaskMediator::changeWeapon(const Ref<ShootChangeItemVO>& item) {
    showBusy();
    taskProxy()->changeWeapon(item->sn, guarded(this, [this, item](UsWpRe& reply) {
                                  changed(item, reply.sts);
                                  // Comes after changed, so that the popup is given the reduced
                                  // parts and the new cool-down.
                                  refreshRange();
                              }));
}

// Status 0 is success and 4 a full warehouse; 1 to 3 are refusals and change nothing. Any other
// status is ignored.
void TaskMediator::changed(const Ref<ShootChangeItemVO>& item, int32_t status) {
    constexpr int32_t done = 0, full = 4;
    // The empty first entry lets the status serve directly as the index.
    constexpr const char* refusals[] = {"", "changeWeaponTip0", "changeWeaponTip1", "changeWeaponCDTip"};
    if (status > done && status < full) return showAlert(refusals[status]);
    if ((status != done && status != full) || !range_) return;
    // Parts are taken for status 4 as well as for success, as the return for a full warehouse
    // comes only further down.
    range_->wb -= item->ljs;
    // The cool-down begins even if the warehouse was full.
    range_->wcds.set(item->sn - 1, std::max(range_->wcds.get(item->sn - 1), QMGameEngine::getServerTime()) +
                                       item->cd * DateUtil::DAY);
    // Past this point the goods have been received, so the popup, the message and the log are for
    // success alone.
    if (status == full) return alertWarehouseFull();
    if (const Ref<TaskShootingView2> view = uiManager().shootingView) view->changeWeapon(item);
    if (item->isHightLevel()) sendNotification(Names::SHOW_AWARD_ALERT, banner(item->name(), *item));
    else showToast("changeWeaponSuccess", item->name());
    sendNotification(Names::ADD_PROP_LOG, logOf(item->name() + ":1"));
}

// --- Gold bullets ------------------------------------------------------------------------------------------------

void TaskMediator::buyBulletHandler() {
    // The purchase window is opened by way of the warehouse lock check, which gets buyGoldBullet
    // as its callback.
    warehouseProxy()->checkWarehouseLock(bind(this, &TaskMediator::buyGoldBullet));
}

void TaskMediator::buyGoldBullet() {
    const auto bullets = PropConfig::instance().getCommodity(CommodityVO::GOLD_BULLET_ID);
    // purchase_ also marks that the window is open, so a second request doesn't stack another.
    // This relies on purchase_ being empty again after closePurchase.
    if (!bullets || purchase_) return;
    purchase_ = make<BuyPanel2>(bullets, true);
    purchase_->addEventListener(StoreEvent::BUY, bind(this, &TaskMediator::buyBullet));
    purchase_->addEventListener(StoreEvent::CANCEL, bind(this, &TaskMediator::closePurchase));
    uiManager().addPopup(purchase_);
}

void TaskMediator::closePurchase() { uiManager().closePopup(purchase_); }

void TaskMediator::buyBullet(StoreEvent& event) {
    const Ref<CommodityVO> goods = event.prop;
    goods->priceIndex = event.index;
    const Price price = Price::of(*goods, event.index, true);
    // A price the player can't pay ends here with a message about what is lacking, and the server
    // isn't asked.
    if (!price.payable()) {
        closePurchase();
        return tellShortage(price);
    }
    const auto bullets = goods.as<PropsVO>();
    // Worked out before the request, for use when the answer arrives. Goods that aren't a PropsVO
    // give 0.
    const int32_t count = bullets ? toInt32(bullets->buyNumArr.get(event.index)) : 0;
    showBusy();
    taskProxy()->buyBullet(goods->id, event.index, guarded(this, [this, count](BuyBRe& reply) {
                               constexpr int32_t done = 0, tooPoor = 1;
                               // The window closes whatever the answer; only status 0 adds
                               // bullets.
                               closePurchase();
                               if (reply.sts != done)
                                   return showAlert(reply.sts == tooPoor ? "buyError1" : "buyError2");
                               // Buying raises the stock but not the allowance: with 3 held and 3
                               // allowed, buying 10 makes 13 held, and firing all still spends
                               // only 3 gold bullets.
                               gold_ += count;
                               if (const Ref<TaskShootingView2> view = uiManager().shootingView) view->buyBullet(count);
                               sendNotification(Names::SHOW_TIP_VIEW, text("buyBulletSuccess") + toText(count));
                           }));
}

} // namespace qm
