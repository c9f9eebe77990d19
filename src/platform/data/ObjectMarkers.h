#pragma once
#include <cstdint>

/// The first byte of each value, and the limits that both directions keep.
namespace objectCodec {
enum Marker : uint8_t {
    undefined = 0x00,
    null = 0x01,
    no = 0x02,
    yes = 0x03,
    integer = 0x04,
    real = 0x05,
    text = 0x06,
    list = 0x09,
    object = 0x0A,
    bytes = 0x0C,
};
constexpr int deepest = 64;
constexpr uint32_t highestU29 = 0x1FFFFFFF;
} // namespace objectCodec
