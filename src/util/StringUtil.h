#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace qm {

/// Measuring and cutting of names and other typed texts.
struct StringUtil {
    static int32_t getByteSize(std::string_view text); // in the GB2312 character set
    static std::string trim(std::string_view text);    // plain blanks only
    /// Only Latin letters, digits, underscores and Chinese characters, as names are.
    static bool isPlain(std::string_view text);
    /// Cuts after the character that reaches `byteLength`; Latin characters count 1, all others 2.
    static std::string clamp(std::string_view text, int32_t byteLength);
    /// What somebody says: in one row, and no longer than the chats' inputs let him write.
    static constexpr int LONGEST_CHAT_LINE = 64;
    static std::string chatLine(std::string_view text);
    /// The entries of a comma-separated list, without any white space, inside them neither. Empty ones stay.
    static std::vector<std::string> wordList(std::string_view text);
};

} // namespace qm
