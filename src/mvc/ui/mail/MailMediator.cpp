/*
 * Turns the notifications of the mailbox into calls on the mail model and hands the replies to the
 * view. Reading and deleting change the local data at once, without waiting for the server, while
 * attachments change only when the results arrive. Replies can come after the mailbox has closed,
 * so their callbacks look the view up again and test it.
 */
#include "mvc/ui/mail/MailMediator.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/mail/MailProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/alert/Question.h"
#include "mvc/ui/mail/MailView.h"
#include "mvc/ui/UIManager.h"
#include "uikit/data/FunctionObject.h"
#include "zgamenet/logicServerData/Mail.h"

namespace qm {

MailMediator::MailMediator() : BaseMediator(NAME), question_(make<Question>()) {}

std::vector<std::string> MailMediator::listNotificationInterests() {
    return {Names::RECEIVE_ALL_MAIL, Names::SHOW_MAIL_DETAIL, Names::DELETE_MAIL, Names::RECEIVE_MAIL_ATTACH};
}

void MailMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    const Value& body = notification.body;
    // The final `else` serves `RECEIVE_MAIL_ATTACH`, the one subscribed name left. A new interest
    // needs a branch before it.
    if (name == Names::RECEIVE_ALL_MAIL) receiveAll();
    else if (name == Names::SHOW_MAIL_DETAIL) read(body.as<Em>());
    else if (name == Names::DELETE_MAIL) askToDelete(body.as<Em>());
    else receiveAttachment(body["id"].toInt32(), body["index"].toInt32());
}

// A question still open would otherwise outlast the mailbox it belongs to.
void MailMediator::onRemove() { question_->close(); }

void MailMediator::receiveAll() {
    mailProxy()->getAllMail(guarded(this, [](const List<Ref<Em>>& mails) { //
        if (const auto& view = uiManager().mailView) view->refresh(mails);
    }));
}

void MailMediator::read(const Ref<Em>& mail) {
    if (!mail->isRead) {
        mailProxy()->readMail(mail->id);
        // Set before `showMail`, which counts the unread mails again. The time of reading goes
        // with it, as the row works out the remaining time from it.
        mail->isRead = 1;
        mail->rt = QMGameEngine::getServerTime();
    }
    uiManager().mailView->showMail(mail);
}

// --- Deleting ----------------------------------------------------------------------------------------------------

void MailMediator::askToDelete(const Ref<Em>& mail) {
    const int32_t id = mail->id;
    // A mail that was read and holds nothing to take goes without a question. An unread one asks
    // with "mailTip1", a read one with attachments with "mailTip2".
    if (mail->isRead && !mail->hasAttach()) return remove(id);
    question_->ask(lang(mail->isRead ? "mailTip2" : "mailTip1"), guarded(this, [this, id] {
                       remove(id);
                       question_->close();
                   }));
}

void MailMediator::remove(int32_t id) {
    uiManager().mailView->deleteMail(id);
    mailProxy()->deleteMail(id);
}

// --- Attachments -------------------------------------------------------------------------------------------------

void MailMediator::receiveAttachment(int32_t id, int32_t index) {
    // The request for the attachments is sent only from the callback of the lock check. An `index`
    // of -1 stands for all of them.
    warehouseProxy()->checkWarehouseLock(guarded(this, [this, id, index] {
        mailProxy()->receiveAttach(id, index, guarded(this, [id](const List<int32_t>& results) {
                                       if (const auto& view = uiManager().mailView) view->receiveAttach(id, results);
                                   }));
    }));
}

} // namespace qm
