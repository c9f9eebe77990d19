#pragma once
#include "platform/core/Ref.h"

#include <string>

namespace qm {

class CommodityVO;

/// The name of goods that competitions give, with how many, or for how many days, -1 being for ever.
std::string prizeName(const CommodityVO& goods, double amount);

} // namespace qm
