#pragma once
#include "uikit/component/TextButton.h"
#include "util/KeyCode.h"

namespace qm {

/// Shows an action and the key that it is bound to. While selected, the button waits for a new key.
class BtnKey : public TextButton {
public:
    explicit BtnKey(const Skin& skin) : TextButton(skin) {}

    void setName(const std::string& action);
    void setSelected(bool on) override;
    Value userData() const override { return key_; }
    void setUserData(const Value& key) override; // also stops waiting for a key

private:
    void showKey();
    Ref<KeyCode> key_;
};

} // namespace qm
