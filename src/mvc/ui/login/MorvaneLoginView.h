/*
 * Joins a skinned component with `ILogin`, so that `LoginMediator` can show messages and
 * `UILoginMediator` can close the screen through the interface alone.
 */
#pragma once
#include "mvc/ui/login/ILogin.h"
#include "uikit/component/BaseObject.h"

struct KeyboardEvent;

namespace qm {

class Button;
class TextButton;

/// Asks for account and password. Sends "LOGIN_CLICK" and "REG_CLICK" (`LoginEvent`).
class MorvaneLoginView : public BaseObject, public ILogin {
public:
    MorvaneLoginView() : BaseObject("ui.LoginPanel", true, true) {}

    Ref<BaseObject> logo;
    Ref<TextField> txtNameT, txtName, txtPassWordT, txtPassWord, txtTip;
    Ref<Button> btnLogin;
    Ref<TextButton> btnRegister, btnForget, btnGotoWeb;

    void showTip(const std::string& text) override;
    void destroy() override;

    // Lists the parts declared above by name. A part added there belongs in this list too.
    RECORD(MorvaneLoginView, (BaseObject),
           (logo, txtNameT, txtName, txtPassWordT, txtPassWord, txtTip, btnLogin, btnRegister, btnForget, btnGotoWeb))

protected:
    void built() override;
    void init() override;

private:
    void onLogin();
    void onRegister();
    void onKeyUp(KeyboardEvent& event);
    // Called before a login is sent, but not before a registration.
    bool isFilled(); // if not, tells the player
    void send(const char* type);
};

} // namespace qm
