#pragma once
#include "platform/core/Geometry.h"

#include <string_view>

/// What takes text from keyboard and input method while it has the focus.
class TextInput {
public:
    virtual ~TextInput() = default;
    virtual bool takesText() const = 0;
    /// Text as typed. It sends "textInput" first, which can cancel it, then "change".
    virtual void typeText(std::string_view text) = 0;
    /// What the input method is still putting together, not yet part of the text; "" ends it.
    virtual void composeText(std::string_view text, int caret) = 0;
    /// Own coordinates; the input method opens its list there.
    virtual Rect caretPlace() const = 0;
};
