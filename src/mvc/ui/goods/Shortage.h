#pragma once

namespace qm {

struct Price;

/// Tells the player that he can't pay that: a toast, or the way to recharge.
void tellShortage(const Price& price);

} // namespace qm
