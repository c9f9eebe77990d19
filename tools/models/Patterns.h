#pragma once
#include "tools/models/Painting.h"

#include <map>
#include <string_view>
#include <utility>
#include <vector>

// The computed textures of map surfaces, and the helpers that they share.

/// The colour at a point of a surface whose main colour is `base`.
using Pattern = Ink (*)(double u, double v, const Ink& base);
using Patterns = std::map<std::string_view, Pattern>;
extern const Patterns streetPatterns; // shops, houses and walls in a street
extern const Patterns sitePatterns;   // a building site
extern const Patterns townPatterns;   // a town in the desert
extern const Patterns portPatterns;   // containers, docks and quays

Ink metal(double u, double v, const Ink& base); // corrugated metal, as on containers

constexpr int SURFACE_SIZE = 512;

/// Where a point lies in a grid of cells.
struct Cell {
    int x, y;
    double u, v;                                     // position in the cell, 0 to 1
    double edge(double width, double height) const { // distance to the nearest border of a cell of this size
        return std::min(std::min(u, 1 - u) * width, std::min(v, 1 - v) * height);
    }
};
inline Cell cellAt(double u, double v, int columns, int rows) {
    double x = u * columns, y = v * rows;
    return {static_cast<int>(std::floor(x)), static_cast<int>(std::floor(y)), x - std::floor(x), y - std::floor(y)};
}

/// A brightness factor around 1, which gives any surface a fine grain.
inline double grain(double u, double v, double strength) {
    return 1 + strength *
                   (0.6 * clouds(u * 8, v * 8, 3, 4, 8) +
                    0.4 * (chance(static_cast<int>(u * SURFACE_SIZE), static_cast<int>(v * SURFACE_SIZE), 9) * 2 - 1));
}

/// The colour for text on `base`: white, or dark blue if `base` is light.
inline Ink readableOn(const Ink& base) {
    return Ink::of(0.3 * base.r + 0.6 * base.g + 0.1 * base.b > 0.65 ? 0x2C4A66 : 0xF4F2EA);
}
/// The colour at a point where paint covers the share `cover` of a surface. `ground` is the point's colour without
/// paint, and `base` the surface's main colour. The paint shows the surface's relief, and has worn off in places.
inline Ink paintOn(const Ink& ground, const Ink& base, const Ink& paint, double cover, double u, double v) {
    const double light = (ground.r + ground.g + ground.b) / (base.r + base.g + base.b);
    const double worn = rise(0.35, 0.6, clouds(u * 8, v * 8, 36, 4));
    return mix(ground, paint * std::min(light, 1.05), cover * (1 - 0.7 * worn));
}

/// Lines of a drawing: the points of each, in hundredths of the picture.
using Strokes = std::vector<std::vector<std::pair<int, int>>>;
extern const Strokes catStrokes; // a sitting cat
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

/// The thing nearest to a point, when one thing lies in each cell of a repeating grid.
struct Nearest {
    double far = 9, next = 9; // distances of the nearest thing and the second nearest
    double x = 0, y = 0;      // offset from the nearest thing to the point
    int column = 0, row = 0;
};
/// Finds the thing nearest to the point (x, y), in units of cells. Each thing lies at a random position in its cell:
/// always in the middle if `loose` is 0, anywhere if it is 1. `distance(x, y, column, row)` returns how far the thing
/// in that cell is from a point, where (x, y) is the point's offset from the thing's middle.
template <class Far>
Nearest nearestAt(double x, double y, int columns, int rows, double loose, int seed, Far&& distance) {
    Nearest nearest;
    for (int i = 0; i < 9; ++i) {
        const int left = static_cast<int>(std::floor(x)) + i % 3 - 1, top = static_cast<int>(std::floor(y)) + i / 3 - 1;
        const int column = (left + 2 * columns) % columns, row = (top + 2 * rows) % rows;
        const auto away = [&](double from, int what) {
            return from - (1 - loose) / 2 - loose * chance(column, row, what);
        };
        const double dx = away(x - left, seed), dy = away(y - top, seed + 1), far = distance(dx, dy, column, row);
        if (far < nearest.far) nearest = {far, nearest.far, dx, dy, column, row};
        else nearest.next = std::min(nearest.next, far);
    }
    return nearest;
}
