/*
 * Derives a competition's daily start from its first moment.
 */
#include "config/race/RaceInfoConfig.h"

namespace qm {

RECORD_TABLE(RaceInfoVO)

double RaceInfoVO::bgTime() const {
    std::vector<std::string> time = split(split(sjfwArray().get(0), " ").back(), ":");
    double seconds = 0;
    // "2014-1-31 20:30:00" gives 20 * 3600 + 30 * 60 = 73800 seconds.
    for (size_t i = 0, unit = 3600; i < 3 && i < time.size(); ++i, unit /= 60)
        seconds += double(toInt32(time[i])) * double(unit);
    return seconds * 1000;
}

} // namespace qm
