/*
 * Converts between milliseconds since 1970 and calendar fields by the C library. `read` and
 * `write` do the work, and the conversion function passed in decides between local time and UTC.
 */
#include "platform/services/Calendar.h"

#include "platform/core/Numbers.h"

#include <cmath>
#include <ctime>

namespace {

Calendar read(double ms, std::tm* (*convert)(const std::time_t*, std::tm*)) {
    int64_t whole = toInt64(std::floor(ms));
    // C++ remainders take the sign of the dividend, so times before 1970 need a correction. -1 ms
    // gives millisecond 999 and second -1, which is 23:59:59.999 on 31 December 1969.
    int64_t millisecond = (whole % 1000 + 1000) % 1000;
    std::time_t seconds = whole / 1000 - (whole % 1000 < 0);
    std::tm t{};
    // A time that can't be converted gives the default fields, the start of 1970.
    if (!convert(&seconds, &t)) return {};
    return {t.tm_year + 1900, t.tm_mon + 1, t.tm_mday, t.tm_wday,
            t.tm_hour,        t.tm_min,     t.tm_sec,  static_cast<int>(millisecond)};
}

double write(int year, int month, int day, int hour, int minute, int second, std::time_t (*convert)(std::tm*)) {
    std::tm t{};
    // `tm` counts years from 1900 and months from 0.
    t.tm_year = year - 1900;
    t.tm_mon = month - 1;
    t.tm_mday = day;
    t.tm_hour = hour;
    t.tm_min = minute;
    t.tm_sec = second;
    t.tm_isdst = -1; // summer time as the date says
    return static_cast<double>(convert(&t)) * 1000;
}

} // namespace

Calendar Calendar::local(double ms) { return read(ms, localtime_r); }
Calendar Calendar::utc(double ms) { return read(ms, gmtime_r); }

double Calendar::fromLocal(int year, int month, int day, int hour, int minute, int second) {
    return write(year, month, day, hour, minute, second, std::mktime);
}
double Calendar::fromUtc(int year, int month, int day, int hour, int minute, int second) {
    return write(year, month, day, hour, minute, second, timegm);
}
