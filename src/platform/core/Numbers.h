#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

/// The one set of rules by which numbers and texts become each other, defined for every input.

// Cut towards zero and wrapped to the width; not-a-number and infinity give 0.
int32_t toInt32(double number);
uint32_t toUint32(double number);
int16_t toInt16(double number);
uint16_t toUint16(double number);
uint8_t toUint8(double number);
int64_t toInt64(double number); // held at the ends of the range instead of wrapped

/// Blanks around are ignored, "" is 0, "0x1F" is 31, anything left over is not-a-number ("12a").
double toNumber(std::string_view text);
/// Through `toNumber`: "2.5" is 2, "12a" is 0.
int32_t toInt32(std::string_view text);
uint32_t toUint32(std::string_view text);

/// Shortest digits that read back the same; no exponent from 1e-6 up to 1e21, no ".0".
std::string toText(double number);
std::string toText(int32_t number);
std::string toText(uint32_t number);
std::string toText(int64_t number);
std::string toText(uint64_t number);
/// Flags only: a pointer would turn into one unasked.
template <std::same_as<bool> Flag>
std::string toText(Flag flag) {
    return flag ? "true" : "false";
}
std::string toText(int32_t number, int radix); // digits and small letters

std::string toFixed(double number, int decimals);
std::string toPrecision(double number, int digits);
std::string toExponential(double number, int decimals);

/// False for 0 and not-a-number.
bool isTrue(double number);
/// False for "".
bool isTrue(std::string_view text);
