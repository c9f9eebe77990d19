/*
 * Labels a button with its bound key, with a dash if there is none, or with a request for a key
 * while it is selected.
 */
#include "mvc/ui/tool/BtnKey.h"

#include "config/LanManager.h"
#include "platform/display/tree/TextField.h"

namespace qm {

void BtnKey::setName(const std::string& action) {
    if (const Ref<TextField> name = getChildTextFieldInstance("txtName")) name->setText(action);
}

void BtnKey::setSelected(bool on) {
    TextButton::setSelected(on);
    showKey();
}

void BtnKey::setUserData(const Value& key) {
    key_ = key.as<KeyCode>();
    // Also redraws the label, so the new key must be stored first.
    setSelected(false);
}

void BtnKey::showKey() {
    constexpr const char* none = "—";
    if (selected()) setLabel(lang("set_plz_set"));
    else setLabel(key_ && !key_->code.empty() ? key_->value : none);
}

} // namespace qm
