#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace qm {

/// Durations and moments as numbers and as texts in the player's language. Moments are milliseconds since 1970, shown
/// and read in local time. A negative duration counts as none.
struct DateUtil {
    static constexpr int32_t DATE = 1, HOURS = 2, MINUTES = 3, SECONDS = 4;
    static constexpr double DAY = 86'400'000; // ms

    struct Split {
        int32_t day = 0, hours = 0, minutes = 0, scends = 0;
    };

    static double parseToMs(double time, int32_t unit = DATE);
    /// With `dontGetDay` the hours are not wrapped at 24.
    static Split parseDate(double ms, bool dontGetDay = false);

    /// What `time` is depends on the format:
    /// 0 duration in seconds  "1 hour 0 minutes 5 seconds", from the largest unit that is not 0
    /// 1 moment               the date
    /// 2 duration in ms       "101:40", hours and minutes
    /// 3 moment               "2014-7-5 09:05"
    /// 4 duration in ms       its largest unit alone; at least a minute
    /// 5 duration in ms       "01:05", minutes and seconds
    static std::string formatTime(double time, int32_t format = 0);
    /// What is left of an item's time: days, hours or minutes, or that it has run out.
    static std::string timeToLastDate(double ms);

    /// "2014-1-31 18:30:00" as a moment. A date alone means its midnight.
    static double str2Time(std::string_view text);
};

} // namespace qm
