#pragma once
#include <array>
#include <cstdint>

/// An effect on the picture of an object and its descendants. To change one, pass a new list to `setFilters`.
struct Filter {
    enum class Kind { colours, glow, shadow };

    /// Four rows for the new red, green, blue and alpha. Each has factors of the old red, green, blue and alpha, and an
    /// offset from -255 to 255.
    static Filter colours(const std::array<float, 20>& rows);
    static Filter glow(uint32_t rgb, double alpha = 1, double blurX = 6, double blurY = 6, double strength = 2);
    /// `angle` in degrees, 0 to the right, 90 down.
    static Filter shadow(double distance = 4, double angle = 45, uint32_t rgb = 0, double alpha = 1, double blurX = 4,
                         double blurY = 4, double strength = 1);

    Kind kind = Kind::colours;
    std::array<float, 20> rows{};
    uint32_t rgb = 0;
    double alpha = 1, blurX = 0, blurY = 0, strength = 1, distance = 0, angle = 0;
    bool operator==(const Filter&) const = default;
};
