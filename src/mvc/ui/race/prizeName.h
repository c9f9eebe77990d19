#pragma once
#include "platform/core/Ref.h"

#include <string>

namespace qm {

class CommodityVO;

/// Returns the name of a prize with its `amount`: the number of pieces for props, else the number of days, where -1
/// means for ever.
std::string prizeName(const CommodityVO& goods, double amount);

} // namespace qm
