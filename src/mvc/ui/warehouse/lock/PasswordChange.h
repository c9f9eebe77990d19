/*
 * Declares the page that replaces an existing password, along with the count of attempts that its
 * owner must supply. WareHouseLockView sets the lock and the count, and wipes the fields before it
 * shows the page.
 */
#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;
struct InvL;

/// Changes the lock's password.
class PasswordChange : public BaseObject {
public:
    explicit PasswordChange(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    Ref<InvL> pschange; // the lock whose password is changed
    int32_t times() const { return _times; }
    void setTimes(int32_t left); // attempts left
    void wipe();

    Ref<TextField> txtPassword0, txtPassword1, txtPassword2, txtPassword3, txtPassword4, txtPassword5, txtPrompt0,
        txtPrompt1, txtPrompt2;
    Ref<TextButton> btnFinish2;
    RECORD(PasswordChange, (BaseObject),
           (txtPassword0, txtPassword1, txtPassword2, txtPassword3, txtPassword4, txtPassword5, txtPrompt0, txtPrompt1,
            txtPrompt2, btnFinish2))

protected:
    void built() override;

private:
    void onEdit();
    void onChange();
    // Zero until `setTimes` is called, and at zero a click only brings up an alert.
    int32_t _times = 0;
};

} // namespace qm
