/*
 * Turns a skin's text field into one that can be clicked and typed in, with a limited length.
 */
#include "mvc/ui/common/NameInput.h"

#include "platform/display/tree/TextField.h"

namespace qm {

void NameInput::open(TextField& field, int length) {
    field.setEditable(true);
    field.setSelectable(true);
    field.pointer = true;
    field.setMaxChars(length);
}

} // namespace qm
