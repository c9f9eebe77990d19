#include "mvc/ui/alert/AlertView.h"

#include "config/LanManager.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(AlertView)

AlertView::AlertView(const std::string& info, Function<void()> okCallback, std::string okLabel,
                     Function<void()> cancelCallback, std::string cancelLabel)
    : BaseObject("ui.mobile.alertView", true, true),
      info_(info),
      okLabel_(std::move(okLabel)),
      cancelLabel_(std::move(cancelLabel)),
      _okCallback(std::move(okCallback)),
      _cancelCallback(std::move(cancelCallback)) {}

Function<void()> AlertView::answer(const Value& callback) {
    const FunctionObject call(callback);
    return call ? Function<void()>([call] { call.execuse(); }) : Function<void()>();
}

void AlertView::built() {
    const LanManager& texts = LanManager::instance();
    const bool asks = _okCallback || !okLabel_.empty();
    txtInfo->setMarkup(info_);
    placeMessage(*this, *txtInfo);
    btnOk->setLabel(okLabel_.empty() ? texts.getLang("confirm") : okLabel_);
    btnOk->clickHandler = bind(this, &AlertView::onOk);
    btnCancel->setLabel(cancelLabel_.empty() ? texts.getText(asks ? "cancel0" : "close") : cancelLabel_);
    btnCancel->clickHandler = bind(this, &AlertView::onCancel);
    if (asks) return;
    btnOk->setVisible(false);
    btnCancel->setX((width() - btnCancel->width()) / 2);
}

void AlertView::onOk() {
    dispatchEvent("close");
    _okCallback();
}
void AlertView::onCancel() {
    dispatchEvent("close");
    _cancelCallback();
}

void placeMessage(const BaseObject& popup, TextField& message) {
    message.setMultiline(true);
    message.setWordWrap(true);
    message.setAutoSize(AutoSize::centre);
    message.setY((popup.height() - message.height()) * 0.5 - 40);
}

} // namespace qm
