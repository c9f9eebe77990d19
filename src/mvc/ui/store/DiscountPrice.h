#pragma once
#include "mvc/ui/mobileMain/DiscountPriceMobile.h"

namespace qm {

/// The desktop lobby shows prices by the same class as the mobile one.
using DiscountPrice = DiscountPriceMobile;

} // namespace qm
