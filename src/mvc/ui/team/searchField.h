#pragma once
#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Button.h"

namespace qm {

/// Makes the field an input for a clan's name. Enter and the button start the search.
inline void openSearch(const Ref<TextField>& field, const Ref<Button>& button, const Function<void()>& search) {
    constexpr int longest = 12;
    field->setEditable(true);
    field->setSelectable(true);
    field->setMaxChars(longest);
    field->addEventListener("keyUp", [search](KeyboardEvent& event) {
        if (event.code == Keys::ENTER) search();
    });
    button->clickHandler = search;
}

} // namespace qm
