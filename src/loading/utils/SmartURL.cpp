/*
 * Cuts an address into its parts from left to right. Each step takes its part off the front of
 * what remains, so the order matters. Unless letters alone stand before the "://", protocol, host
 * and port keep their defaults.
 */
#include "loading/utils/SmartURL.h"

#include "platform/core/Numbers.h"
#include "platform/core/Text.h"

#include <algorithm>
#include <cctype>

namespace qm {

namespace {
bool isProtocol(std::string_view text) {
    return !text.empty() && std::all_of(text.begin(), text.end(), [](char c) { return std::isalpha(uint8_t(c)) != 0; });
}
} // namespace

SmartURL::SmartURL(std::string_view address) : rawString(address) {
    std::string_view rest = address;
    if (size_t mark = rest.find("://"); mark != rest.npos && isProtocol(rest.substr(0, mark))) {
        protocol = rest.substr(0, mark);
        rest.remove_prefix(mark + 3);
        size_t end = std::min(rest.find_first_of(":/"), rest.size());
        host = rest.substr(0, end);
        rest.remove_prefix(end);
        if (rest.starts_with(':')) {
            // The count includes the colon: ":8080/a" gives 5, so four digits become the port. A
            // lone colon gives 1 and leaves port 80.
            size_t digits = std::min(rest.find_first_not_of("0123456789", 1), rest.size());
            if (digits > 1) port = toInt32(rest.substr(1, digits - 1));
            rest.remove_prefix(digits);
        }
    }
    size_t question = rest.find('?');
    path = rest.substr(0, question);
    if (question == rest.npos) return;
    queryString = rest.substr(question + 1);
    for (const std::string& pair : splitList(queryString, "&")) {
        std::vector<std::string> parts = split(pair, "=");
        // A repeated key keeps its last value, while queryLength counts both pairs.
        queryObject[parts[0]] = parts.size() > 1 ? parts[1] : "";
        ++queryLength;
    }
}

} // namespace qm
