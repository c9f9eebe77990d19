#pragma once
#include "mvc/ui/common/TypingPopup.h"
#include "uikit/component/BaseObject.h"

class TextField;

namespace qm {

class TextButton;

/// Asks for a line of text. The input field has the focus at once. The code that shows the popup also removes it.
class AlertInputView : public BaseObject, public TypingPopup {
public:
    /// `info` is markup. Buttons without a label get the default one. If both the OK callback and its label are
    /// missing, there is no OK button.
    explicit AlertInputView(const std::string& info, Function<void(const std::string& typed)> okCallback = {},
                            std::string okLabel = "", Function<void()> cancelCallback = {},
                            std::string cancelLabel = "");

    Ref<TextField> txtInfo, txtInput;
    Ref<TextButton> btnOk, btnCancel;
    Typing typing() const override;

    RECORD(AlertInputView, (BaseObject), (txtInfo, txtInput, btnOk, btnCancel))

protected:
    void built() override;

private:
    void onOk();

    std::string info_, okLabel_, cancelLabel_;
    Function<void(const std::string&)> okCallback_;
    Function<void()> cancelCallback_;
};

} // namespace qm
