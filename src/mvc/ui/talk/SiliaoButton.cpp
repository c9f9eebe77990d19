/*
 * Fills a talk's tab from its `Siliao` record, and reads the account and name back from that
 * record on each call instead of keeping copies.
 */
#include "mvc/ui/talk/SiliaoButton.h"

#include "mvc/events/ChatEvent.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Slice.h"
#include "uikit/utils/TextFieldUtil.h"

namespace qm {

RECORD_TABLE(SiliaoButton)

void SiliaoButton::built() {
    ComplexButton::built();
    hideMsg();
    btnClose->addEventListener("click", bind(this, &SiliaoButton::onClose));
}

void SiliaoButton::setUserData(const Value& talk) {
    ComplexButton::setUserData(talk);
    const Ref<Siliao> entry = talk.as<Siliao>();
    if (!entry) return;
    setLabel(entry->n);
    // Each state of the button has its own text field, and a skin may lack some of them.
    for (const auto& field : {txtLabelNormal, txtLabelOver, txtLabelDown})
        if (field) TextFieldUtil::truncateToFit(field);
    // `showMsg` and `hideMsg` change only this mark, not the record. A later `setUserData` puts it
    // back to what `msg` says.
    imgMsg->setVisible(entry->msg);
}

void SiliaoButton::showMsg() { imgMsg->setVisible(true); }
void SiliaoButton::hideMsg() { imgMsg->setVisible(false); }

std::string SiliaoButton::aid() const {
    const Ref<Siliao> entry = userData().as<Siliao>();
    return entry ? entry->id : "";
}
std::string SiliaoButton::n() const {
    const Ref<Siliao> entry = userData().as<Siliao>();
    return entry ? entry->n : "";
}

/// Asks to close the talk, without selecting its tab first.
void SiliaoButton::onClose(Event& event) {
    event.stopPropagation();
    dispatchEvent(make<ChatEvent>(ChatEvent::CHAT_CLOSE_SILIAO, true));
}

} // namespace qm
