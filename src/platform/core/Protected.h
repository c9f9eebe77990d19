#pragma once
#include <cstdint>

/// Holders of one number each.
struct ProtectedInt {
    int32_t value = 0;
};
struct ProtectedUint {
    uint32_t value = 0;
};
struct ProtectedNumber {
    double value = 0;
};
