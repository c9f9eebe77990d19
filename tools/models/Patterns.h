#pragma once
#include "tools/models/Painting.h"

#include <map>
#include <string_view>
#include <utility>
#include <vector>

// What patterns of surfaces share.

/// The colour at a point of the picture, for what is to be of the colour `base`.
using Pattern = Ink (*)(double u, double v, const Ink& base);
using Patterns = std::map<std::string_view, Pattern>;
extern const Patterns streetPatterns; // of shops, houses and walls in a street
extern const Patterns sitePatterns;   // of a building site
extern const Patterns townPatterns;   // of a town in the desert

constexpr int SURFACE_SIZE = 512;

/// Where a point lies in a grid of cells.
struct Cell {
    int x, y;
    double u, v;                                     // within it
    double edge(double width, double height) const { // to the nearest border, in parts of the picture
        return std::min(std::min(u, 1 - u) * width, std::min(v, 1 - v) * height);
    }
};
inline Cell cellAt(double u, double v, int columns, int rows) {
    double x = u * columns, y = v * rows;
    return {static_cast<int>(std::floor(x)), static_cast<int>(std::floor(y)), x - std::floor(x), y - std::floor(y)};
}

/// Fine unevenness that everything has.
inline double grain(double u, double v, double strength) {
    return 1 + strength *
                   (0.6 * clouds(u * 8, v * 8, 3, 4, 8) +
                    0.4 * (chance(static_cast<int>(u * SURFACE_SIZE), static_cast<int>(v * SURFACE_SIZE), 9) * 2 - 1));
}

/// From a point to the line between two others.
inline double farFrom(double x, double y, double ax, double ay, double bx, double by) {
    const double dx = bx - ax, dy = by - ay, along = ((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy);
    const double part = std::clamp(along, 0.0, 1.0);
    return std::hypot(x - ax - part * dx, y - ay - part * dy);
}

/// What is drawn or bent: each stroke runs from point to point, in hundredths of the picture.
using Strokes = std::vector<std::vector<std::pair<int, int>>>;
extern const Strokes catStrokes; // it sits
inline double farFrom(const Strokes& strokes, double u, double v) {
    double far = 1;
    for (const auto& stroke : strokes)
        for (size_t i = 1; i < stroke.size(); ++i) {
            const auto& [ax, ay] = stroke[i - 1];
            const auto& [bx, by] = stroke[i];
            far = std::min(far, farFrom(u, v, ax / 100.0, ay / 100.0, bx / 100.0, by / 100.0));
        }
    return far;
}
