/*
 * Reads the lines of a style into tables of colours, sizes and settings for kinds, and into a
 * default text format, then answers lookups from them. Lines take effect in order, so a "text"
 * line can only use colours and sizes defined above it. A malformed colour or an unknown kind of
 * line throws, whereas looking up an unknown name gives an empty result or false.
 */
#include "platform/display/skin/SkinStyle.h"

#include "platform/core/Errors.h"
#include "platform/core/Numbers.h"

#include <charconv>

namespace {

uint32_t colourNumber(const SkinLine& line, std::string_view digits) {
    uint32_t rgb = 0;
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), rgb, 16);
    // The check of `end` rejects text that is a number only at its start: "12g456" has six
    // characters, but parsing stops at the g.
    if (digits.size() != 6 || error != std::errc() || end != digits.data() + digits.size())
        throw FormatError("line " + std::to_string(line.number) + ": a colour has six hexadecimal digits");
    return rgb;
}

} // namespace

// Examples of all kinds of lines:
//
// font "Microsoft Yahei"
// colour ink e8eef4 [alpha]
// size body 24 [bold] [leading=6]
// text ink body              default colour and size of all texts
// kind input fill=well       default settings of all lines of the kind "input"
SkinStyle::SkinStyle(const std::vector<SkinLine>& lines) {
    for (const SkinLine& line : lines) {
        std::string_view what = line.word(0), name = line.word(1);
        if (what == "font") {
            plain_.font = name;
        } else if (what == "colour") {
            colours_.insert_or_assign(
                std::string(name),
                SkinColour{colourNumber(line, line.word(2)), line.words.size() > 3 ? toNumber(line.word(3)) : 1});
        } else if (what == "size") {
            Size size{toNumber(line.word(2))};
            for (size_t i = 3; i < line.words.size(); ++i) {
                if (line.word(i) == "bold") size.bold = true;
                else if (line.word(i).starts_with("leading=")) size.leading = toNumber(line.word(i).substr(8));
            }
            sizes_.insert_or_assign(std::string(name), size);
        } else if (what == "kind") {
            // Each word is split at its first equals sign, and words without one are skipped.
            // emplace keeps an existing value, so the first setting of a name wins when a kind has
            // several lines, whereas a repeated colour or size replaces the earlier one.
            for (size_t i = 2; i < line.words.size(); ++i)
                if (size_t equals = line.word(i).find('='); equals != std::string_view::npos)
                    kinds_[std::string(name)].emplace(line.word(i).substr(0, equals), line.word(i).substr(equals + 1));
        } else if (what == "text") {
            for (size_t i = 1; i < line.words.size(); ++i) apply(line.word(i), plain_);
        } else {
            throw FormatError("line " + std::to_string(line.number) + ": a style has no \"" + std::string(what) + "\"");
        }
    }
}

std::map<std::string, std::string> SkinStyle::kind(std::string_view name) const {
    auto found = kinds_.find(name);
    return found == kinds_.end() ? std::map<std::string, std::string>() : found->second;
}

std::optional<SkinColour> SkinStyle::colour(std::string_view word) const {
    size_t slash = word.find('/');
    auto found = colours_.find(word.substr(0, slash));
    if (found == colours_.end()) return {};
    SkinColour colour = found->second;
    // The factor after the slash multiplies the colour's own alpha: "ink/0.5" with an ink of alpha
    // 0.8 gives 0.4.
    if (slash != word.npos) colour.alpha *= toNumber(word.substr(slash + 1));
    return colour;
}

// Names of sizes and colours come before the fixed words, so a colour called "left" would hide
// that alignment. A size also overwrites bold and leading, so "bold" must follow it: "body bold"
// is bold, "bold body" only if body is. Of a colour only the rgb is used, not its alpha.
bool SkinStyle::apply(std::string_view word, TextFormat& format) const {
    if (auto size = sizes_.find(word); size != sizes_.end()) {
        format.size = size->second.size;
        format.bold = size->second.bold;
        format.leading = size->second.leading;
    } else if (auto found = colour(word)) {
        format.colour = found->rgb;
    } else if (word == "left") {
        format.align = TextAlign::left;
    } else if (word == "center") {
        format.align = TextAlign::centre;
    } else if (word == "right") {
        format.align = TextAlign::right;
    } else if (word == "bold") {
        format.bold = true;
    } else if (word == "underline") {
        format.underline = true;
    } else {
        return false;
    }
    return true;
}
