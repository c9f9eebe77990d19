/*
 * Appends each entry's text and interval to the worker's list, keeping those already there.
 */
#include "config/SysmsgConfig.h"

#include "platform/core/Numbers.h"
#include "platform/data/Xml.h"

namespace qm {

void SysmsgConfig::fill(const Xml& file) {
    for (const Xml& entry : file.children())
        s().msgs.push_back({entry.attr("content"), toInt32(entry.attr("interval"))});
}

} // namespace qm
