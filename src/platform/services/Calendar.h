#pragma once
#include <cstdint>

/// A moment as people write it. Moments are milliseconds since 1970.
struct Calendar {
    int year = 1970;
    int month = 1; // 1 to 12
    int day = 1;
    int weekday = 4; // 0 is Sunday
    int hour = 0;
    int minute = 0;
    int second = 0;
    int millisecond = 0;

    static Calendar local(double ms);
    static Calendar utc(double ms);

    /// Fields out of range roll over: day 0 is the last of the month before.
    static double fromLocal(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static double fromUtc(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
};
