#pragma once
#include "sample/World.h"

namespace qm::sample {

/// Statistics of a player or clan at the beginning of the present month, week and day. From them, rankings compute what
/// was gained since.
struct Periods {
    using Figures = std::vector<int32_t>;

    /// Restarts the periods that have ended since the last call.
    void begin(const World& world, const Function<Figures()>& now);
    /// Returns by how much a statistic has grown in a period, or its whole value `now` for "all times". `period`: id in
    /// the table of rankings.
    int32_t gain(int32_t period, size_t figure, int32_t now) const;
    LASTS(began_, had_)

private:
    double began_[3] = {}; // server time at which the month, week and day began
    Figures had_[3];       // the statistics at the times in `began_`
};

} // namespace qm::sample
