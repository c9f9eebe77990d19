/*
 * Shows three things at the view's position: the count-down, the picture that follows it, and the
 * hint about jumping. A timer drives the count-down through `onTick`, and its completion leads by
 * `onEnd` to `evilMotherEmerge`. The hint runs apart from this, with its own delay and the flag
 * `_showJumpTip`.
 */
#include "battle/render/overlay/EvilTipView.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/overlay/QMBattleVanishText.h"
#include "battle/render/QMRenderThread.h"
#include "loading/LoadManager.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/Tween.h"
#include "platform/loop/Clock.h"
#include "uikit/component/BitmapTextField.h"

namespace qm {

// Defined here because the header only declares `BitmapTextField` and `Picture`, which the members
// refer to.
EvilTipView::~EvilTipView() = default;

static void showTip(const char* picture, int32_t duration) {
    QMThreadProxy::instance().renderThread()->uiManager->vanishTextTip->showPic(picture, duration);
}

// --- The count-down ----------------------------------------------------------------------------------------------

void EvilTipView::showCountDown(int64_t starTime) {
    constexpr int32_t seconds = 10, second = 1000;
    // Whole seconds only: 3,400 ms after the start, 3 are taken off and 7 remain. From 10,000 ms
    // on there is nothing left to count.
    _last = seconds - toInt32((Clock::runtimeMs() - starTime) / second);
    if (_last <= 0) return;
    if (!_countdown) {
        _countdown = make<BitmapTextField>();
        _countdown->setTextBmpD(LoadManager::getBmpD("ui.font.Font_83_red"));
        _countdown->setContainText("1234567890");
    }
    showDigits();
    add(_countdown);
    // The listeners are added only with a new timer. Adding them for each count-down would take
    // off several seconds per tick.
    if (!_countdownTime) {
        _countdownTime = make<Timer>(second);
        _countdownTime->addEventListener(Timer::TIMER, bind(this, &EvilTipView::onTick));
        _countdownTime->addEventListener(Timer::TIMER_COMPLETE, bind(this, &EvilTipView::onEnd));
    }
    // Starts the timer's own count afresh. With 7 left it ticks seven times: six draw 6 to 1, the
    // seventh draws nothing, and completion removes the digits.
    _countdownTime->reset();
    _countdownTime->setRepeatCount(_last);
    _countdownTime->start();
    showTip("ui.evil.EvilTip2", 3000);
}

void EvilTipView::showDigits() { _countdown->setText(toText(_last)); }

void EvilTipView::onTick() {
    constexpr int32_t nearlyOver = 5;
    if (--_last <= 0) return;
    showDigits();
    // Reached only by counting down from above, so a count-down that starts at 5 or less skips
    // this picture.
    if (_last == nearlyOver) showTip("ui.evil.EvilTip1", 5000);
}

void EvilTipView::onEnd() {
    _countdown->leaveParent();
    evilMotherEmerge();
}

void EvilTipView::evilMotherEmerge() {
    constexpr double seconds = 3;
    _zMotherIcon = LoadManager::getBmp("ui.battle.EvilAppearIcon");
    if (!_zMotherIcon) return;
    // Puts the picture's middle on the view's position, so one 200 wide starts at -100.
    _zMotherIcon->setPosition(-_zMotherIcon->width() / 2, -_zMotherIcon->height() / 2);
    add(_zMotherIcon);
    Tween::to(_zMotherIcon, seconds, {.alpha = 0}, {.ease = Ease::even, .done = guarded(this, [this] {
                                                                            _zMotherIcon->leaveParent();
                                                                            // Undoes the fading, so that the picture isn't left
                                                                            // transparent if it is shown again.
                                                                            _zMotherIcon->setAlpha(1);
                                                                        })});
}

// --- Jumping -----------------------------------------------------------------------------------------------------

void EvilTipView::evilCollideWall() {
    constexpr int64_t stay = 5000;
    constexpr double above = 120; // pixels above the stage's lower edge
    // Further collisions neither prolong the hint nor start a second delay.
    if (_showJumpTip) return;
    if (!_jumpTip) _jumpTip = LoadManager::getBmp("ui.evil.jumpTip");
    if (!_jumpTip) return;
    _jumpTip->setX(-_jumpTip->width() / 2);
    // Relative to the view, and fits one that stands at 30% of the stage's height. With a height
    // of 1000 and a picture of 80, y is 500: on the stage that is 800 to 880, which leaves 120
    // below.
    if (const Ref<Stage> on = stage()) _jumpTip->setY(on->stageHeight() * 0.7 - _jumpTip->height() - above);
    add(_jumpTip);
    _showJumpTip = true;
    EventLoop::current().after(stay, bind(this, &EvilTipView::removeJumpTip));
}

void EvilTipView::removeJumpTip() {
    if (_jumpTip) _jumpTip->leaveParent();
    _showJumpTip = false;
}

void EvilTipView::destroy() {
    // Stops the ticks first, as `onTick` would otherwise write to a destroyed `_countdown`.
    if (_countdownTime) _countdownTime->reset();
    _countdownTime = {};
    if (_countdown) _countdown->destroy();
    BaseObject::destroy();
}

} // namespace qm
