/*
 * Appends the name attribute of each child element, in file order.
 */
#include "config/EffectConfig.h"

#include "platform/data/Xml.h"

namespace qm {

void EffectConfig::fill(const Xml& file) {
    for (const Xml& element : file.children()) s().effects.push_back(element.attr("name"));
}

} // namespace qm
