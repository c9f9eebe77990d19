#pragma once
#include "sample/World.h"

namespace qm::sample {

/// Figures at the beginning of the present month, week and day, for the rankings of these periods.
struct Periods {
    using Figures = std::vector<int32_t>;

    /// Restarts the periods that have ended since the last call.
    void begin(const World& world, const Function<Figures()>& now);
    /// Returns a figure's growth within a period of the rankings' table. For "all times" that is the whole figure.
    int32_t gain(int32_t period, size_t figure, int32_t now) const;
    LASTS(began_, had_)

private:
    double began_[3] = {}; // server time at which the month, week and day began
    Figures had_[3];       // the figures at these times
};

} // namespace qm::sample
