/*
 * Turns durations and moments into numbers and into texts for the player, and reads a written date
 * back into a moment. A duration to be shown first passes wholeSeconds, where a negative one
 * becomes 0, and is then divided into units whose names come from lang. Moments go through
 * Calendar in both directions. Nothing is kept between calls.
 */
#include "util/DateUtil.h"

#include "config/LanManager.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"
#include "platform/services/Calendar.h"

#include <algorithm>

namespace qm {

namespace {

int64_t wholeSeconds(double ms) { return std::max<int64_t>(0, toInt64(ms / 1000)); }
std::string padded(int64_t number) { return (number < 10 ? "0" : "") + toText(number); }
std::string counted(int64_t number, std::string_view unit) { return toText(number) + lang(unit); }

std::string allUnits(const DateUtil::Split& time) {
    std::string text;
    // Once a larger unit is written, the smaller ones follow even at zero, and the seconds are
    // written in any case: 3605 seconds give 1 hour, 0 minutes and 5 seconds.
    if (time.day > 0) text += counted(time.day, "day");
    if (!text.empty() || time.hours > 0) text += counted(time.hours, "hour");
    if (!text.empty() || time.minutes > 0) text += counted(time.minutes, "minute");
    return text + counted(time.scends, "second");
}

std::string largestUnit(const DateUtil::Split& time) {
    if (time.day > 0) return counted(time.day, "day");
    if (time.hours > 0) return counted(time.hours, "hour");
    // Less than a minute still counts as 1, but further seconds are not rounded up: 119 seconds
    // give 1 minute.
    return counted(std::max(time.minutes, 1), "minute");
}

} // namespace

double DateUtil::parseToMs(double time, int32_t unit) {
    switch (unit) {
    case DATE: return time * DAY;
    case HOURS: return time * 3'600'000;
    case MINUTES: return time * 60'000;
    case SECONDS: return time * 1'000;
    default: return 0;
    }
}

DateUtil::Split DateUtil::parseDate(double ms, bool dontGetDay) {
    int64_t seconds = wholeSeconds(ms), hours = seconds / 3600;
    // Capped before narrowing, since a huge duration can have more hours or days than 32 bits
    // hold.
    auto part = [](int64_t number) { return static_cast<int32_t>(std::min<int64_t>(number, INT32_MAX)); };
    // 90,000 seconds are 25 hours: day 1 and hour 1, or day 0 and hour 25 with dontGetDay.
    return {dontGetDay ? 0 : part(hours / 24), part(dontGetDay ? hours : hours % 24), part(seconds / 60 % 60),
            part(seconds % 60)};
}

std::string DateUtil::formatTime(double time, int32_t format) {
    switch (format) {
    case 0: return allUnits(parseDate(time * 1000));
    case 1: {
        Calendar date = Calendar::local(time);
        return lang("yearMonthDay", date.year, date.month, date.day);
    }
    case 2: return padded(wholeSeconds(time) / 3600) + ":" + padded(wholeSeconds(time) / 60 % 60);
    case 3: {
        Calendar date = Calendar::local(time);
        return toText(date.year) + "-" + toText(date.month) + "-" + toText(date.day) + " " + padded(date.hour) + ":" +
               padded(date.minute);
    }
    case 4: return largestUnit(parseDate(time));
    // The minutes do not wrap at 60: 3,665,000 ms give "61:05".
    case 5: return padded(wholeSeconds(time) / 60) + ":" + padded(wholeSeconds(time) % 60);
    default: return "";
    }
}

std::string DateUtil::timeToLastDate(double ms) {
    int64_t seconds = wholeSeconds(ms);
    if (seconds == 0) return lang("out_date");
    if (seconds >= 86'400) return counted(seconds / 86'400, "day");
    if (seconds >= 3'600) return counted(seconds / 3'600, "hour");
    // Rounded up, unlike the days and hours above: 61 seconds give 2 minutes, and 1 second gives
    // 1.
    return counted((seconds + 59) / 60, "minute");
}

double DateUtil::str2Time(std::string_view text) {
    std::vector<std::string> halves = split(text, " ");
    // Makes halves[1] exist for a date without a time; number then answers 0 for each part beyond
    // the end of its list.
    halves.resize(2);
    std::vector<std::string> date = split(halves[0], "-"), time = split(halves[1], ":");
    auto number = [](const std::vector<std::string>& parts, size_t index) {
        return index < parts.size() ? std::clamp(toInt32(parts[index]), -1'000'000, 1'000'000) : 0;
    };
    return Calendar::fromLocal(number(date, 0), number(date, 1), number(date, 2), number(time, 0), number(time, 1),
                               number(time, 2));
}

} // namespace qm
