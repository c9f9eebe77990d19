#pragma once
#include "mvc/ui/common/TypingPopup.h"
#include "uikit/component/BaseObject.h"
#include "uikit/data/FunctionObject.h"

namespace qm {

class Button;
class ComplexButton;
class Deblocking;
class DeletePassword;
class InputPassword;
class PasswordChange;
class SetPassword;
struct InvL;

/// The lock of the warehouse: sets, unlocks, changes and removes it. The view is made once and kept. Each opening
/// passes the lock's present state, and the action to run after unlocking.
class WareHouseLockView : public BaseObject, public TypingPopup {
public:
    explicit WareHouseLockView(const Ref<InvL>& lock, const FunctionObject& callback = {})
        : BaseObject("ui.WarehouseLockView", true, true), _lock(lock), _callback(callback) {}
    void setLockInfo(const Ref<InvL>& lock, const FunctionObject& callback = {});

    int32_t num = 0; // the lock's state, which `judje` shows
    void judje();
    int32_t counts() const { return _counts; }
    void setCounts(int32_t failures); // failed attempts, as the server counts them
    void showChange();                // opens the page that changes the password, with empty fields
    void wipe();                      // clears all that was typed, once the server has accepted it

    Ref<Button> btnClose;
    Ref<ComplexButton> btnSet, btnChange, btnDleck, btnDelete;
    Ref<TextField> txtTitle, txtRule;
    Ref<InputPassword> inputPassword;
    Ref<SetPassword> setPassword;
    Ref<Deblocking> deblocking;
    Ref<PasswordChange> passwordChange;
    Ref<DeletePassword> deletePassword;
    Typing typing() const override; // the text field and the confirming button of the visible page
    RECORD(WareHouseLockView, (BaseObject),
           (btnClose, btnSet, btnChange, btnDleck, btnDelete, txtTitle, txtRule, inputPassword, setPassword, deblocking,
            passwordChange, deletePassword))

protected:
    void built() override;

private:
    void showPage(const Ref<BaseObject>& page, const Ref<ComplexButton>& tab, const char* title);
    void showEntry();
    void showUnlock();
    void showDelete();
    void onPasswordTyped();
    void onUnlocked();
    void onClose();

    Ref<InvL> _lock;
    FunctionObject _callback;
    int32_t _counts = 0;
    int32_t _shown = -1; // the lock's state that was shown last; -1: none
};

} // namespace qm
