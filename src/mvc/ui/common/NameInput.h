#pragma once
class TextField;

namespace qm {

/// A skin's text field for entering a name.
struct NameInput {
    static void open(TextField& field, int length); // makes it editable, for up to `length` characters
};

} // namespace qm
