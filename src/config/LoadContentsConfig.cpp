/*
 * Appends each child element's text to the worker's hints, clearing nothing first.
 */
#include "config/LoadContentsConfig.h"

#include "platform/data/Xml.h"

namespace qm {

void LoadContentsConfig::fill(const Xml& file) {
    for (const Xml& element : file.children()) instance().contents.push_back(element.text());
}

} // namespace qm
