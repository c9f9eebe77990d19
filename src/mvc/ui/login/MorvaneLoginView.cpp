/*
 * Runs the form for account and password and turns input into `LoginEvent`s that carry both texts.
 * `built` sets captions, handlers and the remembered name, while `init` does what needs the stage:
 * it listens for keys and sets the focus. The button and the Enter key both pass through
 * `isFilled`, so a login with an empty field isn't sent. The key listener sits on the stage and
 * not on the view, so `destroy` has to take it off.
 */
#include "mvc/ui/login/MorvaneLoginView.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/LoginEvent.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/services/LocalStorage.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(MorvaneLoginView)

namespace {

constexpr const char *RECORD_NAME = "UserName", *NAME_KEY = "userName";

// Without a usable storage the player types the name each time.
std::string rememberedName() try {
    return LocalStorage::open(RECORD_NAME)->get(NAME_KEY).toText();
} catch (const IoError& fault) {
    debugLine(fault.what());
    return "";
}
// A failure to store is only logged, so it can't hold up the login that follows.
void remember(const std::string& name) try {
    auto record = LocalStorage::open(RECORD_NAME);
    record->set(NAME_KEY, name);
    record->flush();
} catch (const IoError& fault) { debugLine(fault.what()); }

} // namespace

void MorvaneLoginView::built() {
    logo->replaceSkin("local.Logo2");
    txtNameT->setText(lang("gameIDT"));
    txtPassWordT->setText(lang("passwordT"));
    for (const auto& input : {txtName, txtPassWord}) {
        input->setEditable(true);
        input->setSelectable(true);
    }
    txtPassWord->setPassword(true);
    // `init` looks at this text to choose the focus.
    txtName->setText(rememberedName());

    btnLogin->clickHandler = bind(this, &MorvaneLoginView::onLogin);
    btnRegister->setLabel(text("registerBtn"));
    btnRegister->clickHandler = bind(this, &MorvaneLoginView::onRegister);
    btnForget->setLabel(text("forgetPwd"));
    btnForget->setDisable(true);
    btnGotoWeb->setLabel(text("go_websize"));
    btnGotoWeb->setDisable(true);
}

void MorvaneLoginView::init() {
    const Ref<Stage> on = stage();
    on->addEventListener("keyUp", bind(this, &MorvaneLoginView::onKeyUp));
    // With a remembered name the player can type the password at once.
    on->setFocus(txtName->text().empty() ? txtName : txtPassWord);
}

void MorvaneLoginView::onLogin() {
    if (!isFilled()) return;
    remember(txtName->text());
    send(LoginEvent::LOGIN_CLICK);
}
// Doesn't check the fields, so both texts may be empty in this event.
void MorvaneLoginView::onRegister() { send(LoginEvent::REG_CLICK); }

void MorvaneLoginView::onKeyUp(KeyboardEvent& event) {
    const Ref<Stage> on = stage();
    // The stage reports keys whatever has the focus, so Enter counts only while the password field
    // has it.
    if (event.code != Keys::ENTER || !on || on->focus() != txtPassWord) return;
    // Clears the message of the last attempt. `isFilled` sets a new one if a field is empty.
    showTip("");
    if (isFilled()) send(LoginEvent::LOGIN_CLICK);
}

bool MorvaneLoginView::isFilled() {
    const bool filled = !txtName->text().empty() && !txtPassWord->text().empty();
    if (!filled) showTip(text("a_p_null"));
    return filled;
}

void MorvaneLoginView::send(const char* type) {
    dispatchEvent(make<LoginEvent>(type, txtName->text(), txtPassWord->text()));
}

void MorvaneLoginView::showTip(const std::string& text) { txtTip->setText(text); }

void MorvaneLoginView::destroy() {
    // Comes before `leaveParent`, as the stage is reached through the view's place in the tree.
    if (auto on = stage()) on->removeEventListener("keyUp", bind(this, &MorvaneLoginView::onKeyUp));
    leaveParent();
    BaseObject::destroy();
}

} // namespace qm
