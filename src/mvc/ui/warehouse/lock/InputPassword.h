#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;

/// The first step of setting a lock: the player types the new password twice. A click on `btnNext` sends
/// "CLICK_FINISH" if the password is valid; `strInputpassword` then holds the password.
class InputPassword : public BaseObject {
public:
    explicit InputPassword(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    std::string strInputpassword;
    void wipe();

    Ref<TextField> txtInput0, txtInput1, txtInput2, txtInput3, txtInput4, txtInput5, txtPrompt;
    Ref<TextButton> btnNext;
    RECORD(InputPassword, (BaseObject),
           (txtInput0, txtInput1, txtInput2, txtInput3, txtInput4, txtInput5, txtPrompt, btnNext))

protected:
    void built() override;

private:
    void onEdit();
    void onNext();
};

} // namespace qm
