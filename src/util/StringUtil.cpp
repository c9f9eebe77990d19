/*
 * Helpers that measure, check, shorten and split texts from the player or the configuration. Where
 * single characters matter, the text is turned into UTF-16 units first, so that a test sees a
 * character's number and not its UTF-8 bytes.
 */
#include "util/StringUtil.h"

#include "platform/core/Text.h"

#include <algorithm>

namespace qm {

namespace {
bool isWhite(char16_t c) {
    return (c >= 0x09 && c <= 0x0D) || c == ' ' || c == 0xA0 || c == 0x1680 || (c >= 0x2000 && c <= 0x200A) ||
           c == 0x2028 || c == 0x2029 || c == 0x202F || c == 0x205F || c == 0x3000 || c == 0xFEFF;
}
} // namespace

int32_t StringUtil::getByteSize(std::string_view text) { return gbLength(text); }

std::string StringUtil::trim(std::string_view text) {
    // Only spaces are removed; tabs and line breaks at the ends stay.
    size_t first = text.find_first_not_of(' ');
    if (first == std::string_view::npos) return "";
    return std::string(text.substr(first, text.find_last_not_of(' ') + 1 - first));
}

bool StringUtil::isPlain(std::string_view text) {
    // An empty text passes, since no character fails. Characters outside the 16-bit range fail, as
    // neither half of their pair lies in these ranges.
    return std::ranges::all_of(toUtf16(text), [](char16_t c) {
        return (c >= u'A' && c <= u'Z') || (c >= u'a' && c <= u'z') || (c >= u'0' && c <= u'9') || c == u'_' ||
               (c >= 0x4E00 && c <= 0x9FA5);
    });
}

std::string StringUtil::clamp(std::string_view text, int32_t byteLength) {
    std::u16string units = toUtf16(text);
    int32_t total = 0;
    for (size_t i = 0; i < units.size(); ++i) {
        total += units[i] > 255 ? 2 : 1;
        bool halfway = i + 1 < units.size() && (units[i + 1] & 0xFC00) == 0xDC00; // a pair stays together
        // The character that brings the total to byteLength is kept: "ab中c" with 4 counts 1, 2, 4
        // and gives "ab中".
        if (total >= byteLength && !halfway) return fromUtf16(std::u16string_view(units).substr(0, i + 1));
    }
    return std::string(text);
}

std::string StringUtil::chatLine(std::string_view text) {
    std::string line = utf16Cut(text, 0, LONGEST_CHAT_LINE);
    // Replacing single bytes is sound in UTF-8, where these two values never occur inside a longer
    // character.
    std::ranges::replace_if(line, [](char c) { return c == '\n' || c == '\r'; }, ' ');
    return line;
}

std::vector<std::string> StringUtil::wordList(std::string_view text) {
    std::u16string units = toUtf16(text);
    // White space goes inside words too: "big cat, dog" gives "bigcat" and "dog".
    std::erase_if(units, isWhite);
    return split(fromUtf16(units), ",");
}

} // namespace qm
