/*
 * Turns a log line into text in two steps: `entryText` words each entry by its number of parts,
 * then `toString` puts the results into the sentence for the log type.
 */
#include "config/PropLogVO.h"

#include "config/LanManager.h"
#include "platform/core/Text.h"

namespace qm {

namespace {
std::string entryText(const std::string& entry) {
    std::vector<std::string> parts = split(entry, ":");
    switch (parts.size()) {
    case 1: return lang("logName0", parts[0]);
    case 2: return lang("logName1", parts[0], parts[1]);
    case 3: return lang("logName2", parts[0], parts[1], parts[2]);
    default: return "";
    }
}
} // namespace

std::string PropLogVO::toString() const {
    if (type < LOG_TYPE_0 || type > LOG_TYPE_5) return "";
    std::vector<std::string> entries;
    for (const std::string& entry : name) entries.push_back(entryText(entry));
    std::string first = entries.empty() ? "" : entries.front();

    std::string key = "propLog_" + toText(type);
    if (type == LOG_TYPE_3) return lang(key, join(entries, ""));
    // These types show one entry; further ones are left out.
    if (type != LOG_TYPE_0) return lang(key, first);
    if (!entries.empty()) entries.erase(entries.begin());
    // "Box", "Gun:1", "Coin:20" gives the text of Box, then those of Gun and Coin joined by ",".
    return lang(key, first, join(entries, ","));
}

} // namespace qm
