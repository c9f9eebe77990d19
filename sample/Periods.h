#pragma once
#include "sample/World.h"

namespace qm::sample {

/// Statistics of a player or clan at the beginning of the present month, week and day. Rankings of these periods
/// compare what was gained since then.
struct Periods {
    using Figures = std::vector<int32_t>;

    /// Restarts the periods that have ended since the last call.
    void begin(const World& world, const Function<Figures()>& now);
    /// Returns how much a statistic has grown within a period of the rankings' table; for "all times", its whole value.
    int32_t gain(int32_t period, size_t figure, int32_t now) const;
    LASTS(began_, had_)

private:
    double began_[3] = {}; // server time at which the month, week and day began
    Figures had_[3];       // the statistics at these times
};

} // namespace qm::sample
