#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Texts are UTF-8. Text from outside is made valid where it enters (`validUtf8`); nothing inside checks again.
std::string validUtf8(std::string_view bytes);

/// Empty parts are kept; "" gives one empty text. An empty separator parts into characters.
std::vector<std::string> split(std::string_view text, std::string_view separator);
/// The same, but an empty list for "".
std::vector<std::string> splitList(std::string_view text, std::string_view separator);
std::string join(const std::vector<std::string>& parts, std::string_view separator);
std::string replaceAll(std::string_view text, std::string_view from, std::string_view to);
std::string trim(std::string_view text); // blanks, tabs and line ends, full-width blanks too
std::string toLower(std::string_view text);
std::string toUpper(std::string_view text);

// Lengths, positions and orders count 16-bit units, as peers and stored limits do. A cut leaves no half character.
int utf16Length(std::string_view text);
uint16_t utf16At(std::string_view text, int index); // 0 past the end
std::string utf16Cut(std::string_view text, int from, int to = INT32_MAX);
bool utf16Less(std::string_view a, std::string_view b);
int utf16IndexOf(std::string_view text, std::string_view part, int from = 0); // -1 when absent
std::u16string toUtf16(std::string_view text);
std::string fromUtf16(std::u16string_view text);

/// At most so many bytes, cut between characters.
std::string_view cutUtf8(std::string_view text, size_t bytes);
/// 1 for ASCII, 2 for all else.
int gbLength(std::string_view text);

/// Makes text harmless inside markup: & < > " '
std::string escapeMarkup(std::string_view text);
std::string percentEncode(std::string_view text);
/// Throws `FormatError` on a broken escape.
std::string percentDecode(std::string_view text);

std::string md5Hex(std::span<const uint8_t> bytes);
