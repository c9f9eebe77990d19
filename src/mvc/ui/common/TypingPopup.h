#pragma once
#include "platform/core/Ref.h"

class TextField;
struct KeyboardEvent;

namespace qm {

class Button;

/// A popup or screen that asks for texts. While it lies on top the cursor is in the field, and Enter presses the
/// button.
class TypingPopup {
public:
    virtual ~TypingPopup() = default;
    struct Typing {
        Ref<TextField> field;
        Ref<Button> confirm;
    };
    virtual Typing typing() const = 0;

    void startTyping(); // call it as soon as the popup lies on top

private:
    void onKey(KeyboardEvent& event);
};

} // namespace qm
