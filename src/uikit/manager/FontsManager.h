#pragma once
#include "platform/core/Ref.h"

#include <map>
#include <string>

class TextField;

namespace qm {

/// Prepares the text fields of skins, and replaces the fonts that they were drawn with by embedded ones.
struct FontsManager {
    struct Statics {
        std::map<std::string, std::string, std::less<>> embedFonts;
    };
    static Statics& s();

    static void registerEmbedFont(const std::string& fontName, const std::string& alias);
    /// Makes the field ignore the mouse and its text unselectable, and replaces its font by the embedded one, if any.
    static void setStrictSized(const Ref<TextField>& field);
    /// The same, and keeps the text on one line, with the field as wide as its text.
    static void setFixedWidth(const Ref<TextField>& field);
};

} // namespace qm
