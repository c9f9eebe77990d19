/*
 * Takes a snapshot of the statistics whenever a month, week or day begins; a gain is the present
 * value minus that snapshot.
 */
#include "sample/Periods.h"

#include "sample/People.h"

namespace qm::sample {

void Periods::begin(const World& world, const Function<Figures()>& now) {
    const double beginnings[] = {firstOfMonth(world), monday(world), midnight(world)};
    for (size_t i = 0; i < std::size(beginnings); ++i)
        if (std::exchange(began_[i], beginnings[i]) != beginnings[i]) had_[i] = now();
}

int32_t Periods::gain(int32_t period, size_t figure, int32_t now) const {
    constexpr int32_t month = 2;
    // Ids 2, 3 and 4 select month, week and day; other ids return the whole value.
    if (period < month || period >= month + std::ssize(had_)) return now;
    const Figures& had = had_[period - month];
    return figure < had.size() ? std::max(0, now - had[figure]) : 0;
}

} // namespace qm::sample
