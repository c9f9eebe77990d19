/*
 * Shows one mail as a row and keeps its remaining time current. `setUserData` fills the row and
 * starts a timer once the time is down to minutes. From then on `onTick` works the time out afresh
 * from the current mail, so the timer stays right even if the row is given another one. The
 * buttons send the mail itself as the body of a notification.
 */
#include "mvc/ui/mail/MailItem.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Timer.h"
#include "uikit/component/TextButton.h"
#include "uikit/utils/TextFieldUtil.h"
#include "zgamenet/logicServerData/Mail.h"

namespace qm {

RECORD_TABLE(MailItem)

void MailItem::built() {
    BaseObject::built();
    bg1->setVisible(false);
    bg2->setVisible(false);
    btnSee->setLabel(lang("see"));
    btnDelete->setLabel(lang("remove"));
    btnSee->clickHandler = {bind(this, &MailItem::send), std::string(Names::SHOW_MAIL_DETAIL)};
    btnDelete->clickHandler = {bind(this, &MailItem::send), std::string(Names::DELETE_MAIL)};
}

// Reads `mail_` at the time of the click, so the handlers set in `built` remain right when the row
// gets another mail.
void MailItem::send(const std::string& notification) { sendNotification(notification, mail_); }

void MailItem::setSelected(bool on) {
    selected_ = on;
    bg1->setVisible(!on);
    bg2->setVisible(on);
}

void MailItem::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    mail_ = data.as<Em>();
    name = "mail" + toText(mail_->id); // test scripts find the row by this name
    txtName->setText(mail_->sender);
    txtTitle->setText(lang("mailTitleT") + mail_->subject);
    TextFieldUtil::truncateToFit(txtName);
    TextFieldUtil::truncateToFit(txtTitle);

    const bool waiting = mail_->hasAttach(), read = mail_->isRead != 0;
    iconClose->setVisible(!read && waiting);
    iconCloseNoAtt->setVisible(!read && !waiting);
    iconOpen->setVisible(read && waiting);
    iconOpenNoAtt->setVisible(read && !waiting);

    const KeepTime left = keepTime();
    txtTime->setText(lang("saveMailTime", left.text));
    showAlert(left);
    // Also enables the buttons again if the row showed an expired mail before.
    for (const auto& button : {btnSee, btnDelete}) button->setDisable(left.expired);
    if (left.countdown && !timer_) {
        timer_ = make<Timer>(1000);
        timer_->addEventListener("timer", bind(this, &MailItem::onTick));
        timer_->start();
    }
}

MailItem::KeepTime MailItem::keepTime() const {
    constexpr double minute = 60, hour = 60 * minute, day = 24 * hour;
    const bool read = mail_->isRead != 0;
    // The times are in milliseconds, the result in whole seconds. The count runs from the reading
    // if the mail was read, otherwise from the sending.
    const double elapsed = std::trunc((QMGameEngine::getServerTime() - (read ? mail_->rt : mail_->st)) / 1000);
    // A mail stays 30 days unread, or 3 days from its reading. One that is read on day 10 thus
    // goes from 20 days left to 3.
    const double left = (read ? 3 : 30) * day - elapsed;

    KeepTime result;
    if (left > 0) {
        result.threeDays = left < 3 * day;
        // Takes the largest unit that fits: 90000 seconds give 1 day, 5400 give 1 hour. With 30
        // seconds no unit fits, so the loop runs out and the mail counts as expired, though
        // `countdown` and `threeDays` stay set.
        for (const auto& [unit, name] : {std::pair(day, "day"), {hour, "hour"}, {minute, "minute"}}) {
            result.countdown = unit == minute;
            result.text = toText(toInt32(left / unit)) + lang(name);
            if (left >= unit) return result;
        }
    }
    result.expired = true;
    result.text = lang("out_date");
    return result;
}

void MailItem::onTick() {
    const KeepTime left = keepTime();
    txtTime->setText(left.text);
    if (left.expired)
        for (const auto& button : {btnSee, btnDelete}) button->setDisable(true);
    // Once no time is left at all, `threeDays` is false and the warning goes away.
    showAlert(left);
}

void MailItem::showAlert(const KeepTime& left) { iconAlert->setVisible(left.threeDays && mail_->hasAttach()); }

void MailItem::destroy() {
    // Stopped before it is released, so that no tick reaches a destroyed row.
    if (timer_) timer_->stop();
    timer_ = {};
    BaseObject::destroy();
}

} // namespace qm
