#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;

/// A message with one or two buttons. A click sends "close", then runs the callback. The code that shows the alert also
/// removes it.
class AlertView : public BaseObject {
public:
    /// `info` is markup. Buttons without a label get the default one. If both the OK callback and its label are
    /// missing, there is no OK button.
    explicit AlertView(const std::string& info, Function<void()> okCallback = {}, std::string okLabel = "",
                       Function<void()> cancelCallback = {}, std::string cancelLabel = "");
    static bool hasSkin(); // false until the start has loaded the skin: alerts are plain till then

    Ref<TextField> txtInfo;
    Ref<TextButton> btnOk, btnCancel;

    /// Converts a callback that a notification carries as a `FunctionObject`.
    static Function<void()> answer(const Value& callback);

    RECORD(AlertView, (BaseObject), (txtInfo, btnOk, btnCancel))

protected:
    void built() override;

private:
    void onOk();
    void onCancel();

    std::string _info, _okLabel, _cancelLabel;
    Function<void()> _okCallback, _cancelCallback;
};

/// Wraps the text of a message, and places it a little above the middle of the popup.
void placeMessage(const BaseObject& popup, TextField& message);

} // namespace qm
