/*
 * Builds a two-level tree of leaderboards from XML, replacing the earlier one. Owner "0" marks a
 * top-level entry.
 */
#include "config/TopConfig.h"

#include "config/LanManager.h"
#include "platform/data/Xml.h"

namespace qm {

TopInfoConfig::TopInfoConfig(int32_t id) : id(id), name(text("tt_" + toText(id))) {}

void TopConfig::fill(const Xml& file) {
    auto& topTypes = s().topTypes;
    topTypes = {};
    for (const Xml& element : file.children()) {
        auto type = make<TopInfoConfig>(toInt32(element.attr("id")));
        std::string owners = element.attr("oid");
        if (owners == "0") topTypes.push(toText(type->id), type);
        else
            for (const std::string& owner : split(owners, " "))
                if (Ref<TopInfoConfig> top = topTypes.getValue(owner)) top->children.push(toText(type->id), type);
    }
}

} // namespace qm
