/*
 * Takes a gift code from an input field and sends it upwards in a bubbling event when the button
 * is clicked. It neither checks the code nor clears the field: whoever listens further up does
 * that.
 */
#include "mvc/ui/activity/CDKeyView2.h"

#include "config/LanManager.h"
#include "loading/LoadManager.h"
#include "mvc/events/ActEvent.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(CDKeyView2)

void CDKeyView2::built() {
    BaseObject::built();
    constexpr int longest = 20;
    txtInput->setMaxChars(longest);
    // Together with the limit of 20 characters, this keeps spaces and dashes out of the code.
    txtInput->setAllowed("0-9a-zA-Z");
    txtTitle->setText(text("jihuoma_input"));
    imgTitle->alignCenter = false;
    imgTitle->addBmp(LoadManager::getBmp("ui.activity.cdkeyTitle"));
    btnOk->setLabel(text("confirm"));
    btnOk->clickHandler = bind(this, &CDKeyView2::onOk);
}

TypingPopup::Typing CDKeyView2::typing() const { return {txtInput, btnOk}; }

void CDKeyView2::onOk() {
    const auto event = make<ActEvent>(ActEvent::EXCHNAGE_GIFT, true);
    event->code = txtInput->text();
    dispatchEvent(event);
}

} // namespace qm
