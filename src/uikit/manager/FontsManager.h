#pragma once
#include "platform/core/Ref.h"

#include <map>
#include <string>

class TextField;

namespace qm {

/// Which embedded font stands for one that skins were drawn with, and how the kit treats text fields.
struct FontsManager {
    struct Statics {
        std::map<std::string, std::string, std::less<>> embedFonts;
    };
    static Statics& s();

    static void registerEmbedFont(const std::string& fontName, const std::string& alias);
    /// Neither selectable nor taking the pointer, in the font that its own stands for.
    static void setStrictSized(const Ref<TextField>& field);
    /// The same on one line, as wide as its text.
    static void setFixedWidth(const Ref<TextField>& field);
};

} // namespace qm
