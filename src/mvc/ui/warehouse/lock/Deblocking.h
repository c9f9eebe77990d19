#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;
struct InvL;

/// Unlocks the warehouse: sends the password to the server. Dispatches the event "CONFIRM_CLICK" once the server has
/// accepted the password.
class Deblocking : public BaseObject {
public:
    explicit Deblocking(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    Ref<InvL> lock;
    void accepted();
    void wipe();

    Ref<TextField> txtInput, txtPassword, txtPrompt0, txtPrompt3;
    Ref<TextButton> btnFinish1;
    RECORD(Deblocking, (BaseObject), (txtInput, txtPassword, txtPrompt0, txtPrompt3, btnFinish1))

protected:
    void built() override;

private:
    void onConfirm();
};

} // namespace qm
