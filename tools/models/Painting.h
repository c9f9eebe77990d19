#pragma once
#include "platform/gpu/Bitmap.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

// Pictures computed point by point: patterns, smoke, light. They are the same each time, even where they look random.

struct Ink {
    double r = 0, g = 0, b = 0, a = 1; // 0 to 1, not premultiplied; `argb` clamps higher values

    static Ink of(uint32_t rgb, double alpha = 1) {
        return {(rgb >> 16 & 0xFF) / 255.0, (rgb >> 8 & 0xFF) / 255.0, (rgb & 0xFF) / 255.0, alpha};
    }
    Ink operator*(double light) const { return {r * light, g * light, b * light, a}; }
    Ink faded(double alpha) const { return {r, g, b, a * alpha}; }
    uint32_t argb() const;
};
Ink mix(const Ink& from, const Ink& to, double part);
/// Alpha blending: `ground` with the more or less transparent colour `over` on top.
Ink lay(const Ink& ground, const Ink& over);

/// Smoothstep: 0 up to `from`, 1 from `to` on. It falls instead when `from` is above `to`.
inline double rise(double from, double to, double x) {
    double part = std::clamp((x - from) / (to - from), 0.0, 1.0);
    return part * part * (3 - 2 * part);
}
/// 1 within `radius`, fading to 0 over the distance `soft` around it.
inline double disc(double distance, double radius, double soft) { return rise(radius + soft, radius, distance); }
/// How much a line covers at this distance from its middle, 0 to 1.
inline double line(double distance, double width, double soft) { return disc(std::abs(distance), width / 2, soft); }

/// Distance of the point (x, y) from the segment between a and b.
inline double farFrom(double x, double y, double ax, double ay, double bx, double by) {
    const double dx = bx - ax, dy = by - ay, along = ((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy);
    const double part = std::clamp(along, 0.0, 1.0);
    return std::hypot(x - ax - part * dx, y - ay - part * dy);
}

/// How deep a point lies inside a five-pointed star that points up; negative outside.
double insideStar(double x, double y, double outer, double inner);

/// Smooth noise, -1 to 1. It repeats every `period` units of x and y; 0: never.
double noise(double x, double y, double z = 0, int period = 0);
/// Several layers of `noise`, each twice as fine and half as strong; about -1 to 1.
double clouds(double x, double y, double z = 0, int layers = 5, int period = 0);
/// A fixed random number for each triple, 0 to below 1.
double chance(int x, int y = 0, int z = 0);

/// `at(u, v)` gives the colour of each pixel's middle; u and v run from (0, 0) at the top left to (1, 1).
template <class At>
Pixels painted(int width, int height, At&& at) {
    Pixels pixels{width, height, std::vector<uint32_t>(static_cast<size_t>(width) * static_cast<size_t>(height))};
    uint32_t* next = pixels.argb.data();
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) *next++ = at((x + 0.5) / width, (y + 0.5) / height).argb();
    return pixels;
}
