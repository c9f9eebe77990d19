/*
 * Holds the mails of the open mailbox and switches between the list and a single mail. `refresh`
 * takes over the mails and passes them to the list, and the counters follow from the same data.
 * When attachments are received, `receiveAttach` marks them, redraws both pages and runs the
 * queued messages one after another. On closing, `destroy` hands the mails to the menu and notes
 * in the model whether unread ones remain.
 */
#include "mvc/ui/mail/MailView.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/mail/MailProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/mail/MailDetailView.h"
#include "mvc/ui/mail/MailListView.h"
#include "mvc/ui/menu/IMenuView.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/input/Input.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Slice.h"
#include "uikit/component/TextButton.h"
#include "uikit/oper/Queue.h"
#include "zgamenet/logicServerData/Mail.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(MailView)

namespace {
// Positions of the pages in `pages_`, so they must match the order in which `built` passes them.
enum Page { DETAIL, LIST };
// Result for a single attachment. The first two mark it as taken, but only `RECEIVED` announces an
// award.
enum Result { RECEIVED = 1, RECEIVED_BEFORE = -5, WAREHOUSE_FULL = -1 };
} // namespace

void MailView::built() {
    BaseObject::built();
    name = "mailView"; // test scripts find the mailbox by this name
    btnTitle->setLabel(lang("email"));
    btnTitle->setInteractiveEnable(false);
    txtUnreadT->setText(lang("mailUnread"));
    txtNumT->setText(lang("mailNum"));
    txtUnread->setText("0");
    txtNum->setText("0");
    unread->setTip(Ref<IToolTip>(&MailToolTip::instance()), lang("mailTip4"));
    btnClose->clickHandler = bind(this, &MailView::onClose);
    pages_ = make<Slice>(std::vector<Ref<DisplayObject>>{mailDetail, mailList});
    pages_->setIndex(LIST);
    news_ = make<Queue>();
}

double MailView::height() const { return 577 * places::SCALE * scaleY(); }

// --- The mails ---------------------------------------------------------------------------------------------------

void MailView::refresh(const List<Ref<Em>>& mails, bool sort) {
    // Collected apart from `mails_`, because `deleteMail` passes that very list in, and it is
    // replaced below before the mails are put back.
    std::vector<Ref<Em>> shown;
    for (const Ref<Em>& mail : mails.items())
        if (mail) shown.push_back(mail);
    if (sort)
        std::ranges::stable_sort(shown, [](const Ref<Em>& a, const Ref<Em>& b) {
            // Unread mails come first, and within each group the latest. An unread mail from
            // Monday stands above a read one from Friday.
            return !a->isRead != !b->isRead ? !a->isRead : a->st > b->st;
        });
    mails_ = List<Ref<Em>>::of();
    for (const Ref<Em>& mail : shown) mails_.push(mail);
    mailList->setUserData(toBody(mails_));
    showUnread();
    txtNum->setText(toText(mails_.size()));
}

void MailView::showUnread() {
    const auto count = std::ranges::count_if(mails_.items(), [](const Ref<Em>& mail) { return !mail->isRead; });
    txtUnread->setText(toText(static_cast<int32_t>(count)));
}

Ref<Em> MailView::find(int32_t id) const {
    // `refresh` has dropped the empty entries, so each one can be read here.
    for (const Ref<Em>& mail : mails_.items())
        if (mail->id == id) return mail;
    return {};
}

void MailView::deleteMail(int32_t id) {
    mails_.remove(find(id));
    // Without sorting, so the other rows stay in place even if some were read since the last sort.
    refresh(mails_, false);
}

// --- One of them -------------------------------------------------------------------------------------------------

void MailView::showMail(const Ref<Em>& mail) {
    mailDetail->setMailData(mail);
    // The mail just opened was marked as read by `MailMediator` before this call.
    showUnread();
    pages_->setIndex(DETAIL);
}

void MailView::onClose() {
    // The button has two uses: on a single mail it leads back to the list, on the list it closes
    // the mailbox.
    if (pages_->index() == LIST) return sendNotification(Names::DISPOSE_MAIL_VIEW);
    mailList->refresh(); // the mail that was open now counts as read
    pages_->setIndex(LIST);
    Input::replaced(*btnClose); // from now on the button closes the mailbox, not a single mail
}

void MailView::receiveAttach(int32_t id, const List<int32_t>& results) {
    const Ref<Em> mail = find(id);
    if (!mail) return;
    bool full = false;
    // Results match attachments by position, up to the end of the shorter list. Results 1, -5, -1
    // mark the first with an award tip, mark the second silently, and leave the third with an
    // alert.
    for (int i = 0; i < mail->dj.size() && i < results.size(); ++i) {
        const Ref<Att> attachment = mail->dj.get(i);
        const int32_t result = results.get(i);
        if (attachment && (result == RECEIVED || result == RECEIVED_BEFORE)) attachment->isRec = 1;
        if (attachment && result == RECEIVED)
            tell(Names::SHOW_AWARD_TIP, Value::record({{"id", attachment->id}, {"num", attachment->num}}));
        // `full` lets the alert through once, however many attachments found no room.
        if (result == WAREHOUSE_FULL && !std::exchange(full, true)) tell(Names::SHOW_ALERT_VIEW, lang("mailTip3"));
    }
    mailDetail->setMailData(mail);
    // The rows depend on what is left to take, so the list is drawn again as well.
    mailList->setUserData(toBody(mails_));
    news_->execuse();
}

/// Queues the notification. It is sent even after the popup has closed, as `SHOW_AWARD_TIP` also adds received gold,
/// points, experience and medals to the player's own.
void MailView::tell(const char* notification, const Value& body) {
    constexpr int apart = 1000;
    // The first message goes out without delay, each one queued behind another waits 1000.
    const int delay = news_->arr().empty() ? 0 : apart;
    // Captures the name and body but not the view, which may be gone by then. The name is kept as
    // a bare pointer, so it has to be a lasting constant.
    news_->push(
        make<DelayOper>(delay, Function<void()>([notification, body] { sendNotification(notification, body); })));
}

void MailView::destroy() {
    if (!mails_.none()) {
        if (const Ref<IMenuView>& menu = UIManager::instance().menuView) menu->refreshMail(toBody(mails_).items());
        if (const Ref<MailProxy> model = mailProxy()) {
            // Only ever sets the flag: news noted earlier is kept even if no unread mail is left
            // here.
            model->hasNews |= std::ranges::any_of(mails_.items(), [](const Ref<Em>& mail) { return !mail->isRead; });
            if (model->hasNews) sendNotification(Names::HAS_NEW_EMAIL);
        }
    }
    BaseObject::destroy();
}

} // namespace qm
