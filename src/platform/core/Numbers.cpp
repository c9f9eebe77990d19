/*
 * Turns doubles, integers and texts into each other, with a result for odd input as well. Text
 * comes in through `toNumber`, which takes off blanks and one sign and then picks the hexadecimal
 * or the decimal reader. Reals go out through `Digits`, which separates digits from exponent so
 * that the caller can choose plain or scientific form; `toFixed` prints directly below 1e21. Where
 * a number of digits is asked for, `halfUp` has to run before the library rounds.
 */
#include "platform/core/Numbers.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

namespace {

constexpr double notANumber = std::numeric_limits<double>::quiet_NaN();
constexpr double infinity = std::numeric_limits<double>::infinity();

/// The low 32 bits of the number cut towards zero.
uint32_t wrap(double number) {
    // The limit lies just under 2^63, where the cast to 64 bits is still defined. Keeping the low
    // 32 bits then wraps: -1 gives 4294967295, 4294967298 gives 2. Not-a-number fails this
    // comparison and is caught by the next line.
    if (std::fabs(number) < 9.2e18) return static_cast<uint32_t>(static_cast<int64_t>(number));
    if (!std::isfinite(number)) return 0;
    // `fmod` is exact, and taking out multiples of 2^32 leaves the low 32 bits as they were, so
    // the rest fits the cast.
    return static_cast<uint32_t>(static_cast<int64_t>(std::fmod(number, 4294967296.0)));
}

std::string_view withoutBlanks(std::string_view text) {
    constexpr std::string_view blanks = " \t\n\v\f\r";
    size_t first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

double hexadecimal(std::string_view digits) {
    double result = 0;
    for (char c : digits) {
        int digit = 0;
        // Each character is read alone, so a sign has no digit behind it and fails like any other
        // stray character.
        if (std::from_chars(&c, &c + 1, digit, 16).ptr == &c) return notANumber;
        // Summed as a double, so long inputs round instead of wrapping. "1F" gives 1, then 1 * 16
        // + 15 = 31.
        result = result * 16 + digit;
    }
    return digits.empty() ? notANumber : result;
}

double decimal(std::string_view text) {
    // The library also reads "inf" and "nan", which are no numbers here.
    if (text.empty() || text.find_first_not_of("0123456789.eE+-") != std::string_view::npos || text[0] == '-')
        return notANumber;
    // `toNumber` has already taken one sign, hence the refusal of a second minus above; a second
    // plus is refused by `from_chars` itself.
    double result = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), result);
    // Catches what has the right characters in the wrong order: "1.2.3" stops after "1.2", "1e"
    // after "1".
    if (end != text.data() + text.size()) return notANumber;
    // The library reports too large and too small by the same error and leaves `result` alone, so
    // a minus in the exponent is taken as too small: "1e-400" gives 0, "1e400" infinity.
    if (error == std::errc::result_out_of_range)
        return text.find("e-") != text.npos || text.find("E-") != text.npos ? 0 : infinity;
    return error == std::errc() ? result : notANumber;
}

/// A real in shortest or rounded digits: "d.ddd" without its point, and the exponent of the first digit.
struct Digits {
    // 1234.5 is held as "12345" with exponent 3.
    std::string digits;
    int exponent;

    // A negative precision asks for the shortest digits that read back the same; otherwise it is
    // the count of digits after the first.
    explicit Digits(double positive, int precision = -1) {
        char buffer[160];
        auto written =
            precision < 0 ? std::to_chars(buffer, std::end(buffer), positive, std::chars_format::scientific)
                          : std::to_chars(buffer, std::end(buffer), positive, std::chars_format::scientific, precision);
        std::string_view text(buffer, static_cast<size_t>(written.ptr - buffer));
        size_t e = text.find('e');
        digits = text.substr(0, 1);
        // With a single digit, as in "1e+02", there is no point and `e` is 1.
        if (e > 2) digits += text.substr(2, e - 2);
        // `from_chars` accepts a minus but no plus, so the plus is stepped over.
        const char* number = text.data() + e + (text[e + 1] == '+' ? 2 : 1);
        std::from_chars(number, text.data() + text.size(), exponent);
    }
    std::string plain() const {
        // Three cases: "5" with exponent -3 gives "0.005", "12" with exponent 3 gives "1200",
        // "1234" with exponent 1 gives "12.34".
        int count = static_cast<int>(digits.size());
        if (exponent < 0) return "0." + std::string(static_cast<size_t>(-exponent - 1), '0') + digits;
        if (exponent >= count - 1) return digits + std::string(static_cast<size_t>(exponent - count + 1), '0');
        return digits.substr(0, static_cast<size_t>(exponent) + 1) + "." +
               digits.substr(static_cast<size_t>(exponent) + 1);
    }
    std::string scientific() const {
        std::string text = digits.substr(0, 1);
        if (digits.size() > 1) text += "." + digits.substr(1);
        return text + (exponent < 0 ? "e-" : "e+") + std::to_string(std::abs(exponent));
    }
};

/// The library rounds an exact half to the even digit; users expect it away from zero.
double halfUp(double positive, int decimals) {
    bool half;
    if (decimals >= 0) {
        // A double is an exact half at n decimals just when it is an odd multiple of 1 / 2^(n+1).
        // 0.125 at two decimals: 0.125 * 8 = 1, odd, so a half.
        half = std::fmod(std::ldexp(positive, decimals + 1), 2) == 1;
    } else {
        // Negative decimals round to tens, hundreds and so on: 125 at -1 leaves 5 of 10, a half.
        double unit = std::pow(10.0, -decimals);
        half = std::fmod(positive, unit) == unit / 2;
    }
    // The next larger double is no longer a half, so the library rounds it up: 0.125 becomes
    // "0.13", not "0.12".
    return half ? std::nextafter(positive, infinity) : positive;
}

std::string special(double number) {
    if (number != number) return "NaN";
    return number > 0 ? "Infinity" : "-Infinity";
}

template <class I>
std::string integerText(I number, int radix = 10) {
    // Room for the 64 digits of a 64-bit number in radix 2 and a sign.
    char buffer[72];
    return {buffer, std::to_chars(buffer, std::end(buffer), number, radix).ptr};
}

} // namespace

int32_t toInt32(double number) { return static_cast<int32_t>(wrap(number)); }
uint32_t toUint32(double number) { return wrap(number); }
int16_t toInt16(double number) { return static_cast<int16_t>(wrap(number)); }
uint16_t toUint16(double number) { return static_cast<uint16_t>(wrap(number)); }
uint8_t toUint8(double number) { return static_cast<uint8_t>(wrap(number)); }

int64_t toInt64(double number) {
    if (number != number) return 0;
    // This is 2^63, one more than the largest `int64_t`, which a double cannot hold exactly.
    // Casting from here on would be undefined.
    if (number >= 9223372036854775808.0) return std::numeric_limits<int64_t>::max();
    if (number <= -9223372036854775808.0) return std::numeric_limits<int64_t>::min();
    return static_cast<int64_t>(number);
}

double toNumber(std::string_view text) {
    text = withoutBlanks(text);
    if (text.empty()) return 0;
    // The sign goes before the prefix is looked at, so "-0x10" is -16. A blank behind the sign
    // makes it not-a-number.
    bool negative = text[0] == '-';
    if (negative || text[0] == '+') text.remove_prefix(1);
    double result;
    if (text.starts_with("0x") || text.starts_with("0X")) result = hexadecimal(text.substr(2));
    else result = text == "Infinity" ? infinity : decimal(text);
    return negative ? -result : result;
}
int32_t toInt32(std::string_view text) { return toInt32(toNumber(text)); }
uint32_t toUint32(std::string_view text) { return toUint32(toNumber(text)); }

std::string toText(double number) {
    if (!std::isfinite(number)) return special(number);
    if (number == 0) return "0";
    Digits digits(std::fabs(number));
    // 0.000001 stays plain, 1e-7 and 1e+21 do not.
    bool plain = digits.exponent >= -6 && digits.exponent < 21;
    return (number < 0 ? "-" : "") + (plain ? digits.plain() : digits.scientific());
}
std::string toText(int32_t number) { return integerText(number); }
std::string toText(uint32_t number) { return integerText(number); }
std::string toText(int64_t number) { return integerText(number); }
std::string toText(uint64_t number) { return integerText(number); }
std::string toText(int32_t number, int radix) { return integerText(number, radix); }

std::string toFixed(double number, int decimals) {
    if (!std::isfinite(number)) return special(number);
    double positive = std::fabs(number);
    if (positive >= 1e21) return toText(number);
    decimals = std::clamp(decimals, 0, 20);
    char buffer[64];
    auto written =
        std::to_chars(buffer, std::end(buffer), halfUp(positive, decimals), std::chars_format::fixed, decimals);
    std::string text(buffer, written.ptr);
    // A value rounded to nothing loses its minus: -0.001 at two decimals is "0.00".
    bool zero = text.find_first_not_of("0.") == std::string::npos;
    return number < 0 && !zero ? "-" + text : text;
}

std::string toPrecision(double number, int count) {
    if (!std::isfinite(number)) return special(number);
    count = std::clamp(count, 1, 21);
    double positive = std::fabs(number);
    // The exponent turns significant digits into decimals: 123.45 at four digits has exponent 2,
    // so the half is looked for at one decimal.
    int exponent = Digits(positive).exponent;
    Digits digits(halfUp(positive, count - 1 - exponent), count - 1);
    // Decided by the exponent after rounding: 99.9 at two digits has become 1.0e+2 and is no
    // longer plain.
    bool plain = digits.exponent >= -6 && digits.exponent < count;
    return (number < 0 ? "-" : "") + (plain ? digits.plain() : digits.scientific());
}

std::string toExponential(double number, int decimals) {
    if (!std::isfinite(number)) return special(number);
    decimals = std::clamp(decimals, 0, 20);
    double positive = std::fabs(number);
    int exponent = Digits(positive).exponent;
    return (number < 0 ? "-" : "") + Digits(halfUp(positive, decimals - exponent), decimals).scientific();
}

bool isTrue(double number) { return number != 0 && number == number; }
bool isTrue(std::string_view text) { return !text.empty(); }
