/*
 * Checks how DateUtil writes durations and moments as text and reads moments back. The wording
 * comes from LanManager, which the fixture fills with short labels before each test, so that the
 * expected texts show the units plainly. Moments are built with Calendar in local time, which
 * keeps the results independent of the machine's time zone.
 */
#include "util/DateUtil.h"

#include "config/LanManager.h"
#include "platform/services/Calendar.h"

#include <gtest/gtest.h>

using namespace qm;

class DateUtilTest : public testing::Test {
protected:
    void SetUp() override {
        LanManager::instance().setText(Value::record({{"day", "d"},
                                                      {"hour", "h"},
                                                      {"minute", "m"},
                                                      {"second", "s"},
                                                      {"yearMonthDay", "{0}y{1}m{2}"},
                                                      {"out_date", "over"}}));
    }
};

TEST_F(DateUtilTest, WritesTimesInEachFormat) {
    double moment = Calendar::fromLocal(2014, 7, 5, 9, 5, 59);
    // Format 0 takes seconds, the others milliseconds. In format 2 the hours run past a day,
    // 366,000 s being 101:40, and in format 5 the minutes run past an hour.
    struct {
        double time;
        int32_t format;
        const char* text;
    } cases[] = {
        {3605, 0, "1h0m5s"},
        {90'000, 0, "1d1h0m0s"},
        {59, 0, "59s"},
        {60, 0, "1m0s"},
        {moment, 1, "2014y7m5"},
        {5'400'000, 2, "01:30"},
        {366'000'000, 2, "101:40"},
        {moment, 3, "2014-7-5 09:05"},
        {30'000, 4, "1m"},
        {7'200'000, 4, "2h"},
        {200'000'000, 4, "2d"},
        {65'000, 5, "01:05"},
        {6'000'000, 5, "100:00"},
        {-1, 5, "00:00"},
        {1, 7, ""},
    };
    for (auto& c : cases) EXPECT_EQ(DateUtil::formatTime(c.time, c.format), c.text) << c.time << " as " << c.format;
}

TEST_F(DateUtilTest, TimeLeftIsToldInTheLargestFittingUnit) {
    // Minutes are rounded up, so 61 s is 2m and one second short of an hour is 60m. Hours are
    // rounded down: one second short of a day is 23h. Below a full second the time is over.
    std::pair<double, const char*> cases[] = {{999, "over"},       {-5, "over"},           {1000, "1m"},
                                              {61'000, "2m"},      {3'599'000, "60m"},     {3'600'000, "1h"},
                                              {86'399'000, "23h"}, {2 * 86'400'000., "2d"}};
    for (auto [ms, text] : cases) EXPECT_EQ(DateUtil::timeToLastDate(ms), text) << ms;
}

TEST_F(DateUtilTest, HoursMayStandForDays) {
    EXPECT_EQ(DateUtil::parseDate(90'000'000).hours, 1);
    // 90,000,000 ms are 25 hours: either one day and one hour, or 25 hours with the day left at 0.
    EXPECT_EQ(DateUtil::parseDate(90'000'000, true).hours, 25);
    EXPECT_EQ(DateUtil::parseDate(90'000'000, true).day, 0);
}

TEST_F(DateUtilTest, ReadsMomentsOfTables) {
    EXPECT_EQ(DateUtil::str2Time("2014-1-31 18:30:05"), Calendar::fromLocal(2014, 1, 31, 18, 30, 5));
    // Month 13 runs over into January of the next year.
    EXPECT_EQ(DateUtil::str2Time("2014-13-1 0:0:0"), Calendar::fromLocal(2015, 1, 1));
    EXPECT_EQ(DateUtil::str2Time("2014-2-3"), Calendar::fromLocal(2014, 2, 3));
    // A part that is not a number counts as 0, without spoiling the parts after it.
    EXPECT_EQ(DateUtil::str2Time("2014-02-03 x:08:1"), Calendar::fromLocal(2014, 2, 3, 0, 8, 1));
    // These only must not overflow.
    DateUtil::str2Time("99999999999-2147483648--2147483648 -:-:-");
    for (double moment : {-1e300, 1e300}) DateUtil::formatTime(moment, 3);
}
