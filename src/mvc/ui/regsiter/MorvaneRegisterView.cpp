/*
 * Sets up the registration form from a table and checks what was typed when the start button is
 * clicked. The first failed check shows its message and ends the attempt; otherwise REG_OK_CLICK
 * carries the account and password to whoever listens on this view. Later errors come back through
 * showTip().
 */
#include "mvc/ui/regsiter/MorvaneRegisterView.h"

#include "config/LanManager.h"
#include "mvc/events/RegsiterEvent.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Button.h"
#include "util/StringUtil.h"

namespace qm {

RECORD_TABLE(MorvaneRegisterView)

void MorvaneRegisterView::built() {
    const struct {
        Ref<TextField> label;
        const char* key;
        Ref<TextField> input;
        int maxChars;
        const char* allowed;
        bool password = false;
    } lines[] = {
        {txtAccountT, "registerNew", txtAccount, 24, "0-9a-zA-Z"},
        {txtPasswordT, "registerPsw", txtPassword, 12, "", true},
        {txtPasswordAT, "registerPswA", txtPasswordA, 12, "", true},
        {txtNameT, "registerName", txtName, 12, "一-龥"},
        {txtIdT, "registerIDCard", txtId, 24, "0-9"},
    };
    // The limits here work together with onStart(), which demands at least 6 characters: accounts
    // may have 6 to 24, passwords 6 to 12.
    for (const auto& line : lines) {
        line.label->setText(lang(line.key));
        line.input->setEditable(true);
        line.input->setSelectable(true);
        line.input->setMaxChars(line.maxChars);
        line.input->setAllowed(line.allowed);
        line.input->setPassword(line.password);
    }
    logo->replaceSkin("local.Logo2");
    btnStart->clickHandler = bind(this, &MorvaneRegisterView::onStart);
}

void MorvaneRegisterView::onStart() {
    // Clears the message of an earlier attempt, which would otherwise stay visible when this one
    // passes.
    showTip("");
    const std::string account = StringUtil::trim(txtAccount->text());
    const std::string password = StringUtil::trim(txtPassword->text());
    const std::string again = StringUtil::trim(txtPasswordA->text());
    constexpr int shortest = 6;
    const struct {
        bool fault;
        const char* key;
    } checks[] = {
        {account.empty(), "register_tip1"},   {utf16Length(account) < shortest, "register_tip2"},
        {password.empty(), "register_tip3"},  {utf16Length(password) < shortest, "register_tip4"},
        {password != again, "register_tip5"},
    };
    for (const auto& check : checks)
        if (check.fault) return showTip(text(check.key));
    dispatchEvent(make<RegsiterEvent>(RegsiterEvent::REG_OK_CLICK, false, false, account, password));
}

void MorvaneRegisterView::showTip(const std::string& text) { txtTip->setText(text); }

// Leaves the display tree itself, because callers that hold the view as an IRegister can only call
// destroy().
void MorvaneRegisterView::destroy() {
    leaveParent();
    BaseObject::destroy();
}

} // namespace qm
