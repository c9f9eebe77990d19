/*
 * Looks up texts in a per-worker table and fills their placeholders. `setText` empties the table
 * and then goes through `appendText`; the readers go through `find`. `fill` picks between the two
 * placeholder styles, numbered slots or "#".
 */
#include "config/LanManager.h"

#include "platform/core/PerWorker.h"
#include "platform/core/Text.h"

namespace qm {

LanManager& LanManager::instance() { return perWorker<LanManager>(); }

const std::string* LanManager::find(std::string_view key) const {
    auto found = texts_.find(key);
    return found == texts_.end() ? nullptr : &found->second;
}

std::string LanManager::getText(std::string_view key, std::string_view value) const {
    const std::string* text = find(key);
    if (!text) return std::string(key);
    size_t mark = text->find('#');
    // The value "null" keeps the "#" in place, so a caller can get the raw pattern.
    if (mark == std::string::npos || value == "null") return *text;
    return text->substr(0, mark).append(value).append(*text, mark + 1);
}

std::string LanManager::fillSlots(std::string_view key, const std::vector<Value>& arguments) const {
    const std::string* text = find(key);
    if (!text) return "";
    std::string filled;
    for (size_t at = 0; at < text->size();) {
        // A slot is an opening brace, at least one digit and a closing brace: for "{12}" at 0,
        // `end` is 3. Anything else is copied character by character.
        size_t end = text->find_first_not_of("0123456789", at + 1);
        bool isSlot = (*text)[at] == '{' && end != std::string::npos && end > at + 1 && (*text)[end] == '}';
        // Held as a double, so a long run of digits cannot overflow an integer before the range
        // check.
        double number = isSlot ? toNumber(std::string_view(*text).substr(at + 1, end - at - 1)) : 0;
        if (isSlot && number < static_cast<double>(arguments.size())) {
            filled += arguments[static_cast<size_t>(number)].toText();
            at = end + 1;
        } else {
            filled += (*text)[at++];
        }
    }
    // Runs after filling, so a written "\n" within an argument becomes a line break too.
    return replaceAll(filled, "\\n", "\n");
}

std::string LanManager::fill(std::string_view key, const std::vector<Value>& values) const {
    const std::string* text = find(key);
    // Only "{0}" selects slots; a text with just "{1}" goes the "#" way.
    if (text && text->find("{0}") != std::string::npos) return fillSlots(key, values);
    return replaceAll(getText(key, values.empty() ? "" : values[0].toText()), "\\n", "\n");
}

void LanManager::setText(const Value& texts) {
    texts_.clear();
    appendText(texts);
}

void LanManager::appendText(const Value& texts) {
    // An entry without a value leaves the earlier text of its key standing.
    for (const auto& [key, text] : texts.members())
        if (!text.none()) texts_.insert_or_assign(key, text.toText());
}

} // namespace qm
