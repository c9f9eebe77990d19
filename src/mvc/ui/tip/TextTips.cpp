/*
 * Provides shared tooltips whose box is fitted to their text and placed beside the thing they
 * explain. Give the text first with `setUserData`, which measures it and lays out the box, and
 * then call `setPosition`, whose sums need the box's width. Lobby tips are positioned relative to
 * `ALERT_CONTAINER` and battle tips on the stage. Inside a tip, sizes are unscaled; `lobbyScale`
 * is applied to the tip as a whole.
 */
#include "mvc/ui/tip/TextTips.h"

#include "mvc/ui/common/places.h"
#include "mvc/ui/UIManager.h"
#include "platform/core/PerWorker.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"

namespace qm {

RECORD_TABLE(ChangeTip)
RECORD_TABLE(ActivityTip)

using places::SCALE;

namespace {

template <class Tip>
Tip& shared() {
    // Makes the tip on first use, one for each type and worker. Later calls share it, so new text
    // replaces the old.
    struct Held {
        Ref<Tip> tip = make<Tip>();
    };
    return *perWorker<Held>().tip;
}

constexpr double PAD = 10 * SCALE; // padding of two opposite sides together

} // namespace

// --- Above -------------------------------------------------------------------------------------------------------

ChangeTip& ChangeTip::instance() { return shared<ChangeTip>(); }

void ChangeTip::built() {
    BaseObject::built();
    TextFormat format = txtTip->format();
    format.align = TextAlign::centre;
    txtTip->setFormat(format);
    txtTip->setWordWrap(false);
    txtTip->setMultiline(true);
    txtTip->setAutoSize(AutoSize::left);
    txtTip->pointer = false;
}

void ChangeTip::setUserData(const Value& text) {
    BaseObject::setUserData(text);
    // Must come before `layOut`, which measures the text.
    txtTip->setText(text.toText());
    layOut();
}

void ChangeTip::layOut() {
    constexpr double free = 4 * SCALE; // gap between the box and what it explains
    const double height = txtTip->textHeight() + PAD;
    // The box lies above the tip's origin. If `SCALE` were 1, a text 20 high would give a height
    // of 30: the box starts at -30, is 26 high and ends at -4, which leaves the gap.
    placeBox(0, -height, txtTip->textWidth() + PAD, height - free);
}

void ChangeTip::placeBox(double x, double y, double width, double height) {
    bg->setPosition(x, y);
    bg->setWidth(width);
    bg->setHeight(height);
    // Centres the text field in the box, so whoever moves the box through here moves the text with
    // it.
    txtTip->setPosition(x + (width - txtTip->width()) / 2, y + (height - txtTip->height()) / 2);
}

void ChangeTip::setPosition(int x, int y, int width, int) {
    constexpr double aside = 23 * SCALE;
    const double scale = UIManager::instance().lobbyScale();
    setScale(scale);
    const double own = bg->width() * scale;
    // Centres the box on the target, shifts it a little to the right, and holds it back at the
    // lobby's right edge. The box's width is multiplied by the scale because `x` and `width` are
    // in outer coordinates.
    placeAt(std::min(x + (width - own) / 2 + aside * scale, rightEdge() - own), y);
}

// In the same coordinates as the `x` given to `setPosition`, before `placeAt` subtracts the
// layer's position.
double ChangeTip::rightEdge() const { return UIManager::s().ALERT_CONTAINER->x() + UIManager::s().WIDTH; }

void ChangeTip::placeAt(double x, double y) {
    const Ref<Sprite>& layer = UIManager::s().ALERT_CONTAINER;
    // The tip is a child of the layer, so the layer's offset is taken off: x 150 in a layer at 40
    // becomes 110.
    BaseObject::setPosition(x - layer->x(), y - layer->y());
}

void ChangeTip::show() { UIManager::s().ALERT_CONTAINER->add(Ref(this)); }

// --- Below -------------------------------------------------------------------------------------------------------

MailToolTip& MailToolTip::instance() { return shared<MailToolTip>(); }

void MailToolTip::layOut() {
    constexpr double pointer = 10 * SCALE; // height of the skin's arrow above the box
    // The box starts below the origin, which leaves room for the arrow.
    placeBox(0, pointer, txtTip->textWidth() + PAD, txtTip->textHeight() + PAD);
}

void MailToolTip::setPosition(int x, int y, int, int height) {
    const double scale = UIManager::instance().lobbyScale();
    setScale(scale);
    // Aligned with the target's left edge and directly below it, unless the box would pass the
    // right edge.
    placeAt(std::min(double(x), rightEdge() - bg->width() * scale), y + height);
}

// --- With an arrow -----------------------------------------------------------------------------------------------

ActivityTip& ActivityTip::instance() { return shared<ActivityTip>(); }

void ActivityTip::built() {
    MailToolTip::built();
    TextFormat format = txtTip->format();
    // The inherited `built` has centred the text; this has to come after it.
    format.align = TextAlign::left;
    txtTip->setFormat(format);
    bg->setAlpha(0.8);
    arrow->setAlpha(0.8);
    arrow->setX(-arrow->width() / 2); // centres the arrow on the tooltip's x
}

void ActivityTip::setUserData(const Value& markup) {
    // Goes past the inherited `setUserData`, which would show the markup as plain text.
    BaseObject::setUserData(markup);
    txtTip->setMarkup(markup.toText());
    layOut();
}

void ActivityTip::layOut() {
    // The box hangs from the arrow's lower edge and begins a little to the left of it.
    placeBox(arrow->x() - 20 * SCALE, arrow->y() + arrow->height(), txtTip->textWidth() + PAD,
             txtTip->textHeight() + PAD);
}

/// Places the tip. If the box would pass the lobby's right edge, the box moves to the left, but the arrow stays.
void ActivityTip::setPosition(int x, int y, int width, int height) {
    const double scale = UIManager::instance().lobbyScale(), middle = x + width / 2.0;
    setScale(scale);
    placeAt(middle, y + height);
    // Puts the box back in its normal place, because the shared tip may still have the shift from
    // its last target.
    layOut();
    const double over = middle + (bg->x() + bg->width()) * scale - rightEdge();
    // `over` is measured outside the tip, the box's position inside it, hence the division: at
    // scale 2, a box 30 too far right moves by 15.
    if (over > 0) placeBox(bg->x() - over / scale, bg->y(), bg->width(), bg->height());
}

// --- In a battle -------------------------------------------------------------------------------------------------

BattleTips& BattleTips::instance() { return shared<BattleTips>(); }

void BattleTips::setUserData(const Value& markup) {
    BaseObject::setUserData(markup);
    txtTip->setMarkup(markup.toText());
    layOut();
}

void BattleTips::setPosition(int x, int y, int width, int) {
    const double scale = UIManager::instance().lobbyScale();
    setScale(scale);
    // The stage is the parent here, so no layer offset is subtracted. The tip is centred on the
    // target without regard to the lobby's edge.
    BaseObject::setPosition(x + (width - bg->width() * scale) / 2, y - 5 * SCALE * scale);
}

void BattleTips::show() {
    // Without a stage the tip simply isn't shown.
    if (const Ref<Stage>& stage = UIManager::instance().stage()) stage->add(Ref(this));
}

} // namespace qm
