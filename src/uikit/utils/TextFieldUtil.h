#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

#include <string>
#include <string_view>

class TextField;
struct TextFormat;

namespace qm {

struct TextFieldUtil {
    static constexpr int TEXT_WIDTH_PADDING = 5, TEXT_HEIGHT_PADDING = 4;

    /// Cuts a line to its field's width and ends it with "..."; true when it was cut.
    static bool truncateToFit(const Ref<TextField>& field);
    /// Cuts a text of several lines to its field's height in the same way.
    static bool truncateToFit2(const Ref<TextField>& field);
    /// The first characters of a text, until their number reaches `length`. Wide characters count twice.
    static std::string getTextByLength(std::string_view text, int length);
    static int weightedLength(std::string_view text); // length, with wide characters counted twice

    // --- Size ----------------------------------------------------------------------------------------------------
    static void fitToText(const Ref<TextField>& field);         // makes the field as large as its text, plus padding
    static void shrinkToFit(const Ref<TextField>& field);       // smaller letters, until the first line fits
    static void setSize(const Ref<TextField>& field, int size); // of the font; the text keeps its vertical middle
    static Point measure(std::string_view line, const TextFormat& format);

    // --- Parts ---------------------------------------------------------------------------------------------------
    static Ref<TextField> clone(const Ref<TextField>& field); // with all its formats, at the same place
    /// Makes a text field of one character, at the character's present place.
    static Ref<TextField> characterField(const Ref<TextField>& field, int character);
    static std::string markupColour(uint32_t rgb);                        // "#FFCC00"
    static std::string lineMarkup(const Ref<TextField>& field, int line); // one line as markup, with its formats
    static std::string linkAt(const Ref<TextField>& field, Point stage);  // "" for none
    static void insertAtCaret(const Ref<TextField>& field, std::string_view text);
};

} // namespace qm
