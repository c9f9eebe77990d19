#pragma once
#include "platform/display/skin/SkinText.h"

#include <map>
#include <memory>
#include <optional>

/// The arguments of a symbol (a view or picture described by a skin): the values of `$text`, `$words` and so on in its
/// lines. The line that uses the symbol passes them.
struct SkinScope {
    std::string symbol; // the symbol's name
    std::map<std::string, std::string, std::less<>> values;
    std::vector<std::string> words;
    int depth = 0;

    std::string_view value(std::string_view key) const;
    bool has(std::string_view wordOrKey) const;
};
using SkinScopeRef = std::shared_ptr<const SkinScope>;

/// A position along x or y: "24", "-16" (from the right or bottom edge) or "c" (centred).
struct SkinCoordinate {
    enum class From { near, far, centre } from = From::near;
    double value = 0;
    double in(double room, double own) const;
};

/// A width or height: pixels, "*" (the remaining space), or the object's own size if not given.
struct SkinLength {
    enum class Kind { own, pixels, rest } kind = Kind::own;
    double value = 0;
    bool isRest() const { return kind == Kind::rest; }
};

/// A line of a skin, with each `$word` replaced by its value.
struct SkinItem {
    const SkinLine* line = nullptr;
    SkinScopeRef scope;
    std::string name, kind; // `name`: "" if it has none
    bool placed = false;
    SkinCoordinate x, y;
    SkinLength width, height;
    std::vector<std::string> words;
    std::optional<std::string> text;
    std::map<std::string, std::string, std::less<>> keys;

    bool has(std::string_view word) const;
    std::string_view key(std::string_view name) const;
    double number(std::string_view name, double otherwise) const;
};

/// Reads a line as an item. `first`: the index of the first word after name and kind.
SkinItem readItem(const SkinLine& line, const SkinScopeRef& scope, size_t first = 2);
/// Reads the items of several lines. A line with a name such as "item0..6" gives several items; a line whose `if=` or
/// `unless=` fails gives none. Lines that begin with "at" are an animation's keys, not items.
std::vector<SkinItem> readItems(const std::vector<SkinLine>& lines, const SkinScopeRef& scope);
