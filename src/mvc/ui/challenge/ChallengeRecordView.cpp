/*
 * Draws a background with two centred lines, the new time above the former best, and starts a
 * timer that runs once. When it ends, the view only dispatches `CLOSE` and doesn't remove itself.
 * Timer end and disposal share `stopTimer`, which can be called repeatedly.
 */
#include "mvc/ui/challenge/ChallengeRecordView.h"

#include "config/LanManager.h"
#include "mvc/ui/challenge/challengeTimes.h"
#include "mvc/ui/common/uiPicture.h"
#include "platform/loop/Timer.h"
#include "uikit/display/label/VLabel.h"

namespace qm {

ChallengeRecordView::ChallengeRecordView(int32_t srcRecord, int32_t newRecord) {
    constexpr double shown = 5000;
    const Ref<DisplayObject> ground = uiPicture("ui.challenge.recordTip");
    add(ground);
    // A time of 0 or less counts as missing and shows the text "wu" instead; 65 seconds show as
    // "01:05".
    const auto line = [&](const char* key, int32_t seconds, double size, uint32_t colour, double y) {
        const auto label =
            make<VLabel>(0, 0, size, colour, text(key) + (seconds > 0 ? challengeTime(seconds) : text("wu")));
        label->setShadowFilter(1, 120, 0, 4, 2);
        // The label's width depends on its text, so it is centred only after it is made: on a
        // ground 400 wide, a label of 100 starts at 150.
        label->setPosition((ground->width() - label->width()) / 2, y);
        add(label);
    };
    line("challenge_timecost", newRecord, 24, 0xF4D361, 80);
    line("challenge_lastrecord", srcRecord, 18, 0xE75146, 130);
    timer_ = make<Timer>(shown, 1);
    timer_->addEventListener(Timer::TIMER, bind(this, &ChallengeRecordView::onTimer));
    timer_->start();
}

void ChallengeRecordView::onTimer() {
    // Comes before the event, so a listener that disposes of the view finds the timer already
    // gone.
    stopTimer();
    dispatchEvent(make<Event>(CLOSE));
}

void ChallengeRecordView::stopTimer() {
    if (const Ref<Timer> timer = std::exchange(timer_, nullptr)) timer->stop();
}

void ChallengeRecordView::dispose() {
    stopTimer();
    BaseSprite::dispose();
}

} // namespace qm
