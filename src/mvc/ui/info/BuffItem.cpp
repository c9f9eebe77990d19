/*
 * Shows one buff as a picture that can be clicked, and describes it in a tip. Setting the data
 * decides everything about a tile: picture, hand cursor, tip and the timer that may hide it. Both
 * the tile and the tip work out the remaining time from the buff's end and the server's clock, in
 * milliseconds. The single tip is refilled with the data of the tile that it is shown for.
 */
#include "mvc/ui/info/BuffItem.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "constants/BuffConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/BuffEvent.h"
#include "mvc/ui/common/AtPointer.h"
#include "mvc/ui/common/places.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "platform/core/PerWorker.h"
#include "platform/display/tree/Graphics.h"
#include "uikit/display/label/VLabel.h"
#include "zgamenet/logicServerData/Buff.h"

namespace qm {

static constexpr double SECOND = 1000, MINUTE = 60 * SECOND, HOUR = 60 * MINUTE;

// --- The place ---------------------------------------------------------------------------------------------------

void BuffItem::built() {
    PicContainer::built();
    fitToBg = true;
    addEventListener("click", bind(this, &BuffItem::onClick));
}

void BuffItem::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    buff_ = data.as<Buff>();
    // A tile is used again for other buffs, so this undoes the hiding by onWatched().
    setVisible(true);
    setInteractiveEnable(static_cast<bool>(buff_));
    handCursor = static_cast<bool>(buff_);
    // An empty tile must also lose the picture and tip of the buff it held before.
    if (!buff_) {
        clear();
        return setTip({});
    }
    if (const Ref<PropsVO> card = PropConfig::instance().props.getValue(toText(buff_->dj)))
        setUrl(card->buffBigUrl(), card->buffBigUrl_backup());
    setTip(Ref<IToolTip>(&BuffItemTip::instance()), buff_);
    watch();
}

double BuffItem::timeLeft() const { return buff_ ? buff_->et - QMGameEngine::getServerTime() : 0; }

// At most one timer runs for a tile: new data that arrives while it runs keeps it, unless less
// than a second is left, which stops it.
void BuffItem::watch() {
    if (timeLeft() < SECOND) {
        if (watch_) watch_->stop();
        watch_ = nullptr;
    } else if (!watch_) {
        watch_ = make<Timer>(SECOND, 1);
        watch_->addEventListener(Timer::TIMER, bind(this, &BuffItem::onWatched));
        watch_->start();
    }
}

void BuffItem::onWatched() {
    watch_ = nullptr;
    // The tile may have been emptied or given another buff since the timer started, so both are
    // checked now.
    if (buff_ && timeLeft() < SECOND) setVisible(false);
}

void BuffItem::onClick() {
    if (buff_) dispatchEvent(make<BuffEvent>(BuffEvent::REMOVE, true, false, index));
}

void BuffItem::destroy() {
    // The timer calls back into this tile, so it is stopped before the base class takes the tile
    // apart.
    if (watch_) watch_->stop();
    watch_ = nullptr;
    PicContainer::destroy();
}

// --- The tip -----------------------------------------------------------------------------------------------------

/// The buff's effect, as in "+10%". Empty for the protection of weapons, whose effect has no number.
static std::string effectOf(const PropsVO& card) {
    if (card.effectType == BuffConstants::zybl_baohuwuqi) return "";
    // For the percentage kinds the gain is a fraction: 0.25 becomes "25%". The other kinds show
    // the gain as it is.
    const std::string percent = toText(toInt32(card.effectGain * 100)) + "%";
    switch (card.calcType) {
    case BuffConstants::gncz_add: return "+" + toText(card.effectGain);
    case BuffConstants::gncz_minus: return "-" + toText(card.effectGain);
    case BuffConstants::gncz_percAdd: return "+" + percent;
    case BuffConstants::gncz_percMinus: return "-" + percent;
    default: return "";
    }
}

// Uses the largest fitting unit and cuts off the rest: 5,400,000 ms gives 1 hour and 30 minutes,
// 90,000 ms gives 1 minute. The limits themselves belong to the smaller unit, so exactly 60,000 ms
// gives 60 seconds.
static std::string lengthOf(double ms) {
    if (ms > HOUR)
        return toText(toInt32(ms / HOUR)) + text("hour") + toText(toInt32(std::fmod(ms, HOUR) / MINUTE)) +
               text("minute");
    if (ms > MINUTE) return toText(toInt32(ms / MINUTE)) + text("minute");
    return toText(toInt32(ms / SECOND)) + text("second");
}

BuffItemTip& BuffItemTip::instance() { return perWorker<BuffItemTip>(); }

BuffItemTip::BuffItemTip()
    : BaseObject({}, false),
      name_(make<VLabel>(0, 0, 15 * places::SCALE, 0xFFFFFF, "")),
      time_(make<VLabel>(0, 0, 12 * places::SCALE, 0xFFFFFF, "")) {
    constexpr double left = 5 * places::SCALE, below = 28 * places::SCALE;
    graphics().line(1, 0x3A4756);
    graphics().fill(0);
    graphics().rect({0, 0, 150 * places::SCALE, 60 * places::SCALE});
    name_->setPosition(left, left);
    time_->setPosition(left, below);
    add(name_);
    add(time_);
}

void BuffItemTip::setData(const Value& data) {
    const Ref<Buff> buff = data.as<Buff>();
    // Without a buff the tip keeps its former texts.
    if (!buff) return;
    const Ref<PropsVO> card = PropConfig::instance().getCommodity(buff->dj).as<PropsVO>();
    name_->setText(card ? text("buff_" + toText(card->effectType)) + effectOf(*card) : "");
    // A buff that has already ended shows 0 seconds, not a negative time.
    time_->setText(text("remaining") + lengthOf(std::max(buff->et - QMGameEngine::getServerTime(), 0.0)));
}

// Only remembers the corner; show() places the tip there, so this has to be called first.
void BuffItemTip::setPosition(int x, int y, int width, int height) {
    corner_ = {double(x + width), double(y + height)};
}
void BuffItemTip::show() { AtPointer::showAt(Ref<DisplayObject>(this), corner_); }

} // namespace qm
