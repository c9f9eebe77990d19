/*
 * Turns a colour name into its position in NAMES, so "vest" gives 3, by an exact, case-sensitive
 * comparison.
 */
#include "tools/models/ColourField.h"

#include "platform/core/Errors.h"

#include <algorithm>
#include <string>

ColourField ColourField::of(std::string_view name) {
    auto found = std::ranges::find(NAMES, name);
    if (found == NAMES.end()) throw FormatError("no colour " + std::string(name));
    return {static_cast<int>(found - NAMES.begin())};
}
