#pragma once

namespace qm {

struct Price;

/// Tells the player by a toast that he can't pay `price`. If the price is in paid currency, offers to recharge instead.
void tellShortage(const Price& price);

} // namespace qm
