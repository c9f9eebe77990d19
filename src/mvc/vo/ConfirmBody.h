#pragma once
#include "platform/core/Function.h"

#include <string>

namespace qm {

/// The body of SHOW_CONFIRM_POPUP: what the player is asked, and what each answer does. Buttons without a label have
/// the usual one; with a cancelCallback alone there is only its button.
struct ConfirmBody : Object {
    explicit ConfirmBody(std::string text, Function<void()> ok = {}, Function<void()> cancel = {})
        : info(std::move(text)), okCallback(std::move(ok)), cancelCallback(std::move(cancel)) {}

    std::string info; // may hold markup
    std::string okLabel, cancelLabel;
    Function<void()> okCallback, cancelCallback;
};

} // namespace qm
