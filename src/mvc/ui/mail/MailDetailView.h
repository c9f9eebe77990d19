/*
 * Declares the page for a single mail. It shares the mail object with the mailbox, so changes made
 * there show after another `setMailData`.
 */
#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class MailAttachItem;
class TextButton;
struct Em;

/// A mail with its attachments.
class MailDetailView : public BaseObject {
public:
    explicit MailDetailView(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<TextField> txtNameT, txtTitleT, txtAttachT; // captions
    Ref<TextField> txtName, txtTitle, txtTime, txtInfo;
    Ref<BaseList> attachList;
    Ref<TextButton> btnGetAll;

    // Empty until the first `setMailData`.
    const Ref<Em>& mailData() const { return mail_; }
    // Needs a mail: its fields are read without a test for null.
    void setMailData(const Ref<Em>& mail);

    RECORD(MailDetailView, (BaseObject),
           (txtNameT, txtTitleT, txtAttachT, txtName, txtTitle, txtTime, txtInfo, attachList, btnGetAll))

protected:
    void built() override;

private:
    void onAttachment(const Ref<MailAttachItem>& tile, int index);
    // Takes the position of an attachment, or -1 for all.
    void receive(int index);

    Ref<Em> mail_;
};

} // namespace qm
