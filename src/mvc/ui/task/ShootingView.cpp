/*
 * Runs the shooting range: the player's figures, the draw with its running light, the goods for
 * exchange and the bulletin of winners. A shot sends `USE_BULLET` and starts the light at once;
 * the reply arrives later in `useBullet`, which sets `target_`, the place where the light must
 * stop. `onFrame` takes the light through its phases, and `stopFire` ends the draw and hands the
 * reward on with `GET_AWARD`. The figures live in `info_`: methods change it in place and call
 * `getRangeInfo` with it to redraw, or leave that to `stopFire`.
 */
#include "mvc/ui/task/ShootingView.h"

#include "config/LanManager.h"
#include "config/ShootingConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/ShootingRangeEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/task/ShootChangeItem.h"
#include "mvc/ui/task/ShootRotary.h"
#include "mvc/vo/shootRange/ShootAwardVO.h"
#include "platform/core/Text.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Clock.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Progress.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextMask.h"
#include "uikit/component/TextMaskButton.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/ShootingRange.h"

namespace qm {

RECORD_TABLE(ShootingView)

using places::SCALE;

namespace {

// Times of the running light, in ms: longest and shortest duration of a step, the change of that duration in each
// frame, length of the phase at full speed, and length of a blink.
constexpr double SLOWEST = 100, FASTEST = 20, SPEED_CHANGE = 5, FULL_SPEED = 200, BLINK = 200;
constexpr int32_t BLINKS = 5;
constexpr double PATIENCE = 15'000; // longest wait for the server's reply

/// Returns the prizes by their numbers. Entries are null for numbers that `ShootingConfig` has no prize for.
Value board() {
    std::vector<Value> prizes;
    for (int32_t i = 1; i <= ShootRotary::SLOTS; ++i)
        prizes.emplace_back(ShootingConfig::instance().awards.getValue(toText(i)));
    return Value::list(std::move(prizes));
}

} // namespace

void ShootingView::built() {
    BaseObject::built();
    const double now = QMGameEngine::getServerTime();
    changes_ = List<Ref<ShootChangeItemVO>>::of();
    // The goods are chosen once, when the panel is built. The start time is part of the period,
    // the end time isn't.
    for (const auto& item : ShootingConfig::instance().changeItems.getArray())
        if (item->startTime <= now && now < item->endTime) changes_.push(item);

    showCaptions();
    list->setUserData(board());
    list->setSelectedIndex(0);
    changeList->renderHandler = bind(this, &ShootingView::onChangeItem);
    changeList->setRenderClass(RenderClass::of<ShootChangeItem>());
    changeList->setLength(changes_.size());
    markParts();

    btnAuto->toggle = true;
    btnFire->clickHandler = bind(this, &ShootingView::onFire);
    btnBuy->clickHandler = guarded(this, [this] { //
        dispatchEvent(make<ShootingRangeEvent>(ShootingRangeEvent::BUY_BULLET));
    });
    btnRule->clickHandler = guarded(this, [this] { //
        dispatchEvent(make<ShootingRangeEvent>(ShootingRangeEvent::SHOW_RULE));
    });

    txtAward->setMultiline(true);
    txtAward->setWordWrap(true);
    txtAward->pointer = true;
    txtAward->setLinkColours(0xFFE036, 0xFFE036);
    txtAward->addEventListener("link", bind(this, &ShootingView::onLink));
    addEventListener("mouseMove", bind(this, &ShootingView::onPointer));
    // Only made here; `showAnno` and `onPointer` start it when the text is long enough to scroll.
    annoTimer_ = make<Timer>(1000);
    annoTimer_->addEventListener(Timer::TIMER, bind(this, &ShootingView::scrollAnno));
    addEventListener("enterFrame", bind(this, &ShootingView::onFrame));
}

void ShootingView::destroy() {
    removeEventListener("enterFrame", bind(this, &ShootingView::onFrame));
    annoTimer_->stop();
    BaseObject::destroy();
}

void ShootingView::showCaptions() {
    txtAwardT->setText(lang("AwartListTitle"));
    txtChangeT->setText(lang("changeArea"));
    txtRangeT->setText(lang("ShootingRange"));
    btnFire->setLabel(lang("fireBtn"));
    txtGlod->setText(lang("huangjinzidan"));
    txtAuto->setText(lang("autoFire"));
    txtFree->setText(lang("putongzidan"));
    btnBuy->setLabel(text("buyBullet"));
    btnRule->setLabel(text("seeRule"));
    txtNumFree->setText("X0");
    txtNumGlod->setText("X0");
}

// --- Figures -----------------------------------------------------------------------------------------------------

void ShootingView::getRangeInfo(const Ref<RIRe>& info) {
    // Stored before anything is drawn, because `changeList->refresh()` leads to `onChangeItem`,
    // which reads `info_`. Null is stored too, and leaves the captions as they are.
    info_ = info;
    if (!info) return;
    txtTip->setMarkup(info->t > 0 ? lang("rangeTip1", info->t) : lang("rangeTip5"));
    txtNumFree->setText("x" + toText(info->tnb));
    txtNumGlod->setText("x" + toText(info->tgb));
    txtPart->setMarkup(lang("rangeTip2", info->wb));
    txtGoldBulletTip->setText(lang("goldBulletLast", info->dgbu));
    partsBar->setValue(info->wb);
    changeList->refresh();
    btnFire->setDisable(false);
    list->setUserData(board());
}

// Deducts nothing, so `info_` must already hold the figures after the exchange.
void ShootingView::changeWeapon(const Ref<ShootChangeItemVO>&) { getRangeInfo(info_); }

void ShootingView::buyBullet(int32_t num) {
    if (!info_) return;
    info_->tgb += num;
    getRangeInfo(info_);
}

void ShootingView::onChangeItem(const Ref<ShootChangeItem>& row, int index) {
    const Ref<ShootChangeItemVO> item = changes_.at(index);
    row->ri = info_;
    row->setUserData(item);
    // `sn` counts from 1 and the list from 0: goods with `sn` 3 use entry 2.
    if (info_) row->setCdTime(info_->wcds.get(item->sn - 1));
}

/// Marks on the progress bar how many weapon parts the first three goods cost.
void ShootingView::markParts() {
    // Both lists belong together entry by entry, starting at 0. Costs of 10, 20 and 40 give
    // `parts` {0, 10, 20, 40}, so 20 parts belong to the width 359 * `SCALE`. With fewer than
    // three goods the costs stay 0 and the marks get no text.
    std::vector<double> parts(4), widths{0, 173 * SCALE, 359 * SCALE, 530 * SCALE};
    const Ref<TextField> marks[] = {txtPart0, txtPart1, txtPart2};
    if (changes_.size() >= 3)
        for (size_t i = 0; i < 3; ++i) {
            parts[i + 1] = changes_.at(static_cast<int>(i))->ljs;
            marks[i]->setText(lang("numChange", changes_.at(static_cast<int>(i))->ljs));
        }
    partsBar->setProgress(LadderProgress::MODE_WIDTH, widths, parts);
    partsBar->setValue(0);
}

// --- A draw ------------------------------------------------------------------------------------------------------

void ShootingView::onFire() {
    if (!info_ || (info_->tnb <= 0 && info_->tgb <= 0)) {
        dispatchEvent(make<ShootingRangeEvent>(ShootingRangeEvent::BUY_BULLET));
        return;
    }
    const auto event = make<ShootingRangeEvent>(ShootingRangeEvent::USE_BULLET);
    event->isAll = btnAuto->selected();
    dispatchEvent(event);
    // The request has gone out in any case, but the light needs `dgbu` or `tnb` above 0. With
    // `tgb` 4 and both others 0, the event is sent and the light stays still.
    if (info_->dgbu > 0 || info_->tnb > 0) start();
}

void ShootingView::start() {
    phase_ = Phase::accelerate;
    stepTime_ = SLOWEST;
    elapsed_ = held_ = waited_ = 0;
    blinks_ = 0;
    // -1 means that no place is known yet. Until that changes, `run` stays at full speed and
    // `onFrame` watches the waiting time.
    target_ = -1;
    reward_ = {};
    lastFrame_ = Clock::runtimeMs();
    btnFire->setDisable(true);
    holdPopup(true);
}

void ShootingView::useBullet(const Ref<UsBRe>& reward, int32_t useGold) {
    reward_ = reward;
    // Needs `info_`, so figures must have arrived before a reply does. The new counts aren't drawn
    // here but in `stopFire`, so that they change when the light has stopped.
    info_->tgb -= useGold;
    info_->dgbu -= useGold;
    if (btnAuto->selected()) info_->tnb = 0;
    else if (info_->tnb > 0) --info_->tnb;
    btnFire->setDisable(true);
    // The first entry of `os` decides, and `ds` counts only if `os` is empty.
    const int32_t serial = !reward->os.empty() ? reward->os.at(0) : reward->ds.get(0);
    // Prizes count from 1 and places from 0: prize 16 is place 15. A number outside 1 to 16 gives
    // -1, so the light runs until the wait is over, and `stopBullet` still hands over the reward.
    target_ = serial >= 1 && serial <= ShootRotary::SLOTS ? serial - 1 : -1;
    // This reply came too late for the light, which has stopped, but the player still gets the prize.
    if (phase_ == Phase::rest && hasPrizes()) stopFire();
}

void ShootingView::onFrame() {
    const int64_t now = Clock::runtimeMs();
    // Noted in each frame, even at rest, so that idle time doesn't count as part of the next run.
    const auto passed = static_cast<double>(now - std::exchange(lastFrame_, now));
    if (phase_ == Phase::rest) return;
    if (phase_ == Phase::blink) return blink(passed);
    waited_ += passed;
    // Applies only while the place is unknown. Once it is set, the light may take as long as it
    // needs to reach it.
    if (target_ < 0 && waited_ >= PATIENCE) return stopBullet();
    run(passed);
}

void ShootingView::run(double passed) {
    elapsed_ += passed;
    // A long frame can cover several steps: with 70 ms elapsed and steps of 20 ms, the light moves
    // three places and 10 ms remain for the next frame.
    while (elapsed_ > stepTime_) {
        elapsed_ -= stepTime_;
        // From -1, which `stopBullet` leaves behind, the first step lands on place 0.
        list->setSelectedIndex((list->selectedIndex() + 1) % ShootRotary::SLOTS);
    }
    switch (phase_) {
    case Phase::accelerate:
        // Goes by frames, not by time: from 100 to 20 in changes of 5 takes 16 frames. The
        // duration stays above 0, which the loop above needs to end.
        stepTime_ -= SPEED_CHANGE;
        if (stepTime_ <= FASTEST) phase_ = Phase::fullSpeed;
        return;
    case Phase::fullSpeed:
        held_ += passed;
        // Full speed lasts at least `FULL_SPEED`, and beyond that until the reply has named a
        // place.
        if (held_ < FULL_SPEED || target_ < 0) return;
        phase_ = Phase::decelerate;
        held_ = 0;
        return;
    default:
        stepTime_ += SPEED_CHANGE;
        if (stepTime_ < SLOWEST) return;
        // From here on the light keeps its slowest pace and goes round until it stands on
        // `target_`.
        stepTime_ = SLOWEST;
        if (list->selectedIndex() != target_) return;
        phase_ = Phase::blink;
        elapsed_ = 0;
    }
}

void ShootingView::blink(double passed) {
    elapsed_ += passed;
    while (elapsed_ > BLINK && blinks_ < BLINKS) {
        elapsed_ -= BLINK;
        ++blinks_;
        // The light starts on the target, so five changes give off, on, off, on, off. The call
        // after the loop therefore has to light it once more.
        list->setSelectedIndex(list->selectedIndex() < 0 ? target_ : -1);
    }
    if (blinks_ < BLINKS) return;
    list->setSelectedIndex(target_);
    stopFire();
}

// Ends a run without a known place, so no prize may stay lit. If a reply with an unusable number
// has come, `stopFire` still sends its reward.
void ShootingView::stopBullet() {
    stopFire();
    list->setSelectedIndex(-1);
}

bool ShootingView::hasPrizes() const { return reward_ && reward_->os.size() + reward_->ds.size() > 0; }

void ShootingView::stopFire() {
    const auto event = make<ShootingRangeEvent>(ShootingRangeEvent::GET_AWARD);
    // Must be read before the next line empties `reward_`. Emptying it keeps a reward from being
    // handed over twice.
    const bool won = hasPrizes();
    event->reward = std::exchange(reward_, {});
    phase_ = Phase::rest;
    target_ = -1;
    holdPopup(false);
    if (won) dispatchEvent(event);
    getRangeInfo(info_);
    btnFire->setDisable(false);
}

/// Makes the popup ignore the pointer while the light runs.
void ShootingView::holdPopup(bool on) {
    // Without a living parent there is nothing to hold, and the draw goes on as usual.
    if (const auto popup = parentObject.lock()) popup->setInteractiveEnable(!on);
}

// --- The bulletin ------------------------------------------------------------------------------------------------

void ShootingView::showAnno(const List<Ref<LtI>>& winners) {
    const ShootingConfig& table = ShootingConfig::instance();
    const auto nameOf = [](const auto& rows, int32_t serial) {
        for (const auto& row : rows.getArray())
            if (row->sn == serial) return row->name();
        return std::string();
    };
    std::string lines;
    for (const Ref<LtI>& winner : winners.items()) {
        constexpr int32_t prize = 1, exchange = 2;
        // Skips entries without an account and those that are neither a prize nor an exchange.
        if (!winner || !winner->ac || (winner->t != prize && winner->t != exchange)) continue;
        const std::string thing =
            winner->t == prize ? nameOf(table.awards, winner->sn) : nameOf(table.changeItems, winner->sn);
        const std::string name = escapeMarkup(winner->n);
        lines += lang(winner->t == prize ? "rangeAwardList" : "rangeAwardList1", name, thing, name,
                      escapeMarkup(winner->ac->aid), winner->ac->pf);
    }
    txtAward->setMarkup(lines);
    txtAward->setScrollLine(1);
    // A short text must also stop the timer, since a longer one may have started it before.
    if (scrolls()) annoTimer_->start();
    else annoTimer_->stop();
}

bool ShootingView::scrolls() const { return txtAward->lastScrollLine() > 2; }

void ShootingView::scrollAnno() {
    const int line = txtAward->scrollLine();
    // Lines count from 1. With 5 as the last, 4 leads to 5, and 5 leads back to 2. If the last
    // were 2, the result would always be 2, which is why `scrolls` asks for more.
    txtAward->setScrollLine((line >= txtAward->lastScrollLine() ? 1 : line) + 1);
}

/// Stops the bulletin's scrolling while the pointer is on it.
void ShootingView::onPointer() {
    const bool reads = txtAward->ownBounds().contains(txtAward->pointerPosition());
    // The pointer moves often, so only entering or leaving the text goes further. Leaving it also
    // closes the menu of a winner.
    if (std::exchange(isReading_, reads) == reads) return;
    if (reads) return annoTimer_->stop();
    if (scrolls()) annoTimer_->start();
    sendNotification(Names::DISPOSE_FRIEND_TIP);
}

/// Opens the menu of a winner whose name was clicked. The link holds the winner's name, account and login portal,
/// separated by "#", which the name may contain, too.
void ShootingView::onLink(TextEvent& event) {
    // The fields are taken from the end, so that the rest is the name whatever it contains:
    // "a#b#17#2" gives portal 2, account "17" and name "a#b".
    std::vector<std::string> parts = split(event.text, "#");
    if (parts.size() < 3) return;
    const auto player = make<PlayerBroadcastInfo>();
    player->aid = make<UserID>();
    player->aid->pf = toInt32(parts.back());
    parts.pop_back();
    player->aid->aid = parts.back();
    parts.pop_back();
    player->n = join(parts, "#");
    // An account that reads as a negative number gets no menu.
    if (toInt32(player->aid->aid) < 0) return;
    const Point at = stage()->pointerPosition();
    sendNotification(Names::SHOW_FRIEND_TIP, Value::record({{"p", player}, {"x", at.x}, {"y", at.y}, {"type", 1}}));
}

} // namespace qm
