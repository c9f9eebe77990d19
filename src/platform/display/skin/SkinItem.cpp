/*
 * Turns the words of a skin's lines into SkinItem values. readItems goes through a block of lines,
 * drops those whose conditions fail and expands numbered names; readItem fills in the $ values of
 * one line from the scope and lets readWord sort each bare word into place, key, size or plain
 * word. Items point to their line and share their scope, so the lines must outlive them, and
 * nested lines can be read later with the same values.
 */
#include "platform/display/skin/SkinItem.h"

#include "platform/core/Errors.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"

#include <algorithm>

namespace {

/// Limits for texts and word lists. Each symbol can make them longer when it passes them on to a symbol inside it.
constexpr size_t longestText = 1 << 14, mostWords = 1000;

bool isNameCharacter(char c) { return isalnum(static_cast<unsigned char>(c)) != 0; }

std::string filled(std::string_view text, const SkinScope& scope) {
    std::string result;
    for (size_t at = 0; at < text.size();) {
        if (text[at] != '$') {
            result += text[at++];
            continue;
        }
        // The name takes in as many letters and digits as follow: "$wx20" looks up "wx20", not
        // "w". Unknown names give nothing, and inserted values aren't searched for $ again.
        size_t end = at + 1;
        while (end < text.size() && isNameCharacter(text[end])) ++end;
        result += scope.value(text.substr(at + 1, end - at - 1));
        if (result.size() > longestText) throw FormatError("a text grows too long");
        at = end;
    }
    return result;
}

std::optional<SkinLength> lengthOf(std::string_view text) {
    if (text.empty()) return SkinLength{};
    if (text == "*") return SkinLength{SkinLength::Kind::rest};
    if (text.find_first_not_of("0123456789.") != text.npos) return {};
    return SkinLength{SkinLength::Kind::pixels, toNumber(text)};
}

/// Reads a size: "320x44", "64x", "*x". Returns false for any other word.
bool readSize(std::string_view word, SkinItem& item) {
    // Words such as "box" also hold an x; lengthOf refuses "bo", so they stay plain words. In
    // "64x" the empty height means the object's own.
    size_t cross = word.find('x');
    if (cross == word.npos || word.size() < 2) return false;
    auto width = lengthOf(word.substr(0, cross)), height = lengthOf(word.substr(cross + 1));
    if (!width || !height) return false;
    item.width = *width;
    item.height = *height;
    return true;
}

SkinCoordinate coordinateOf(std::string_view text) {
    if (text == "c") return {SkinCoordinate::From::centre};
    if (text.starts_with('-')) return {SkinCoordinate::From::far, toNumber(text.substr(1))};
    return {SkinCoordinate::From::near, toNumber(text)};
}

void readWord(const std::string& word, SkinItem& item) {
    if (word.starts_with('@')) {
        size_t comma = word.find(',');
        item.placed = true;
        // Without a comma, comma - 1 is still huge, so substr runs to the end: "@24" gives x 24
        // and y 0.
        item.x = coordinateOf(std::string_view(word).substr(1, comma - 1));
        item.y = coordinateOf(comma == word.npos ? "0" : std::string_view(word).substr(comma + 1));
    } else if (size_t equals = word.find('='); equals != word.npos) {
        // An empty value, as from an unset $ word, leaves the key out, so that defaults still
        // apply.
        if (equals + 1 < word.size()) item.keys.insert_or_assign(word.substr(0, equals), word.substr(equals + 1));
    } else if (!readSize(word, item)) {
        item.words.push_back(word);
    }
}

bool anyOf(std::string_view wanted, const SkinScope& scope) {
    auto names = split(wanted, ",");
    return std::any_of(names.begin(), names.end(), [&](auto& name) { return scope.has(name); });
}

} // namespace

std::string_view SkinScope::value(std::string_view key) const {
    auto found = values.find(key);
    return found == values.end() ? std::string_view() : found->second;
}

bool SkinScope::has(std::string_view wordOrKey) const {
    return !value(wordOrKey).empty() || std::find(words.begin(), words.end(), wordOrKey) != words.end();
}

// With room 100, own 40 and value 16, near gives 16, far 44 and centre 30.
double SkinCoordinate::in(double room, double own) const {
    if (from == From::centre) return (room - own) / 2;
    return from == From::far ? room - own - value : value;
}

bool SkinItem::has(std::string_view word) const { return std::find(words.begin(), words.end(), word) != words.end(); }

std::string_view SkinItem::key(std::string_view name) const {
    auto found = keys.find(name);
    return found == keys.end() ? std::string_view() : found->second;
}

double SkinItem::number(std::string_view name, double otherwise) const {
    std::string_view value = key(name);
    return value.empty() ? otherwise : toNumber(value);
}

SkinItem readItem(const SkinLine& line, const SkinScopeRef& scope, size_t first) {
    SkinItem item;
    item.line = &line;
    item.scope = scope;
    // Keyframe lines are read with first = 1 and have neither name nor kind.
    if (first == 2) {
        item.name = filled(line.word(0), *scope);
        if (item.name == "-") item.name.clear();
        item.kind = filled(line.word(1), *scope);
    }
    for (size_t i = first; i < line.words.size(); ++i) {
        const SkinLine::Word& word = line.words[i];
        // Quoted text doesn't pass through readWord, so it may hold "=" or "@". A bare word that
        // becomes empty is dropped.
        if (word.quoted) item.text = filled(word.text, *scope);
        else if (word.text == "$words") // all words given to the symbol, except "hidden", which hides it as a whole
            std::ranges::copy_if(scope->words, std::back_inserter(item.words),
                                 [](auto& own) { return own != "hidden"; });
        else if (std::string text = filled(word.text, *scope); !text.empty()) readWord(text, item);
        if (item.words.size() > mostWords) throw FormatError("too many words");
    }
    return item;
}

std::vector<SkinItem> readItems(const std::vector<SkinLine>& lines, const SkinScopeRef& scope) {
    std::vector<SkinItem> items;
    for (const SkinLine& line : lines) {
        if (line.word(0) == "at") continue;
        SkinItem item = readItem(line, scope);
        if (std::string_view wanted = item.key("if"); !wanted.empty() && !anyOf(wanted, *scope)) continue;
        if (std::string_view wanted = item.key("unless"); !wanted.empty() && anyOf(wanted, *scope)) continue;

        std::vector<std::string> names = expandNames(item.name);
        if (names.size() == 1 && names[0] == item.name) {
            items.push_back(std::move(item));
            continue;
        }
        auto parts = split(scope->value("text"), "/");
        for (size_t i = 0; i < names.size(); ++i) {
            auto numbered = std::make_shared<SkinScope>(*scope);
            // The number is the one at the end of the name, not the loop's count: with the text
            // "A/B/C", the names item1..3 get the parts "B", "C" and "".
            size_t number = static_cast<size_t>(toInt32(names[i].substr(names[i].find_last_not_of("0123456789") + 1)));
            numbered->values["i"] = std::to_string(number);
            numbered->values["part"] = number < parts.size() ? parts[number] : "";
            // The line is read again, since only now are $i and $part known. That gives the
            // unexpanded name once more, hence the next line.
            items.push_back(readItem(line, numbered));
            items.back().name = names[i];
        }
    }
    return items;
}
