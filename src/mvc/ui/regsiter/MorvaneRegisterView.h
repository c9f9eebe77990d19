#pragma once
#include "mvc/ui/common/TypingPopup.h"
#include "mvc/ui/regsiter/IRegister.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;

/// Asks the player for the name and password of a new account. Sends "REG_OK_CLICK" (`RegsiterEvent`). His real name
/// and identity number are neither checked nor passed on.
class MorvaneRegisterView : public BaseObject, public IRegister, public TypingPopup {
public:
    MorvaneRegisterView() : BaseObject("ui.SignUpPanel", true, true) {}

    Ref<BaseObject> logo;
    Ref<TextField> txtAccountT, txtAccount, txtPasswordT, txtPassword, txtPasswordAT, txtPasswordA;
    Ref<TextField> txtNameT, txtName, txtIdT, txtId, txtTip;
    Ref<Button> btnStart;

    void showTip(const std::string& text) override;
    void destroy() override;
    Typing typing() const override { return {txtAccount, btnStart}; }

    RECORD(MorvaneRegisterView, (BaseObject),
           (logo, txtAccountT, txtAccount, txtPasswordT, txtPassword, txtPasswordAT, txtPasswordA, txtNameT, txtName,
            txtIdT, txtId, txtTip, btnStart))

protected:
    void built() override;

private:
    void onStart();
};

} // namespace qm
