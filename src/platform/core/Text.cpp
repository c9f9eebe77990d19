/*
 * Works on texts held as UTF-8 bytes, while the utf16 functions count positions in 16-bit units,
 * in which a character of four bytes takes two. `placeOf` turns such a position into a byte place
 * by walking from the start, and `codeAt` and `append` translate between bytes and character
 * codes. The helpers that step by first bytes need valid text; `validUtf8` turns arbitrary bytes
 * into such text. Nothing is kept between calls.
 */
#include "platform/core/Text.h"

#include "platform/core/Errors.h"

#include <algorithm>
#include <boost/uuid/detail/md5.hpp>
#include <charconv>

namespace {

constexpr char32_t replacement = 0xFFFD;

bool continues(char byte) { return (static_cast<uint8_t>(byte) & 0xC0) == 0x80; }

/// The length of a character by its first byte; texts are valid here.
size_t lengthBy(char first) {
    uint8_t byte = static_cast<uint8_t>(first);
    return byte < 0x80 ? 1 : byte < 0xE0 ? 2 : byte < 0xF0 ? 3 : 4;
}

/// How many bytes at the start are one whole character; 0 when there is none.
size_t wholeCharacter(std::string_view text) {
    // Past the end this gives 0, which `follows` never accepts, so a character cut off by the end
    // fails without a check of its own.
    auto at = [&](size_t i) { return i < text.size() ? static_cast<uint8_t>(text[i]) : 0; };
    auto follows = [&](size_t i, int low = 0x80, int high = 0xBF) { return at(i) >= low && at(i) <= high; };
    int first = at(0);
    if (first < 0x80) return 1;
    // 0xC0 and 0xC1 are left out: they could only begin a longer spelling of a one-byte character.
    if (first >= 0xC2 && first <= 0xDF) return follows(1) ? 2 : 0;
    if (first >= 0xE0 && first <= 0xEF) {
        // After 0xE0 a low second byte would spell a shorter character at length; after 0xED a
        // high one would give the halves of pairs, 0xD800 to 0xDFFF.
        bool second = follows(1, first == 0xE0 ? 0xA0 : 0x80, first == 0xED ? 0x9F : 0xBF);
        return second && follows(2) ? 3 : 0;
    }
    if (first >= 0xF0 && first <= 0xF4) {
        // The same against long spellings after 0xF0; after 0xF4 the bound keeps codes up to
        // 0x10FFFF.
        bool second = follows(1, first == 0xF0 ? 0x90 : 0x80, first == 0xF4 ? 0x8F : 0xBF);
        return second && follows(2) && follows(3) ? 4 : 0;
    }
    return 0;
}

char32_t codeAt(std::string_view text, size_t place) {
    // Keeps the reads inside the text if its last character is cut short.
    size_t length = std::min(lengthBy(text[place]), text.size() - place);
    if (length == 1) return static_cast<uint8_t>(text[place]);
    // The mask leaves the payload of the first byte: 0x1F, 0x0F or 0x07 for two, three or four
    // bytes. E2 82 AC gives 2, then 0x82, then 0x20AC.
    char32_t code = static_cast<uint8_t>(text[place]) & (0x7F >> length);
    for (size_t i = 1; i < length; ++i) code = code << 6 | (static_cast<uint8_t>(text[place + i]) & 0x3F);
    return code;
}

void append(std::string& text, char32_t code) {
    // Each further byte carries six bits, highest first: 0x20AC is written as E2 82 AC.
    auto put = [&](char32_t byte) { text.push_back(static_cast<char>(static_cast<uint8_t>(byte))); };
    if (code < 0x80) return put(code);
    if (code < 0x800) {
        put(0xC0 | code >> 6);
    } else {
        if (code < 0x10000) {
            put(0xE0 | code >> 12);
        } else {
            put(0xF0 | code >> 18);
            put(0x80 | (code >> 12 & 0x3F));
        }
        put(0x80 | (code >> 6 & 0x3F));
    }
    put(0x80 | (code & 0x3F));
}

/// The byte place of a 16-bit position. In the middle of a pair: before or after the character, as asked.
size_t placeOf(std::string_view text, int position, bool after) {
    size_t place = 0;
    // A position of 0 or less gives 0, one past the end gives the size.
    for (int passed = 0; place < text.size() && passed < position;) {
        size_t length = lengthBy(text[place]);
        passed += length == 4 ? 2 : 1;
        // With a pair at the start and position 1, `passed` jumps to 2: the place stays 0, or
        // becomes 4 if `after` is set.
        if (passed > position && !after) break;
        place += length;
    }
    return std::min(place, text.size());
}

template <class Change>
std::string changed(std::string_view text, Change change) {
    std::string result(text);
    for (char& c : result) c = change(c);
    return result;
}

} // namespace

std::string validUtf8(std::string_view bytes) {
    std::string result;
    // Start of the valid run that is not copied yet; runs are copied whole when a broken byte or
    // the end is met.
    size_t taken = 0;
    for (size_t i = 0; i < bytes.size();) {
        size_t length = wholeCharacter(bytes.substr(i));
        if (length) {
            i += length;
            continue;
        }
        result += bytes.substr(taken, i - taken);
        append(result, replacement);
        // A broken byte and the continuation bytes behind it become one replacement: E2 82 41
        // gives U+FFFD and "A".
        do ++i;
        while (i < bytes.size() && continues(bytes[i]));
        taken = i;
    }
    return result += bytes.substr(taken);
}

std::vector<std::string> split(std::string_view text, std::string_view separator) {
    std::vector<std::string> parts;
    // Without a separator the text falls into its single characters.
    if (separator.empty()) {
        for (size_t i = 0; i < text.size(); i += lengthBy(text[i]))
            parts.emplace_back(text.substr(i, lengthBy(text[i])));
        return parts;
    }
    // Empty parts are kept: "a,,b" gives "a", "" and "b". An empty text gives one empty part.
    for (size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + separator.size()))
        parts.emplace_back(text.substr(0, end));
    parts.emplace_back(text);
    return parts;
}
std::vector<std::string> splitList(std::string_view text, std::string_view separator) {
    // Differs from `split` just here: an empty text is a list without entries.
    return text.empty() ? std::vector<std::string>() : split(text, separator);
}
std::string join(const std::vector<std::string>& parts, std::string_view separator) {
    std::string result;
    for (size_t i = 0; i < parts.size(); ++i) {
        if (i) result += separator;
        result += parts[i];
    }
    return result;
}
std::string replaceAll(std::string_view text, std::string_view from, std::string_view to) {
    // An empty `from` would make `split` cut between all characters, so it is answered first.
    return from.empty() ? std::string(text) : join(split(text, from), to);
}

std::string trim(std::string_view text) {
    constexpr std::string_view wide = "\u3000";
    auto blank = [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); };
    // One blank goes per round, from either end, so mixed runs of narrow and wide blanks are taken
    // off too.
    for (bool more = true; more;) {
        if (!text.empty() && blank(text.front())) text.remove_prefix(1);
        else if (!text.empty() && blank(text.back())) text.remove_suffix(1);
        else if (text.starts_with(wide)) text.remove_prefix(wide.size());
        else if (text.ends_with(wide)) text.remove_suffix(wide.size());
        else more = false;
    }
    return std::string(text);
}
std::string toLower(std::string_view text) {
    // Only ASCII letters change; the bytes of longer characters are 0x80 or more and pass through.
    return changed(text, [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; });
}
std::string toUpper(std::string_view text) {
    return changed(text, [](char c) { return c >= 'a' && c <= 'z' ? static_cast<char>(c - 32) : c; });
}

int utf16Length(std::string_view text) {
    int length = 0;
    for (char c : text) length += continues(c) ? 0 : static_cast<uint8_t>(c) >= 0xF0 ? 2 : 1;
    return length;
}
uint16_t utf16At(std::string_view text, int index) {
    if (index < 0) return 0;
    size_t place = placeOf(text, index, false);
    if (place >= text.size()) return 0;
    char32_t code = codeAt(text, place);
    if (code < 0x10000) return static_cast<uint16_t>(code);
    // If fewer units than `index` lie before the character, the second half is meant. For 0x1F600
    // at the start, index 0 gives 0xD83D and index 1 gives 0xDE00.
    bool second = utf16Length(text.substr(0, place)) < index;
    return static_cast<uint16_t>(second ? 0xDC00 | (code & 0x3FF) : 0xD800 | (code - 0x10000) >> 10);
}
std::string utf16Cut(std::string_view text, int from, int to) {
    // A start inside a pair moves behind it and an end inside a pair moves before it, so no half
    // character is returned. Reversed bounds give "".
    size_t first = placeOf(text, from, true), last = placeOf(text, to, false);
    return first < last ? std::string(text.substr(first, last - first)) : std::string();
}
bool utf16Less(std::string_view a, std::string_view b) {
    auto [x, y] = std::mismatch(a.begin(), a.end(), b.begin(), b.end());
    // If one text begins the other, the shorter is less; equal texts are not less.
    if (x == a.end() || y == b.end()) return x == a.end() && y != b.end();
    // The first difference may lie inside a character, so the place moves back to its first byte
    // before the codes are read.
    size_t place = static_cast<size_t>(x - a.begin());
    while (place > 0 && (continues(a[place]) || continues(b[place]))) --place;
    // Characters above 0xFFFF are pairs that begin with 0xD800 to 0xDBFF.
    auto weight = [](char32_t code) { return code < 0x10000 ? code << 10 : (0xD800 << 10) + (code - 0x10000); };
    // Differs from the order of codes: 0x1F600 comes before 0xFF5E, because its first unit is
    // 0xD83D.
    return weight(codeAt(a, place)) < weight(codeAt(b, place));
}
int utf16IndexOf(std::string_view text, std::string_view part, int from) {
    // Searching bytes is enough: in valid UTF-8 a whole character never matches in the middle of
    // another.
    size_t found = text.find(part, placeOf(text, from, true));
    return found == text.npos ? -1 : utf16Length(text.substr(0, found));
}
std::u16string toUtf16(std::string_view text) {
    std::u16string result;
    for (size_t i = 0; i < text.size(); i += lengthBy(text[i])) {
        char32_t code = codeAt(text, i);
        if (code >= 0x10000) result.push_back(static_cast<char16_t>(0xD800 | (code - 0x10000) >> 10));
        result.push_back(static_cast<char16_t>(code >= 0x10000 ? 0xDC00 | (code & 0x3FF) : code));
    }
    return result;
}
std::string fromUtf16(std::u16string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        char32_t code = text[i];
        bool leads = code >= 0xD800 && code < 0xDC00;
        // Joins two halves only if the second really follows, and `++i` consumes it. A lone half
        // becomes the replacement below.
        if (leads && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000)
            code = 0x10000 + ((code & 0x3FF) << 10) + (text[++i] & 0x3FF);
        append(result, code >= 0xD800 && code < 0xE000 ? replacement : code);
    }
    return result;
}

std::string_view cutUtf8(std::string_view text, size_t bytes) {
    // Otherwise the cut moves back to the start of a character: two bytes of "a€" leave "a".
    if (bytes >= text.size()) return text;
    while (bytes > 0 && continues(text[bytes])) --bytes;
    return text.substr(0, bytes);
}
int gbLength(std::string_view text) {
    int length = 0;
    // Counts one for ASCII and two for any other character, whatever its length in UTF-8.
    for (char c : text) length += continues(c) ? 0 : static_cast<uint8_t>(c) < 0x80 ? 1 : 2;
    return length;
}

std::string escapeMarkup(std::string_view text) {
    std::string result;
    // A single pass over the input, so the "&" of an inserted entity is not escaped again.
    for (char c : text) {
        if (c == '&') result += "&amp;";
        else if (c == '<') result += "&lt;";
        else if (c == '>') result += "&gt;";
        else if (c == '"') result += "&quot;";
        else if (c == '\'') result += "&apos;";
        else result += c;
    }
    return result;
}

std::string percentEncode(std::string_view text) {
    constexpr std::string_view plain = "-_.!~*'()", digits = "0123456789ABCDEF";
    std::string result;
    for (char c : text) {
        bool letter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
        // Works byte by byte, so "€" becomes "%E2%82%AC".
        if (letter || plain.find(c) != plain.npos) result += c;
        else (((result += '%') += digits[static_cast<uint8_t>(c) >> 4]) += digits[static_cast<uint8_t>(c) & 15]);
    }
    return result;
}
std::string percentDecode(std::string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '%') {
            result += text[i];
            continue;
        }
        uint8_t byte = 0;
        std::string_view code = text.substr(i + 1, 2);
        auto read = std::from_chars(code.data(), code.data() + code.size(), byte, 16);
        // Both digits are required: "%4" is too short, and "%4G" stops after one digit.
        if (code.size() < 2 || read.ptr != code.data() + 2) throw FormatError("broken percent escape");
        result += static_cast<char>(byte);
        i += 2;
    }
    // Escapes can spell any bytes, so the result is checked as a whole: "%E2%82" alone throws.
    if (validUtf8(result) != result) throw FormatError("broken percent escape");
    return result;
}

std::string md5Hex(std::span<const uint8_t> bytes) {
    boost::uuids::detail::md5 hash;
    if (!bytes.empty()) hash.process_bytes(bytes.data(), bytes.size());
    boost::uuids::detail::md5::digest_type words;
    hash.get_digest(words);
    std::string text;
    for (unsigned word : words) {
        constexpr std::string_view digits = "0123456789abcdef";
        // From the highest four bits down, which keeps leading zeros: the word 0x1F gives
        // "0000001f".
        for (int shift = 28; shift >= 0; shift -= 4) text += digits[word >> shift & 15];
    }
    return text;
}
