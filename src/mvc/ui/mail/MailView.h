#pragma once
#include "mvc/base/ModelAccess.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class MailDetailView;
class MailListView;
class Queue;
class Slice;
class TextButton;
struct Em;

/// The mailbox: shows the list of mails or, in its place, a single mail.
class MailView : public BaseObject, ModelAccess {
public:
    MailView() : BaseObject("ui.MailView", true, true, 2) {}

    Ref<TextButton> btnTitle;
    Ref<TextField> txtUnreadT, txtUnread, txtNumT, txtNum;
    Ref<BaseObject> unread, num; // each holds a caption and a count
    Ref<Button> btnClose;        // from a single mail, leads back to the list
    Ref<MailListView> mailList;
    Ref<MailDetailView> mailDetail;

    /// With `sort`, unread mails come first, and later ones before earlier ones.
    void refresh(const List<Ref<Em>>& mails, bool sort = true);
    void showMail(const Ref<Em>& mail);
    void deleteMail(int32_t id);
    /// `results`: the server's result code for each attachment of the mail.
    void receiveAttach(int32_t id, const List<int32_t>& results);

    double height() const override; // doesn't depend on the page
    void destroy() override;        // also updates the menu's mark for unread mail

    RECORD(MailView, (BaseObject),
           (btnTitle, txtUnreadT, txtUnread, txtNumT, txtNum, unread, num, btnClose, mailList, mailDetail))

protected:
    void built() override;

private:
    void onClose();
    void showUnread();
    Ref<Em> find(int32_t id) const;
    void tell(const char* notification, const Value& body); // queued, one a second

    List<Ref<Em>> mails_; // null until the server has sent the mails
    Ref<Slice> pages_;
    Ref<Queue> news_;
};

} // namespace qm
