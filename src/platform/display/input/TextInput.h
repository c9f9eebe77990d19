#pragma once
#include "platform/core/Geometry.h"

#include <string_view>

/// An object that gets text from keyboard and input method while it has the focus.
class TextInput {
public:
    virtual ~TextInput() = default;
    virtual bool takesText() const = 0;
    /// Enters typed text. Sends "textInput" first, which can cancel it, then "change".
    virtual void typeText(std::string_view text) = 0;
    /// Shows the input method's unfinished text, which isn't part of the text yet; "" ends it.
    virtual void composeText(std::string_view text, int caret) = 0;
    /// The caret's place, in own coordinates. The input method opens its list of suggestions there.
    virtual Rect caretPlace() const = 0;
};
