#pragma once
#include "platform/display/tree/Filter.h"

namespace qm {

/// Greys out disabled controls.
inline constexpr Filter GREY_FILTER{.rows = {0.3086F, 0.6094F, 0.0820F, 0, 0, //
                                             0.3086F, 0.6094F, 0.0820F, 0, 0, //
                                             0.3086F, 0.6094F, 0.0820F, 0, 0, //
                                             0,       0,       0,       1, 0}};

} // namespace qm
