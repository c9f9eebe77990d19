#pragma once
#include "mvc/ui/mobileMain/DiscountPriceMobile.h"

namespace qm {

/// Both lobbies show prices alike.
using DiscountPrice = DiscountPriceMobile;

} // namespace qm
