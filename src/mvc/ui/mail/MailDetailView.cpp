/*
 * Shows one mail and passes on the wish to take its attachments. The list asks `onAttachment` to
 * fill its tiles, and a click on a tile or on the button ends in `receive`, which only sends a
 * notification. The outcome comes back as another `setMailData`, usually with the same mail.
 */
#include "mvc/ui/mail/MailDetailView.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/mail/MailAttachItem.h"
#include "platform/display/tree/TextField.h"
#include "platform/services/Calendar.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/TextButton.h"
#include "uikit/utils/TextFieldUtil.h"
#include "zgamenet/logicServerData/Mail.h"

namespace qm {

RECORD_TABLE(MailDetailView)

void MailDetailView::built() {
    constexpr int all = -1;
    BaseObject::built();
    txtNameT->setText(lang("mailSender"));
    txtTitleT->setText(lang("mailTitle"));
    txtAttachT->setText(lang("mailAttach"));
    attachList->selectByClick = attachList->repeatSelect = true;
    attachList->renderHandler = bind(this, &MailDetailView::onAttachment);
    attachList->setRenderClass(RenderClass::of<MailAttachItem>());
    attachList->setSelectable(true);
    attachList->markIndex(all); // `all` is -1, which for the list means that no attachment is selected
    attachList->selectedHandler = bind(this, &MailDetailView::receive);
    btnGetAll->setLabel(lang("receiveAll"));
    // Shares the handler of the tiles: the index -1 asks for all attachments at once.
    btnGetAll->clickHandler = {bind(this, &MailDetailView::receive), all};
}

void MailDetailView::setMailData(const Ref<Em>& mail) {
    // Tells a new mail from a repeated call for the same one. Only a new mail sends the list back
    // to its start, so taking an attachment doesn't lose the place.
    const bool another = std::exchange(mail_, mail) != mail;
    txtName->setText(mail->sender);
    txtTitle->setText(mail->subject);
    TextFieldUtil::truncateToFit(txtName);
    TextFieldUtil::truncateToFit(txtTitle);
    txtInfo->setText(mail->text);
    const Calendar sent = Calendar::local(mail->st);
    // Local date without leading zeros, such as 2024/3/5.
    txtTime->setText(toText(sent.year) + "/" + toText(sent.month) + "/" + toText(sent.day));
    if (another) attachList->setIndex(0);
    attachList->setLength(mail->dj.size());
    btnGetAll->setDisable(!mail->hasAttach());
}

void MailDetailView::onAttachment(const Ref<MailAttachItem>& tile, int index) {
    // `setMailData` stores the mail before it touches the list, so this reads the right one.
    tile->setAttData(mail_->dj.get(index));
}

void MailDetailView::receive(int index) {
    sendNotification(Names::RECEIVE_MAIL_ATTACH, Value::record({{"id", mail_->id}, {"index", index}}));
}

} // namespace qm
