/*
 * Reads the recommended weapons and map from the v attributes of named elements.
 */
#include "config/AnnouncementConfig.h"

#include "platform/data/Xml.h"

namespace qm {

void AnnouncementConfig::fill(const Xml& file) {
    auto value = [&file](std::string_view name) { return file.child(name).attr("v"); };
    // Filled by position, so the order must match the members of Statics.
    s() = {value("gun_init"), value("gun_free"), value("gun_evil"), value("map")};
}

} // namespace qm
