/*
 * Moves texts across a strip from right to left. A single message takes a slot at once; repeated
 * ones wait in a queue, and a slow timer puts them into the same slots when they are due. Used
 * slots stand at the front of `texts_` in order of arrival, which the search for a free slot, the
 * spacing and the end of the movement all rely on.
 */
#include "mvc/ui/marquee/MarqueeView.h"

#include "constants/GameStateConstants.h"
#include "hub/QMGameEngine.h"
#include "platform/display/tree/TextField.h"
#include "zgamenet/logicServerData/Chat.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace qm {

namespace {

constexpr double FLY_PAUSE = 50, CHECK_PAUSE = 30'000; // ms
// One step every 50 ms makes 80 pixels a second.
constexpr double STEP = 4, APART = 500;                // pixels

Ref<TextField> makeLabel() {
    TextFormat format;
    format.size = 16;
    format.bold = true;
    format.colour = 0xFF8635;
    auto label = make<TextField>("", format);
    label->setAutoSize(AutoSize::left);
    label->setFilters({Filter::glow(0, 1, 2, 2, 5)});
    label->setCached(true);
    label->setX(MarqueeView::WIDTH);
    label->pointer = false;
    return label;
}

// The time from `st` to `et` is split into `ts` parts: 0 to 600000 with 4 gives 150000. Clamping
// comes first, as casting a double beyond the range of int32_t is undefined. A result that isn't
// finite becomes 0, which makes the message due at every check after `st`.
int32_t intervalOf(const GMSysMsgCreate& message) {
    const double interval = (message.et - message.st) / message.ts;
    constexpr double most = std::numeric_limits<int32_t>::max();
    return std::isfinite(interval) ? static_cast<int32_t>(std::clamp(interval, -most, most)) : 0;
}

} // namespace

MarqueeView::MarqueeView()
    : container_(make<Sprite>()), flyTimer_(make<Timer>(FLY_PAUSE)), sysmsgTimer_(make<Timer>(CHECK_PAUSE)) {
    pointer = childPointer = false;
    container_->name = "container";
    container_->pointer = container_->childPointer = false;
    container_->setViewport(Rect{0, 0, WIDTH, HEIGHT});
    add(container_);
    for (int i = 0; i < Max_Quee_Length; ++i) texts_.push_back({makeLabel()});
    flyTimer_->addEventListener(Timer::TIMER, bind(this, &MarqueeView::onFly));
    sysmsgTimer_->addEventListener(Timer::TIMER, bind(this, &MarqueeView::onSysmsg));
}

void MarqueeView::dispose() {
    flyTimer_->stop();
    sysmsgTimer_->stop();
    BaseSprite::dispose();
}

// --- On their way ------------------------------------------------------------------------------------------------

void MarqueeView::setSingleMessage(const std::string& text) {
    flyTimer_->start();
    const auto slot = std::ranges::find(texts_, false, &Slot::used);
    // With all slots in use, the text is dropped.
    if (slot == texts_.end()) return;
    slot->used = true;
    slot->label->setMarkup("<b><font color='#FF7C25' size='16' face='Microsoft Yahei'>" + text + "</font></b>");
    // The first slot already waits at WIDTH, where `makeLabel` or `onFly` put it. Later ones queue
    // behind their predecessor: at x 300 and 200 wide, it puts the next text at 1000.
    if (slot == texts_.begin()) return;
    const TextField& before = *std::prev(slot)->label;
    slot->label->setX(before.x() + before.textWidth() + APART);
}

/// Moves the texts on. During a battle, the strip is hidden and the texts wait.
void MarqueeView::onFly() {
    const bool inBattle = QMGameEngine::s().gameState == GameStateConstants::BattleState;
    setVisible(!inBattle);
    // The timer keeps running, as it is what notices the end of the battle.
    if (inBattle) return;
    while (texts_.front().used && texts_.front().label->x() <= -texts_.front().label->textWidth()) {
        texts_.front().label->setX(WIDTH);
        texts_.front().label->leaveParent(); // its glow would be seen at the strip's end
        texts_.front().used = false;
        // The freed slot goes to the back, so the used ones stay together at the front.
        std::ranges::rotate(texts_, texts_.begin() + 1);
    }
    // An unused front slot means that no text is left. The next message starts the timer again.
    if (!texts_.front().used) return flyTimer_->stop();
    for (const Slot& slot : texts_) {
        if (!slot.used) break;
        slot.label->setX(slot.label->x() - STEP);
        if (!slot.label->parent()) container_->add(slot.label);
    }
}

// --- Again and again ---------------------------------------------------------------------------------------------

void MarqueeView::setMultipleMessage(const Value& data) {
    const auto message = data.as<GMSysMsgCreate>();
    if (!message) return;
    sysMsgQueue_.push_back({message, 0, intervalOf(*message)});
    sysmsgTimer_->start();
}

// Stops further showings only; a text already in a slot finishes its way.
void MarqueeView::cancleMultipleMessage(const Value& data) {
    const auto cancelled = data.as<GMSysMsgCancle>();
    if (!cancelled) return;
    const auto found = std::ranges::find(sysMsgQueue_, cancelled->id, [](const Repeated& r) { return r.msgInfo->id; });
    if (found != sysMsgQueue_.end()) sysMsgQueue_.erase(found);
}

/// Shows the repeated messages that are due, the newest first, and drops those whose time is over.
void MarqueeView::onSysmsg() {
    const double now = QMGameEngine::getServerTime();
    // Runs backwards so that erasing an entry doesn't shift those still to be visited.
    for (size_t i = sysMsgQueue_.size(); i-- > 0;) {
        Repeated& repeated = sysMsgQueue_[i];
        const GMSysMsgCreate& message = *repeated.msgInfo;
        // With an interval of 150000 and two showings done, the third is due once more than 300000
        // have passed since `st`. Showings that were missed are made up for, one at each check.
        if (now - message.st > double(repeated.showInterval) * repeated.showCount) {
            setSingleMessage(message.ct);
            ++repeated.showCount;
        }
        // Checked after showing, so a message that is due can appear a last time after `et`.
        // `repeated` and `message` mustn't be used after this.
        if (now > message.et) sysMsgQueue_.erase(sysMsgQueue_.begin() + static_cast<std::ptrdiff_t>(i));
    }
}

} // namespace qm
