/*
 * Turns the text of a skin into a tree of lines and expands name patterns into lists of names.
 * `parseSkin` goes through the text once, derives each line's parent from its leading blanks and
 * leaves the rest of the line to `wordsOf`. Errors of form go through `fail`, which puts the
 * line's number in front. `expandNames` doesn't need the parser and treats a range it can't read
 * as plain text instead of throwing.
 */
#include "platform/display/skin/SkinText.h"

#include "platform/core/Errors.h"
#include "platform/core/Text.h"

#include <charconv>
#include <optional>

namespace {

constexpr size_t deepest = 24; // maximum nesting depth of lines

[[noreturn]] void fail(int number, std::string_view why) {
    throw FormatError("line " + std::to_string(number) + ": " + std::string(why));
}

std::vector<SkinLine::Word> wordsOf(std::string_view line, int number) {
    std::vector<SkinLine::Word> words;
    size_t at = 0;
    while ((at = line.find_first_not_of(' ', at)) != line.npos) {
        SkinLine::Word word;
        word.quoted = line[at] == '"';
        if (word.quoted) {
            for (++at;; ++at) {
                if (at >= line.size()) fail(number, "a text without its end");
                if (line[at] == '"') break;
                // A backslash makes the next character literal, so `\"` doesn't end the text; only
                // `\n` becomes a line break.
                if (line[at] == '\\' && at + 1 < line.size()) word.text += line[++at] == 'n' ? '\n' : line[at];
                else word.text += line[at];
            }
            ++at;
        } else {
            size_t end = std::min(line.find(' ', at), line.size());
            word.text = line.substr(at, end - at);
            at = end;
        }
        words.push_back(std::move(word));
    }
    return words;
}

// The number must fill the whole text: "6a" and "" give nothing.
std::optional<int> numberAt(std::string_view text) {
    int number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
}

/// Expands a range of numbers, "0..6" or "6..0"; empty if the text is no range.
std::vector<std::string> rangeOf(std::string_view text) {
    size_t dots = text.find("..");
    if (dots == text.npos) return {};
    auto from = numberAt(text.substr(0, dots)), to = numberAt(text.substr(dots + 2));
    if (!from || !to || std::abs(*to - *from) > 1000) return {};
    std::vector<std::string> numbers;
    // Both ends are included, and the step follows the direction: "6..0" counts down and stops at
    // -1, after 0 was added.
    for (int n = *from, step = *from <= *to ? 1 : -1; n != *to + step; n += step) numbers.push_back(std::to_string(n));
    return numbers;
}

} // namespace

std::vector<SkinLine> parseSkin(std::string_view text) {
    SkinLine root;
    std::vector<SkinLine*> way{&root}; // for each depth of indentation, the parent of the next line at that depth
    int number = 0;
    for (const std::string& line : split(text, "\n")) {
        ++number;
        size_t indent = line.find_first_not_of(' ');
        if (indent == line.npos || line[indent] == '#') continue;
        if (line[indent] == '\t') fail(number, "a tab; blanks make the depth");
        // `way` has one entry more than the previous line's depth allows for itself: after a line
        // with 2 blanks it holds 3, so the next may have at most 4.
        if (indent % 2 != 0 || indent / 2 >= way.size()) fail(number, "two blanks deeper than the line it is inside");
        if (indent / 2 > deepest) fail(number, "too deep");
        // Cutting `way` back to the parent must come before `push_back`, which may move the
        // siblings and would leave pointers to them dangling.
        way.resize(indent / 2 + 1);
        way.back()->inner.push_back({number, wordsOf(line, number), {}});
        way.push_back(&way.back()->inner.back());
    }
    return std::move(root.inner);
}

std::vector<std::string> expandNames(std::string_view pattern) {
    size_t open = pattern.find('{'), close = pattern.find('}');
    if (open != pattern.npos && close != pattern.npos && open < close) {
        std::string_view inside = pattern.substr(open + 1, close - open - 1);
        std::vector<std::string> parts = rangeOf(inside);
        if (parts.empty()) parts = split(inside, ",");
        for (std::string& part : parts)
            part = std::string(pattern.substr(0, open)) + part + std::string(pattern.substr(close + 1));
        return parts;
    }
    size_t dots = pattern.find("..");
    if (dots == pattern.npos || dots == 0) return {std::string(pattern)};
    // The digits right before the dots belong to the range: "item0..6" splits into "item" and
    // "0..6".
    size_t digits = pattern.find_last_not_of("0123456789", dots - 1);
    digits = digits == pattern.npos ? 0 : digits + 1;
    std::vector<std::string> names = rangeOf(pattern.substr(digits));
    for (std::string& name : names) name = std::string(pattern.substr(0, digits)) + name;
    if (names.empty()) names.emplace_back(pattern);
    return names;
}
