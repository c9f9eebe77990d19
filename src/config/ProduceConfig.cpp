/*
 * Reads the recipes from XML and looks up their goods in `PropConfig` while each recipe is built.
 * `PropConfig::fill` has to run first, as the references are not looked up again later.
 */
#include "config/ProduceConfig.h"

#include "config/PropConfig.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/data/Xml.h"

namespace qm {

// An unknown id leaves `material` null, but the entry and its count stay.
ProduceMaterialInfo::ProduceMaterialInfo(int32_t id, int32_t num)
    : material(PropConfig::instance().getCommodity(id)), num(num) {}

ProduceInfo::ProduceInfo(uint32_t id, int32_t itemId, int32_t paperId, std::string_view materialText, uint32_t cost,
                         uint32_t limit, uint32_t minutes)
    : item(PropConfig::instance().getCommodity(itemId)),
      desginPaper(PropConfig::instance().getCommodity(paperId)),
      cost(cost),
      limit(limit),
      time(minutes * 60),
      id(id) {
    // "101:5 102:3" gives 5 of goods 101 and 3 of goods 102; a bare "101" gets the count 0.
    for (const std::string& text : splitList(materialText, " ")) {
        std::vector<std::string> pair = split(text, ":");
        materials.emplace_back(toInt32(pair.front()), pair.size() > 1 ? toInt32(pair[1]) : 0);
    }
}

void ProduceConfig::fill(const Xml& file) {
    s().produces = {};
    for (const Xml& row : file.children()) {
        auto number = [&row](std::string_view name) { return toUint32(row.attr(name)); };
        auto recipe = make<ProduceInfo>(number("id"), toInt32(row.attr("iid")), toInt32(row.attr("dp")), row.attr("mt"),
                                        number("cc"), number("lm"), number("t"));
        s().produces.push(toText(recipe->id), recipe);
    }
}

} // namespace qm
