/*
 * Reads survival's boxes and point conversions from XML, splitting each reward of the form
 * "id:count" at its colon.
 */
#include "mvc/vo/survival/SurvivalVO.h"

#include "mvc/vo/Attributes.h"
#include "platform/core/Text.h"

namespace qm {

namespace {
/// "id:count"
std::pair<std::string, std::string> idAndCount(std::string_view text) {
    const std::vector<std::string> parts = split(text, ":");
    // A missing count becomes "" rather than an access past the end.
    return {parts[0], parts.size() > 1 ? parts[1] : ""};
}
} // namespace

Ref<BoxReward> BoxReward::valueOfXML(const Xml& element) {
    auto box = make<BoxReward>();
    read(element, "id", box->id, "name", box->name, "score", box->score);
    for (const std::string& entry : splitList(element.attr("rewards"), " ")) {
        auto [id, count] = idAndCount(entry);
        // Both lists grow together, so equal positions belong together: "12:3 15" gives ids "12",
        // "15" and counts "3", "".
        box->propIds.push_back(id);
        box->propNums.push_back(count);
    }
    return box;
}

Ref<ConvertReward> ConvertReward::valueOfXML(const Xml& element) {
    auto conversion = make<ConvertReward>();
    read(element, "id", conversion->id, "cost", conversion->cost);
    auto [id, count] = idAndCount(element.attr("reward"));
    conversion->propId = toInt32(id);
    conversion->propNum = toInt32(count);
    return conversion;
}

} // namespace qm
