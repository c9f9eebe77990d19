#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;

/// A message with one or two answers. A button first sends "close", then calls back; whoever shows it takes it away.
class AlertView : public BaseObject {
public:
    /// The message is markup. Buttons without a label have the usual one; without callback and label there is no OK.
    explicit AlertView(const std::string& info, Function<void()> okCallback = {}, std::string okLabel = "",
                       Function<void()> cancelCallback = {}, std::string cancelLabel = "");
    static bool hasSkin(); // false until the start has loaded the skin: alerts are plain till then

    Ref<TextField> txtInfo;
    Ref<TextButton> btnOk, btnCancel;

    /// A callback that came with a notification as a `FunctionObject`.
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

/// Wraps a message into its lines, a little above the middle of the popup.
void placeMessage(const BaseObject& popup, TextField& message);

} // namespace qm
