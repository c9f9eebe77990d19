/*
 * Checks how numbers change into integers and texts and back. Most tests walk a table of inputs
 * with the expected results and print the input when a row fails, so a new case is usually one
 * more row. The conversions lean on each other: a text goes to a 32-bit integer through the same
 * wrapping as a double, and a written double has to read back as the same number.
 */
#include "platform/core/Numbers.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

namespace {

constexpr double nan = std::numeric_limits<double>::quiet_NaN();
constexpr double inf = std::numeric_limits<double>::infinity();

// Fractions are cut towards zero, then the low bits are kept: 65535.5 becomes 65535, whose low 16
// bits are -1 as int16 and whose low 8 bits are 255. The sum of 2^70 and 2^20 still fits a double
// exactly, and since 2^70 is a multiple of 2^32 only 2^20 remains. NaN and the infinities give 0.
TEST(Numbers, DoublesAreTruncatedAndWrappedToIntegers) {
    struct {
        double number;
        int32_t int32;
        uint32_t uint32;
        int16_t int16;
        uint8_t uint8;
    } cases[] = {
        {2.9, 2, 2, 2, 2},
        {-2.9, -2, 4294967294u, -2, 254},
        {4294967296.0 + 5, 5, 5, 5, 5},
        {2147483648.0, INT32_MIN, 2147483648u, 0, 0},
        {-2147483649.0, INT32_MAX, 2147483647u, -1, 255},
        {65535 + 0.5, 65535, 65535, -1, 255},
        {1e300, 0, 0, 0, 0},
        {std::ldexp(1, 70) + std::ldexp(1, 20), 1 << 20, 1 << 20, 0, 0},
        {nan, 0, 0, 0, 0},
        {inf, 0, 0, 0, 0},
        {-inf, 0, 0, 0, 0},
    };
    for (auto& c : cases) {
        EXPECT_EQ(toInt32(c.number), c.int32) << c.number;
        EXPECT_EQ(toUint32(c.number), c.uint32) << c.number;
        EXPECT_EQ(toInt16(c.number), c.int16) << c.number;
        EXPECT_EQ(toUint8(c.number), c.uint8) << c.number;
    }
    // The 64-bit conversion stops at the ends of its range instead of wrapping.
    EXPECT_EQ(toInt64(1e30), INT64_MAX);
    EXPECT_EQ(toInt64(-1e30), INT64_MIN);
}

TEST(Numbers, TextsAreParsed) {
    struct {
        const char* text;
        double number;
        int32_t int32;
    } cases[] = {
        {"", 0, 0},
        {"  \n", 0, 0},
        {" 12 ", 12, 12},
        {"2.5", 2.5, 2},
        {"-2.5", -2.5, -2},
        {".5", .5, 0},
        {"5.", 5, 5},
        {"+7", 7, 7},
        {"1e3", 1e3, 1000},
        {"0x1F", 31, 31},
        {"-0xff", -255, -255},
        {"0x", nan, 0},
        {"0x1G", nan, 0},
        {"12a", nan, 0},
        {"1 2", nan, 0},
        {"--1", nan, 0},
        {"-", nan, 0},
        {"1e", nan, 0},
        {"nan", nan, 0},
        {"inf", nan, 0},
        {"Infinity", inf, 0},
        {"1e999", inf, 0},
        {"1e-999", 0, 0},
        {"4294967297", 4294967297.0, 1},
        {"0xFFFFFFFF", 4294967295.0, -1},
    };
    for (auto& c : cases) {
        double number = toNumber(c.text);
        // NaN is unequal to itself, so a row that expects it needs the second condition.
        EXPECT_TRUE(number == c.number || (std::isnan(number) && std::isnan(c.number))) << c.text << " " << number;
        // The integer follows from the parsed number: "4294967297" is 2^32 + 1 and wraps to 1,
        // while a text that gives NaN or infinity becomes 0.
        EXPECT_EQ(toInt32(c.text), c.int32) << c.text;
    }
}

TEST(Numbers, DoublesAreWrittenAsShortTexts) {
    struct {
        double number;
        const char* text;
    } cases[] = {
        {0, "0"},
        {-0.0, "0"},
        {100000, "100000"},
        {0.07, "0.07"},
        {0.1 + 0.2, "0.30000000000000004"},
        {-1.5, "-1.5"},
        {1e-6, "0.000001"},
        {1.25e-7, "1.25e-7"},
        {1e20, "100000000000000000000"},
        {1e21, "1e+21"},
        {1234567.125, "1234567.125"},
        {5e-324, "5e-324"},
        {nan, "NaN"},
        {-inf, "-Infinity"},
    };
    for (auto& c : cases) {
        EXPECT_EQ(toText(c.number), c.text);
        // The comparison with itself leaves out NaN, which could not equal its copy. Negative zero
        // may stay in, as it is written "0" and 0 equals -0.0.
        if (c.number == c.number) { EXPECT_EQ(toNumber(c.text), c.number); }
    }
    EXPECT_EQ(toText(255, 16), "ff");
    EXPECT_EQ(toText(UINT64_MAX), "18446744073709551615");
    EXPECT_EQ(toText(true), "true");
}

// 0.125 is exact in binary and its tie goes up to 0.13. Rounding comes before the choice of form:
// 9.99 with two digits becomes 10 and stays plain, while 25 with one digit becomes 3e+1, because
// the single digit does not reach the units.
TEST(Numbers, ToFixedAndToPrecisionRound) {
    struct {
        std::string result;
        const char* text;
    } cases[] = {
        {toFixed(2.5, 0), "3"},
        {toFixed(0.125, 2), "0.13"},
        {toFixed(1.005, 2), "1.00"}, // lies below the half
        {toFixed(1234.5678, 2), "1234.57"},
        {toFixed(-0.001, 2), "0.00"},
        {toFixed(3, 2), "3.00"},
        {toFixed(1e21, 2), "1e+21"},
        {toPrecision(123.456, 4), "123.5"},
        {toPrecision(25, 1), "3e+1"},
        {toPrecision(0.000001, 2), "0.0000010"},
        {toPrecision(1234567, 2), "1.2e+6"},
        {toPrecision(9.99, 2), "10"},
        {toPrecision(0, 3), "0.00"},
        {toExponential(12345, 2), "1.23e+4"},
        {toExponential(0.5, 0), "5e-1"},
        {toFixed(nan, 2), "NaN"},
    };
    for (auto& c : cases) EXPECT_EQ(c.result, c.text);
}

} // namespace
