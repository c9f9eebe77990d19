/*
 * Splits one attribute at "#" into the list of reasons, replacing the earlier list.
 */
#include "config/ComplaintConfig.h"

#include "platform/core/Text.h"
#include "platform/data/Xml.h"

namespace qm {

void ComplaintConfig::fill(const Xml& file) { s().comp_reasons = split(file.child("fengjinliyou").attr("value"), "#"); }

} // namespace qm
