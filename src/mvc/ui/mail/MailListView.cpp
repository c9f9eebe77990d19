/*
 * Fills the scrolling list of mails, one `MailItem` to a row, and starts it empty until the mails
 * arrive.
 */
#include "mvc/ui/mail/MailListView.h"

#include "mvc/ui/mail/MailItem.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/SliderV.h"

namespace qm {

RECORD_TABLE(MailListView)

void MailListView::built() {
    BaseObject::built();
    txtTip->setText("");
    list->setRender(RenderClass::of<MailItem>(), 1);
    list->setEnableMouseWheel(true);
    list->setUserData(Value::list({}));
}

void MailListView::setUserData(const Value& mails) {
    BaseObject::setUserData(mails);
    // Read before the new mails go in, as they may move the slider, and restored afterwards.
    const double position = list->slider->value();
    list->setUserData(mails);
    list->slider->showShare(position);
    list->setPosition(position);
}

void MailListView::refresh() { list->refresh(); }

} // namespace qm
