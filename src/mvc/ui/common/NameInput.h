#pragma once
#include <string>

class TextField;

namespace qm {

/// What the places where players choose a name have in common.
struct NameInput {
    static void open(TextField& field, int length); // for typing
    /// Latin letters, digits, the underscore and Chinese characters.
    static bool isPlain(const std::string& name);
};

} // namespace qm
