#pragma once
class TextField;

namespace qm {

/// A field of a skin in which players choose a name.
struct NameInput {
    static void open(TextField& field, int length); // makes it editable, for up to `length` characters
};

} // namespace qm
