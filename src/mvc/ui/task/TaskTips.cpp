/*
 * Implements two small notes: one about completed missions that asks to be hidden when its timer
 * fires, and one about the shooting range whose background grows with its text. The range note
 * chooses between a reminder and the number held in its data, using a flag shared through
 * UITaskTipMediator.
 */
#include "mvc/ui/task/TaskTips.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/ui/task/UITaskTipMediator.h"
#include "platform/display/tree/TextField.h"
#include "platform/services/Calendar.h"
#include "zgamenet/logicServerData/ShootingRange.h"

namespace qm {

RECORD_TABLE(ShootingTip)

// --- A mission ---------------------------------------------------------------------------------------------------

TaskTipView::TaskTipView() : timer_(make<Timer>(3000, 1)) {
    add(uiPicture("ui.task.ConfirmBg"));
    timer_->addEventListener(Timer::TIMER, bind(this, &TaskTipView::onTime));
    timer_->start();
}

void TaskTipView::onTime() {
    // The timer has fired its single time. Letting go of it first means that a dispose() caused by
    // HIDE finds nothing left to stop.
    timer_ = {};
    dispatchEvent(HIDE);
}

void TaskTipView::dispose() {
    // If the note goes early, the timer must not send HIDE afterwards.
    if (timer_) timer_->stop();
    BaseSprite::dispose();
}

// --- The range ---------------------------------------------------------------------------------------------------

void ShootingTip::built() {
    BaseObject::built();
    TextFormat format = txtTip->format();
    format.align = TextAlign::centre;
    txtTip->setFormat(format);
    txtTip->setMultiline(true);
    txtTip->setWordWrap(true);
    // Leaves the same margin on the right as on the left: a background 200 wide with the text at
    // 10 gives 180.
    txtTip->setWidth(bg->width() - 2 * txtTip->x());
    txtTip->setAutoSize(AutoSize::centre);
}

// Uses the server's time. Monday 03:59 still counts, Monday 04:00 does not.
bool ShootingTip::isTipDay() {
    enum { SUNDAY, MONDAY };
    constexpr int nightEnds = 4;
    const Calendar now = Calendar::local(QMGameEngine::getServerTime());
    return now.weekday == SUNDAY || (now.weekday == MONDAY && now.hour < nightEnds);
}

void ShootingTip::setData(const Ref<BuRe>& information) {
    // A reference to the shared flag, so clearing it below uses up the reminder: the next call
    // shows the number again.
    bool& reminds = UITaskTipMediator::s().clearTipEnable;
    if (!isTipDay() || !reminds) return setTip(lang("numLottery", information->bn));
    reminds = false;
    setTip(lang("rangeTip"));
}

void ShootingTip::setTip(const std::string& markup) {
    tip_ = markup;
    txtTip->setMarkup(markup);
    // The order matters: the text decides the height of the background, and only then can the text
    // be centred in it.
    bg->setHeight(txtTip->textHeight() + 26 * places::SCALE);
    txtTip->setY(bg->y() + (bg->height() - txtTip->height()) / 2);
}

} // namespace qm
