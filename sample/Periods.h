#pragma once
#include "sample/World.h"

namespace qm::sample {

/// Figures at the beginning of the present month, week and day, for the rankings of these periods.
struct Periods {
    using Figures = std::vector<int32_t>;

    /// Restarts the periods that have ended since the last call.
    void begin(const World& world, const Function<Figures()>& now);
    /// Growth of a figure within a period of the rankings' table; the whole figure over all times.
    int32_t gain(int32_t period, size_t figure, int32_t now) const;
    LASTS(began_, had_)

private:
    double began_[3] = {}; // month, week, day: server time
    Figures had_[3];
};

} // namespace qm::sample
