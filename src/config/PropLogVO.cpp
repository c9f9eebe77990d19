#include "config/PropLogVO.h"

#include "config/LanManager.h"
#include "platform/core/Text.h"

namespace qm {

namespace {
std::string entryText(const std::string& entry) {
    const LanManager& texts = LanManager::instance();
    std::vector<std::string> parts = split(entry, ":");
    switch (parts.size()) {
    case 1: return texts.getLang("logName0", parts[0]);
    case 2: return texts.getLang("logName1", parts[0], parts[1]);
    case 3: return texts.getLang("logName2", parts[0], parts[1], parts[2]);
    default: return "";
    }
}
} // namespace

std::string PropLogVO::toString() const {
    if (type < LOG_TYPE_0 || type > LOG_TYPE_5) return "";
    std::vector<std::string> entries;
    for (const std::string& entry : name) entries.push_back(entryText(entry));
    std::string first = entries.empty() ? "" : entries.front();

    const LanManager& texts = LanManager::instance();
    std::string key = "propLog_" + toText(type);
    if (type == LOG_TYPE_3) return texts.getLang(key, join(entries, ""));
    if (type != LOG_TYPE_0) return texts.getLang(key, first);
    if (!entries.empty()) entries.erase(entries.begin());
    return texts.getLang(key, first, join(entries, ","));
}

} // namespace qm
