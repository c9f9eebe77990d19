/*
 * Turns texts into the list's entries, shows them in the pattern, and finds an entry by its text
 * with or without the pattern.
 */
#include "mvc/ui/common/components/DropList2.h"

namespace qm {

void DropList2::setDataProvider(const List<std::string>& texts) {
    std::vector<Value> entries;
    for (const std::string& text : texts.items()) entries.emplace_back(text);
    setUserData(Value::list(std::move(entries)));
}

std::string DropList2::textOf(int index) const {
    std::string text = DropListCustom::textOf(index);
    const size_t slot = _prefix.find('#');
    if (_prefix.empty() || index == _dontIndex) return text;
    // A pattern without '#' replaces the text altogether; otherwise its first '#' gives way to the
    // text.
    return slot == std::string::npos ? _prefix : std::string(_prefix).replace(slot, 1, text);
}

int DropList2::entryOf(std::string_view label) const {
    // If several entries match, the first one wins.
    for (int i = 0; i < data_.size(); ++i)
        if (label == DropListCustom::textOf(i) || label == textOf(i)) return i;
    return index_;
}

} // namespace qm
