/*
 * Asks for text in a popup with up to two buttons and hands what was typed to a callback. The
 * constructor keeps the texts and callbacks, and `built` applies them to the controls. Neither
 * button closes the popup here, so the callbacks have to see to that.
 */
#include "mvc/ui/alert/AlertInputView.h"

#include "config/LanManager.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(AlertInputView)

AlertInputView::AlertInputView(const std::string& info, Function<void(const std::string&)> okCallback,
                               std::string okLabel, Function<void()> cancelCallback, std::string cancelLabel)
    : BaseObject("ui.AlertInputPopup", true, true),
      info_(info),
      okLabel_(std::move(okLabel)),
      cancelLabel_(std::move(cancelLabel)),
      okCallback_(std::move(okCallback)),
      cancelCallback_(std::move(cancelCallback)) {}

void AlertInputView::built() {
    txtInfo->setMarkup(info_);
    txtInput->setText("");
    txtInput->setEditable(true);
    txtInput->setSelectable(true);
    txtInput->setMaxChars(0);
    // A label alone is enough to show the button: "Send" without a callback still appears.
    btnOk->setVisible(okCallback_ || !okLabel_.empty());
    btnOk->setLabel(okLabel_.empty() ? lang("confirm") : okLabel_);
    btnOk->clickHandler = bind(this, &AlertInputView::onOk);
    btnCancel->setLabel(cancelLabel_.empty() ? text("close") : cancelLabel_);
    btnCancel->clickHandler = cancelCallback_;
}

AlertInputView::Typing AlertInputView::typing() const { return {txtInput, btnOk}; }

// The text is read at the click and passed on as typed, even if it is empty.
void AlertInputView::onOk() { okCallback_(txtInput->text()); }

} // namespace qm
