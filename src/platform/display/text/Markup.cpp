/*
 * Turns markup or plain text into paragraphs made of formatted runs. The reader goes through
 * markup once from left to right: it decodes the text before each "<", then tries to read a tag
 * there, and keeps the "<" as text if that fails. A stack of open tags holds the format and link
 * in force; an opening tag pushes a changed copy of the top entry, so closing it brings back the
 * former look. Text is UTF-8, but the lengths of runs count UTF-16 units.
 */
#include "platform/display/text/Markup.h"

#include "platform/core/Numbers.h"
#include "platform/core/Text.h"

#include <algorithm>
#include <charconv>
#include <optional>

namespace {

struct Tag {
    std::string name; // in lower case
    bool closes = false;
    std::vector<std::pair<std::string, std::string>> attributes;

    // Expects a name in lower case, as `readTag` stores it. If an attribute is repeated, the first
    // one counts. A missing attribute gives null, an empty one an empty string.
    std::optional<std::string> attribute(std::string_view wanted) const {
        for (auto& [key, value] : attributes)
            if (key == wanted) return value;
        return {};
    }
};

constexpr std::string_view blanks = " \t\r\n";

// Limits, because players may write markup, which mustn't take much time or memory.
constexpr size_t longestTag = 4096, deepest = 100;
constexpr double largest = 1000; // largest text size and largest leading, in pixels

// Drops zero, surrogates and codes beyond Unicode. Larger codes become a surrogate pair: 0x1F600
// gives 0xD83D and 0xDE00. The low half can use the code directly, because subtracting 0x10000
// doesn't touch the lowest ten bits.
void appendCharacter(std::string& out, uint32_t code) {
    if (code == 0 || code > 0x10FFFF || (code >= 0xD800 && code < 0xE000)) return;
    std::u16string units;
    if (code >= 0x10000) units += static_cast<char16_t>(0xD800 + ((code - 0x10000) >> 10));
    units += static_cast<char16_t>(code < 0x10000 ? code : 0xDC00 + (code & 0x3FF));
    out += fromUtf16(units);
}

/// Replaces entities such as "&lt;" by their characters. Everything else stays as it is.
std::string decoded(std::string_view text) {
    std::string result;
    while (!text.empty()) {
        size_t from = std::min(text.find('&'), text.size());
        result += text.substr(0, from);
        text.remove_prefix(from);
        if (text.empty()) break;
        // The semicolon must be among the first 12 bytes, so a lone "&" in a long text doesn't
        // start a long search.
        size_t end = text.substr(0, 12).find(';');
        std::string_view name = end == text.npos ? "" : text.substr(1, end - 1);
        size_t before = result.size();
        if (name == "lt") result += '<';
        else if (name == "gt") result += '>';
        else if (name == "amp") result += '&';
        else if (name == "quot") result += '"';
        else if (name == "apos") result += '\'';
        else if (name == "nbsp") result += "\u00A0";
        else if (name.starts_with('#')) {
            bool hex = name.size() > 1 && (name[1] == 'x' || name[1] == 'X');
            uint32_t code = 0;
            // Without digits, or with a number too large for 32 bits, `code` stays 0 and nothing
            // is appended.
            std::from_chars(name.data() + (hex ? 2 : 1), name.data() + name.size(), code, hex ? 16 : 10);
            appendCharacter(result, code);
        }
        // Nothing was added, so this is no usable entity. Only the "&" is taken over, and with
        // `end` at 0 just one byte is skipped; the rest is read as ordinary text.
        if (result.size() == before) {
            result += '&';
            end = 0;
        }
        text.remove_prefix(end + 1);
    }
    return result;
}

/// Reads a tag. `rest`: the text after its "<", and afterwards the text after its ">". Null if the text is no tag.
std::optional<Tag> readTag(std::string_view& rest) {
    if (rest.find('>') == rest.npos) return {};
    Tag tag;
    size_t at = 0;
    auto skip = [&](std::string_view characters) {
        at = std::min(rest.find_first_not_of(characters, at), rest.size());
    };
    auto word = [&](std::string_view ends) {
        size_t from = at;
        at = std::min(rest.find_first_of(ends, at), rest.size());
        return rest.substr(from, at - from);
    };
    if (at < rest.size() && rest[at] == '/') tag.closes = true, ++at;
    // A tag name must begin with a letter, so "a < b" and "<3" stay text.
    if (at >= rest.size() || !isalpha(static_cast<unsigned char>(rest[at]))) return {};
    tag.name = toLower(word(" \t\r\n/>"));
    for (;;) {
        skip(" \t\r\n/");
        if (at >= rest.size()) return {};
        if (rest[at] == '>') break;
        std::string key = toLower(word(" \t\r\n=/>"));
        skip(blanks);
        std::string value;
        if (at < rest.size() && rest[at] == '=') {
            ++at;
            skip(blanks);
            if (at < rest.size() && (rest[at] == '"' || rest[at] == '\'')) {
                char quote = rest[at++];
                value = decoded(word(std::string_view(&quote, 1)));
                // A quoted value may contain ">", but without its closing quote the whole thing is
                // no tag.
                if (at >= rest.size()) return {};
                ++at;
            } else {
                // An unquoted value ends only at a blank or ">", so it may contain slashes.
                value = decoded(word(" \t\r\n>"));
            }
        }
        if (!key.empty()) tag.attributes.emplace_back(std::move(key), std::move(value));
        else ++at;
    }
    rest.remove_prefix(at + 1);
    return tag;
}

// Changes `colour` only if everything after the prefix is hexadecimal: "#12G" leaves it alone. Of
// eight digits the last six count, so "#11223344" gives 0x223344.
void readColour(const std::string& text, uint32_t& colour) {
    std::string_view digits = text;
    if (digits.starts_with('#')) digits.remove_prefix(1);
    else if (digits.starts_with("0x")) digits.remove_prefix(2);
    else return;
    uint32_t rgb = 0;
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), rgb, 16);
    if (error == std::errc() && end == digits.data() + digits.size()) colour = rgb & 0xFFFFFF;
}

class Reader {
public:
    // This nameless entry is never closed, so `open_.back()` always exists.
    explicit Reader(const TextFormat& plain) { open_.push_back({"", plain, ""}); }

    std::vector<TextParagraph> read(std::string_view rest) {
        while (!rest.empty()) {
            size_t from = std::min(rest.find('<'), rest.size());
            write(decoded(rest.substr(0, from)));
            rest.remove_prefix(from);
            if (rest.empty()) break;
            // A tag longer than the limit isn't recognised and stays as text.
            std::string_view behind = rest.substr(1, longestTag);
            if (auto tag = readTag(behind)) {
                take(*tag);
                // `behind` now starts after the ">", so the distance includes the "<": for "<b>x"
                // it is 3.
                rest.remove_prefix(static_cast<size_t>(behind.data() - rest.data()));
            } else {
                write("<");
                rest.remove_prefix(1);
            }
        }
        // After "</p>" the last paragraph is already stored. In other cases it is finished here,
        // so empty markup gives one empty paragraph and "a<br>" gives two.
        if (!ended_) finish();
        return std::move(paragraphs_);
    }

private:
    struct Open {
        std::string name;
        TextFormat format;
        std::string link;
    };

    void write(std::string_view text) {
        while (!text.empty()) {
            size_t end = std::min(text.find_first_of("\r\n"), text.size());
            put(text.substr(0, end));
            if (end == text.size()) return;
            finish();
            text.remove_prefix(end + (text.substr(end).starts_with("\r\n") ? 2 : 1));
        }
    }
    void put(std::string_view text) {
        if (text.empty()) return;
        ended_ = false;
        current_.text += text;
        const Open& open = open_.back();
        // Text with the same format and link extends the last run: "<b>a</b><b>b</b>" becomes one
        // run of length 2.
        if (current_.runs.empty() || current_.runs.back().format != open.format ||
            current_.runs.back().link != open.link)
            current_.runs.push_back({0, open.format, open.link});
        current_.runs.back().length += utf16Length(text);
    }
    void finish() {
        // An empty paragraph gets a run of length 0, which keeps its format.
        if (current_.runs.empty()) current_.runs.push_back({0, open_.back().format, {}});
        paragraphs_.push_back(std::move(current_));
        current_ = {};
        ended_ = false;
    }

    void take(const Tag& tag) {
        if (tag.name == "br") return finish();
        if (tag.closes) return close(tag.name);
        Open next = open_.back();
        next.name = tag.name;
        if (tag.name == "p" || tag.name == "textformat") startParagraph(tag, next.format);
        else if (tag.name == "b") next.format.bold = true;
        else if (tag.name == "i") next.format.italic = true;
        else if (tag.name == "u") next.format.underline = true;
        else if (tag.name == "a") next.link = tag.attribute("href").value_or("");
        else if (tag.name == "font") readFont(tag, next.format);
        else return;
        // Beyond the depth limit a tag has no effect, but the text in it is still read.
        if (open_.size() < deepest) open_.push_back(std::move(next));
    }
    void readFont(const Tag& tag, TextFormat& format) {
        if (auto face = tag.attribute("face"); face && !face->empty()) format.font = *face;
        if (auto colour = tag.attribute("color")) readColour(*colour, format.colour);
        if (auto text = tag.attribute("size")) {
            double size = toNumber(*text);
            // A sign makes the size relative to the surrounding one: "+2" inside size 12 gives 14.
            // Results that aren't above zero are ignored.
            if (text->starts_with('+') || text->starts_with('-')) size += format.size;
            if (size > 0) format.size = std::min(size, largest);
        }
    }
    void startParagraph(const Tag& tag, TextFormat& format) {
        // Text before the tag becomes a paragraph of its own, but without such text no empty one
        // is added.
        if (!current_.runs.empty()) finish();
        if (tag.name == "p") ended_ = false;
        if (auto side = tag.attribute("align")) {
            std::string align = toLower(*side);
            format.align = align == "center"    ? TextAlign::centre
                           : align == "right"   ? TextAlign::right
                           : align == "justify" ? TextAlign::justify
                                                : TextAlign::left;
        }
        // Only NaN differs from itself; `std::clamp` would let it through.
        if (auto leading = tag.attribute("leading"); leading && toNumber(*leading) == toNumber(*leading))
            format.leading = std::clamp(toNumber(*leading), -largest, largest);
    }
    void close(const std::string& name) {
        auto opened =
            std::find_if(open_.rbegin(), std::prev(open_.rend()), [&](auto& open) { return open.name == name; });
        // Only the outermost entry was left, so this end tag matches nothing and is ignored.
        if (opened == std::prev(open_.rend())) return;
        // Must come before the tag is removed, so that an empty paragraph still takes its format.
        // `finish` resets `ended_`, which is therefore set afterwards.
        if (name == "p") finish(), ended_ = true;
        // `base()` points one entry behind the one found, hence `prev`. In "<b><i>x</b>" both "b"
        // and "i" are removed.
        open_.erase(std::prev(opened.base()), open_.end()); // also closes the tags that were left open inside
    }

    std::vector<Open> open_; // the open tags; the first entry stands for text outside all tags
    std::vector<TextParagraph> paragraphs_;
    TextParagraph current_;
    bool ended_ = false; // whether the last thing read was the end tag of a paragraph
};

} // namespace

std::vector<TextParagraph> readMarkup(std::string_view markup, const TextFormat& plain) {
    return Reader(plain).read(markup);
}

std::vector<TextParagraph> readPlain(std::string_view text, const TextFormat& format) {
    std::vector<TextParagraph> paragraphs;
    for (;;) {
        size_t end = std::min(text.find_first_of("\r\n"), text.size());
        std::string_view line = text.substr(0, end);
        // Every line gives a paragraph with one run, even an empty line: "" gives one paragraph,
        // "a\n" gives two.
        paragraphs.push_back({std::string(line), {{utf16Length(line), format, {}}}});
        if (end == text.size()) return paragraphs;
        text.remove_prefix(end + (text.substr(end).starts_with("\r\n") ? 2 : 1));
    }
}
