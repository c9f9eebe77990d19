/*
 * Parses award texts in two ways and words them for players. awardItems gives each entry as three
 * fixed fields, while AwardVO keeps the parts as split, because nameNums and nameNumTime choose
 * the wording by how many there are.
 */
#include "config/AwardVO.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/core/Text.h"

namespace qm {

std::vector<AwardItem> awardItems(std::string_view text) {
    std::vector<AwardItem> items;
    for (const std::string& entry : splitList(text, ",")) {
        std::vector<std::string> parts = split(entry, ":");
        // Pads or cuts to three parts so that the indexing below is valid: "2201:5" gets an empty
        // time.
        parts.resize(3);
        items.push_back({parts[0], parts[1], parts[2]});
    }
    return items;
}

AwardVO::AwardVO(std::string_view text) {
    for (const std::string& entry : splitList(text, ",")) entries_.push_back(split(entry, ":"));
}

std::vector<std::string> AwardVO::names() const {
    std::vector<std::string> list;
    for (const auto& entry : entries_) list.push_back(PropConfig::instance().getAwardName(toInt32(entry[0])));
    return list;
}

std::vector<std::string> AwardVO::nameNums() const {
    std::vector<std::string> list = names();
    // Relies on names giving exactly one name for each entry, in the same order.
    for (size_t i = 0; i < list.size(); ++i) list[i] += "x" + (entries_[i].size() > 1 ? entries_[i][1] : "");
    return list;
}

std::vector<std::string> AwardVO::nameNumTime() const {
    std::vector<std::string> list, plain = names();
    for (size_t i = 0; i < plain.size(); ++i) {
        const auto& entry = entries_[i];
        // Only entries of two or three parts are listed, so the result can be shorter than names.
        if (entry.size() == 2) list.push_back(plain[i] + "x" + entry[1]);
        if (entry.size() != 3) continue;
        // "2201:5:7" gives the name, 7 with the day text in brackets, then x5; a time of 0 or less
        // takes the "ever" text.
        std::string time = toInt32(entry[2]) <= 0 ? lang("ever") : entry[2] + lang("day");
        list.push_back(plain[i] + "(" + time + ")x" + entry[1]);
    }
    return list;
}

std::string AwardVO::namesStr() const { return join(names(), ","); }
std::string AwardVO::namwNumsStr() const { return join(nameNums(), ","); }
std::string AwardVO::nameNumTimeStr() const { return join(nameNumTime(), ","); }

Ref<AchiRewardProp> AchiRewardProp::valueOfXml(const Xml& element) {
    Xml entry = element.child("prop");
    auto reward = make<AchiRewardProp>();
    reward->prop = PropConfig::instance().getCommodity(toInt32(entry.attr("id")));
    reward->num = toInt32(entry.attr("num"));
    return reward;
}

} // namespace qm
