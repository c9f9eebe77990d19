/*
 * Turns arrow presses, the mouse wheel and drags of the thumb into SCROLL_MOVE events that carry a
 * place from 0 to 1. `posIndex` is the shared state: steps change it and then place the thumb,
 * while a drag moves the thumb and derives `posIndex` from it. resetScorll() and moveToIndex()
 * change the number of rows without sending an event, so the caller scrolls the text itself.
 */
#include "battle/render/overlay/BattleChatScrollBar.h"

#include "loading/LoadManager.h"
#include "mvc/events/ScrollEvent.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"
#include "uikit/display/button/VButton.h"

namespace qm {

static Ref<DisplayObject> picture(const std::string& name) {
    return LoadManager::getObject("ui", "ui.battle.chat." + name, "resUI");
}
static Ref<VButton> button(const std::string& name) {
    return make<VButton>(picture(name + "normal"), picture(name + "normal"), picture(name + "down"));
}

BattleChatScrollBar::BattleChatScrollBar(double width, double height, int rows, int limitRows,
                                         const Ref<DisplayObject>& container)
    : rows(rows),
      limitRows(limitRows),
      width_(width),
      height_(height),
      up_(button("scroll")),
      down_(button("scroll")),
      thumb_(button("scroll2")),
      repeat_(make<Timer>(200)),
      container_(container) {
    graphics().fill(0, 0);
    graphics().rect({0, 0, width, height});
    up_->reverseButton();
    down_->setY(height - down_->height());
    // Only the x position is set here; the thumb's y and height come from resetScorll() below,
    // which needs the arrows' height.
    for (const Ref<VButton>& part : {up_, down_, thumb_}) {
        part->setX((width - part->width()) / 2);
        add(part);
    }
    up_->setDown(guarded(this, [this] { press(UP); }));
    down_->setDown(guarded(this, [this] { press(DOWN); }));
    thumb_->setDown(bind(this, &BattleChatScrollBar::beginDrag));
    repeat_->addEventListener(Timer::TIMER, bind(this, &BattleChatScrollBar::step));
    container->addEventListener("mouseWheel", bind(this, &BattleChatScrollBar::onWheel));
    resetScorll(rows);
}
BattleChatScrollBar::~BattleChatScrollBar() = default;

// --- Lengths -----------------------------------------------------------------------------------------------------

double BattleChatScrollBar::track() const { return height_ - 2 * up_->height(); }
double BattleChatScrollBar::freeRun() const { return track() - thumb_->height(); }
// The thumb's travel for one row: a free run of 60 with 20 rows, 5 of them showing, gives 60 / 15
// = 4. It is 0 when all rows fit, so callers check scrolls() before they divide by it.
double BattleChatScrollBar::rowStep() const { return scrolls() ? freeRun() / diffRows() : 0; }

void BattleChatScrollBar::resizeThumb() {
    constexpr double least = 20;
    // The thumb takes the share of the track that the visible rows have of all rows, but at least
    // 20 so that it can be grabbed. On a track of 80, 5 of 10 rows give 40, and 5 of 40 would give
    // 10, raised to 20.
    thumb_->setHeight(scrolls() ? std::max(track() * limitRows / rows, least) : track());
}
void BattleChatScrollBar::placeThumb() {
    thumb_->setY(up_->height() + (scrolls() ? freeRun() * posIndex / diffRows() : 0));
}

void BattleChatScrollBar::resetScorll(int newRows) {
    rows = newRows;
    posIndex = std::max(diffRows(), 0);
    resizeThumb();
    placeThumb();
}
void BattleChatScrollBar::moveToIndex(int newRows) {
    rows = newRows;
    posIndex = std::clamp(posIndex, 0, std::max(diffRows(), 0));
    resizeThumb();
    placeThumb();
}
double BattleChatScrollBar::getPercent() const {
    // When the thumb fills the track there is no run to divide by, and the place counts as 0.
    return freeRun() > 0 ? std::clamp((thumb_->y() - up_->height()) / freeRun(), 0.0, 1.0) : 0;
}
void BattleChatScrollBar::tell(double percent) { dispatchEvent(make<ScrollEvent>(ScrollEvent::SCROLL_MOVE, percent)); }

// --- Arrows and wheel --------------------------------------------------------------------------------------------

void BattleChatScrollBar::press(ButtonStatus pressed) {
    // The first step comes at once, and the timer repeats it every 200 ms until the release. The
    // release is awaited on the stage because the pointer may have left the arrow by then.
    buttonStatus = pressed;
    step();
    repeat_->start();
    pressedOn_ = stage();
    if (const Ref<Stage> on = stage()) on->addEventListener("mouseUp", bind(this, &BattleChatScrollBar::onRelease));
}
void BattleChatScrollBar::step() {
    if (buttonStatus == UP) stepUp();
    else if (buttonStatus == DOWN) stepDown();
}

void BattleChatScrollBar::stepDown() {
    if (!scrolls() || posIndex >= diffRows()) return;
    ++posIndex;
    placeThumb();
    tell(double(posIndex) / diffRows());
}

/// Moves up a row from where the thumb is: a drag may have left it between two rows.
void BattleChatScrollBar::stepUp() {
    if (!scrolls()) return;
    const double place = (thumb_->y() - up_->height()) / rowStep();
    // Rounds to the nearest row, but below 1 rounds up: a thumb at 0.3 counts as row 1 and still
    // moves to 0, where rounding would give 0 and no step. At 2.4 it counts as row 2 and moves to
    // 1.
    posIndex = toInt32(place >= 1 ? std::round(place) : std::ceil(place));
    if (posIndex <= 0) return;
    --posIndex;
    placeThumb();
    tell(double(posIndex) / diffRows());
}

void BattleChatScrollBar::onWheel(MouseEvent& event) { event.delta > 0 ? stepUp() : stepDown(); }

// --- The thumb ---------------------------------------------------------------------------------------------------

void BattleChatScrollBar::beginDrag() {
    const Ref<Stage> on = stage();
    if (!scrolls() || !on) return;
    // The rectangle has no width, so the thumb moves only up and down, between the arrows.
    thumb_->drag(Rect{thumb_->x(), up_->height(), 0, freeRun()});
    dragging_ = true;
    pressedOn_ = on;
    on->addEventListener("mouseMove", bind(this, &BattleChatScrollBar::onDrag));
    on->addEventListener("mouseUp", bind(this, &BattleChatScrollBar::onRelease));
}
void BattleChatScrollBar::onDrag() {
    // `posIndex` is cut down to a whole row, but the event carries the thumb's exact place, so the
    // text follows the drag between rows.
    posIndex = std::max(toInt32(std::floor((thumb_->y() - up_->height()) / rowStep())), 0);
    tell(getPercent());
}

// Ends a press on an arrow as well as a drag, and does no harm when neither is going on, so
// dispose() can call it too. It uses the remembered stage, since the bar itself may no longer be
// on it.
void BattleChatScrollBar::onRelease() {
    if (std::exchange(dragging_, false)) thumb_->drop();
    buttonStatus = NONE;
    repeat_->stop();
    if (const Ref<Stage> on = pressedOn_.lock()) {
        on->removeEventListener("mouseMove", bind(this, &BattleChatScrollBar::onDrag));
        on->removeEventListener("mouseUp", bind(this, &BattleChatScrollBar::onRelease));
    }
}

void BattleChatScrollBar::dispose() {
    // Stops the timer and takes the listeners off the stage before the bar is taken apart.
    onRelease();
    if (const Ref<DisplayObject> container = container_.lock())
        container->removeEventListener("mouseWheel", bind(this, &BattleChatScrollBar::onWheel));
    BaseSprite::dispose();
}

} // namespace qm
