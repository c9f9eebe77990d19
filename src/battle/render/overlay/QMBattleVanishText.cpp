/*
 * Shows a text or picture for a time, then lets it rise and fade, and plays films on the same
 * widget. `hold` starts `_lastTimer`; when that ends, `onHeld` starts `_vanishTimer`, whose ticks
 * run `onFade` and whose end runs `onFaded`. Text and picture share both timers, so they fade
 * together. The widget leaves the stage once it has no children, which lets a film outlast a text
 * and the other way round.
 */
#include "battle/render/overlay/QMBattleVanishText.h"

#include "loading/LoadManager.h"
#include "platform/display/skin/Symbols.h"
#include "platform/display/tree/Clip.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"

namespace qm {

static constexpr int FADE_STEPS = 10;
// Ten steps of 100 ms make the fade last one second. `LAST_LENGTH` is only a first value, since
// `hold` sets the delay before each start.
static constexpr double FADE_STEP = 100, LAST_LENGTH = 3000; // ms

QMBattleVanishText::QMBattleVanishText(const TextFormat& format)
    : _textField(make<TextField>("", format)),
      _lastTimer(make<Timer>(LAST_LENGTH, 1)),
      _vanishTimer(make<Timer>(FADE_STEP, FADE_STEPS)) {
    _textField->setAutoSize(AutoSize::centre);
    _textField->setFilters({Filter::glow(0, 1, 3, 3, 10)}); // readable on any part of the picture
    _lastTimer->addEventListener(Timer::TIMER_COMPLETE, bind(this, &QMBattleVanishText::onHeld));
    _vanishTimer->addEventListener(Timer::TIMER, bind(this, &QMBattleVanishText::onFade));
    _vanishTimer->addEventListener(Timer::TIMER_COMPLETE, bind(this, &QMBattleVanishText::onFaded));
}
QMBattleVanishText::~QMBattleVanishText() = default;

// --- Texts and pictures ------------------------------------------------------------------------------------------

void QMBattleVanishText::show(const std::string& content, int32_t duration, bool html) {
    add(_textField);
    if (html) _textField->setMarkup(content);
    else _textField->setText(content);
    _textField->setAlpha(1);
    // Stops a fade that is still running; otherwise it would go on dimming the new text and then
    // remove it.
    _vanishTimer->reset();
    hold(duration);
}

/// Shows a picture, unless one shows already. If a text is just fading out, the picture fades out with it.
void QMBattleVanishText::showPic(const std::string& content, int32_t duration) {
    // `clean` detaches the picture and empties `_tipPic`, so the next picture is accepted after
    // the fade.
    if (_tipPic && _tipPic->parent()) return;
    _tipPic = Symbols::instance().has(content) ? LoadManager::getBmp(content) : Ref<Picture>();
    // An unknown name ends here, before the timer is touched, so a text that is showing keeps its
    // own time.
    if (!_tipPic) return;
    add(_tipPic);
    onResize();
    // Restarts the shared timer, so a text that is still held now also stays for `duration`.
    hold(duration);
}

void QMBattleVanishText::hold(int32_t duration) {
    _lastTimer->reset();
    _lastTimer->setDelay(duration);
    _lastTimer->start();
    enter();
}

void QMBattleVanishText::onHeld() {
    _vanishTimer->reset();
    _vanishTimer->start();
}

void QMBattleVanishText::onFade() {
    constexpr double rise = 2;
    // Falls evenly with the tick count: at count 3 it is (10 - 3) / 10 = 0.7, at count 10 it is 0.
    // Each tick also moves the part up by 2, which makes 20 over the whole fade.
    const double alpha = double(FADE_STEPS - _vanishTimer->currentCount()) / FADE_STEPS;
    for (const Ref<DisplayObject>& part : {Ref<DisplayObject>(_textField), Ref<DisplayObject>(_tipPic)}) {
        // `_tipPic` is null when only a text shows.
        if (!part) continue;
        part->setAlpha(alpha);
        part->setY(part->y() - rise);
    }
}

void QMBattleVanishText::onFaded() {
    clean();
    // Undoes the rise of the text field if a film still keeps the widget on the stage.
    onResize();
}

void QMBattleVanishText::clean() {
    _textField->setText("");
    _textField->leaveParent();
    if (const Ref<Picture> picture = std::exchange(_tipPic, {})) picture->leaveParent();
    leaveIfEmpty();
}

/// Leaves the stage when no text, picture or animation is left.
void QMBattleVanishText::leaveIfEmpty() {
    if (count() == 0) leave();
}

void QMBattleVanishText::dispose() {
    // Both timers stop first, so that neither starts or continues a fade after the widget is
    // emptied.
    _lastTimer->reset();
    _vanishTimer->reset();
    clean();
    removeAll(); // also an animation that is still playing
    leave();
}

// --- Films -------------------------------------------------------------------------------------------------------

void QMBattleVanishText::showBombSuccess() { play("ui.bomb.SuccessAnim"); }
void QMBattleVanishText::showBombFail() { play("ui.bomb.FailAnim"); }
void QMBattleVanishText::showHumanWin() { play("ui.evil.HumanSuccessAnim"); }
void QMBattleVanishText::showEvilWin() { play("ui.evil.ZombieSuccessAnim"); }

void QMBattleVanishText::play(const char* name) {
    constexpr int lastFrame = 100;
    // Must come before `stage()`, whose size places the film. Outside of a battle `enter` does
    // nothing, and a widget without a stage plays no film.
    enter();
    const Ref<Stage> on = stage();
    const Ref<Clip> film = on ? LoadManager::getMC(name) : Ref<Clip>();
    if (!film) return;
    film->setPosition((on->stageWidth() - film->width()) / 2, on->stageHeight() * 0.3 - _textField->height() / 2);
    // The film keeps this callback, so holding the film weakly avoids a cycle that would keep it
    // alive for ever. At frame 100 the film is removed, and the widget leaves too unless a text or
    // picture remains.
    film->atFrame(lastFrame, guarded(this, [this, film = WeakRef<Clip>(film)] {
                      if (const Ref<Clip> ended = film.lock()) {
                          ended->stop();
                          ended->leaveParent();
                      }
                      leaveIfEmpty();
                  }));
    add(film);
    film->play(1);
}

// --- The tip -----------------------------------------------------------------------------------------------------

QMBattleVanishTextTip::QMBattleVanishTextTip()
    : QMBattleVanishText({.font = "Microsoft Yahei", .size = 20, .colour = 0xFFFD00, .bold = true}) {}

// Centres both parts on the same point, a fifth of the way down the stage.
void QMBattleVanishTextTip::onResize() {
    const Ref<Stage> on = stage();
    if (!on) return;
    for (const Ref<DisplayObject>& part : {Ref<DisplayObject>(_textField), Ref<DisplayObject>(_tipPic)})
        if (part)
            part->setPosition((on->stageWidth() - part->width()) / 2, on->stageHeight() * 0.2 - part->height() / 2);
}

} // namespace qm
