/*
 * Turns coarse rows of heights into a finer grid, then answers queries about that surface and
 * builds solid blocks from it. The constructor fills the grid, which the other methods only read.
 * Positions are fractions `u` and `v` of the whole area until `placing_` moves them into the
 * world. `point` and `blocks` both split squares by `risesAcross`, so queried heights agree with
 * the block tops; change them together.
 */
#include "tools/models/Land.h"

#include <algorithm>
#include <cmath>

namespace {

/// Largest distance between two points of the refined grid: fine enough for hills to look round, coarse enough to be
/// rendered quickly.
constexpr double GRID = 130;

/// Interpolates between the given heights, with `parts` steps from each height to the next. The curve never overshoots,
/// so that level ground stays level beside a hill.
std::vector<double> smooth(const std::vector<double>& given, size_t parts) {
    auto at = [&](size_t i) { return given[std::min(i, given.size() - 1)]; };
    // The harmonic mean of the steps on both sides, or 0 at peaks, dips and both ends. Heights 0,
    // 10, 40 give the middle one the slope 2 * 10 * 30 / 40 = 15.
    auto slope = [&](size_t i) {
        double before = i > 0 ? at(i) - at(i - 1) : 0, after = at(i + 1) - at(i);
        return before * after > 0 ? 2 * before * after / (before + after) : 0;
    };
    std::vector<double> all;
    for (size_t i = 0; i + 1 < given.size(); ++i)
        for (size_t part = 0; part < parts; ++part) {
            double t = double(part) / double(parts), rest = 1 - t;
            all.push_back(rest * rest * ((1 + 2 * t) * at(i) + t * slope(i)) +
                          t * t * ((3 - 2 * t) * at(i + 1) - rest * slope(i + 1)));
        }
    // The loop leaves out the end of the last stretch, so n heights become (n - 1) * parts + 1.
    all.push_back(given.back());
    return all;
}

// Needs at least two heights. Five across a length of 1000 are 250 apart, and 250 / 130 rounds up
// to 2 parts.
size_t partsOf(double length, size_t given) {
    return static_cast<size_t>(std::max(1.0, std::ceil(length / double(given - 1) / GRID)));
}

} // namespace

// Refines along the rows first, then down each column of the result. All rows need the same number
// of heights, since `columns_` comes from the first.
Land::Land(const Rows& rows, double width, double depth, const Placing& placing)
    : width_(width), depth_(depth), placing_(placing) {
    Rows wide;
    for (const std::vector<double>& row : rows) wide.push_back(smooth(row, partsOf(width, row.size())));
    columns_ = wide[0].size();
    for (size_t column = 0; column < columns_; ++column) {
        std::vector<double> given;
        for (const std::vector<double>& row : wide) given.push_back(row[column]);
        std::vector<double> all = smooth(given, partsOf(depth, rows.size()));
        heights_.resize(all.size() * columns_);
        for (size_t row = 0; row < all.size(); ++row) heights_[row * columns_ + column] = all[row];
    }
}

Land::Spot Land::spotAt(double u, double v) const {
    size_t rows = heights_.size() / columns_;
    double x = std::clamp(u, 0.0, 1.0) * double(columns_ - 1), y = std::clamp(v, 0.0, 1.0) * double(rows - 1);
    // The last square also takes the far edge: with 9 columns, `u` = 1 gives column 7 and position
    // 1, so `column + 1` stays in the grid.
    size_t column = std::min(static_cast<size_t>(x), columns_ - 2), row = std::min(static_cast<size_t>(y), rows - 2);
    return {column, row, x - double(column), y - double(row)};
}

/// Whether a square is split into triangles along the diagonal from its front left to its back right corner. The less
/// steep diagonal is taken. Rows run from back to front.
bool Land::risesAcross(size_t column, size_t row) const {
    return std::abs(height(column, row) - height(column + 1, row + 1)) >
           std::abs(height(column + 1, row) - height(column, row + 1));
}

Vector3 Land::corner(size_t column, size_t row) const {
    size_t rows = heights_.size() / columns_;
    return placing_.point({(double(column) / double(columns_ - 1) - 0.5) * width_,
                           (0.5 - double(row) / double(rows - 1)) * depth_, height(column, row)});
}

// Outside 0 to 1 the height stays that of the nearest edge, while the position goes on outwards.
// `normal` relies on this at the borders.
Vector3 Land::point(double u, double v) const {
    auto [column, row, x, y] = spotAt(u, v);
    double a = height(column, row), b = height(column + 1, row), c = height(column, row + 1),
           d = height(column + 1, row + 1), z;
    if (risesAcross(column, row))
        z = x + y < 1 ? a + x * (b - a) + y * (c - a) : d + (1 - x) * (c - d) + (1 - y) * (b - d);
    else z = x > y ? a + x * (b - a) + y * (d - b) : a + y * (c - a) + x * (d - c);
    return placing_.point({(u - 0.5) * width_, (0.5 - v) * depth_, z});
}

Vector3 Land::normal(double u, double v) const {
    // Half a grid square to each side, as fractions of the land.
    const double x = 0.5 / double(columns_ - 1), y = 0.5 * double(columns_) / double(heights_.size() - columns_);
    return (point(u + x, v) - point(u - x, v)).cross(point(u, v - y) - point(u, v + y)).normalised() *
           (placing_.isMirrored ? -1 : 1);
}

std::pair<double, double> Land::whereIs(const Vector3& point) const {
    Vector3 own = placing_.ownPoint(point);
    return {own.x / width_ + 0.5, 0.5 - own.y / depth_};
}

std::optional<double> Land::heightAt(const Vector3& place) const {
    // Keeps points on the border from being lost to rounding.
    constexpr double spare = 1e-6;
    auto [u, v] = whereIs(place);
    if (std::abs(u - 0.5) > 0.5 + spare || std::abs(v - 0.5) > 0.5 + spare) return {};
    return point(u, v).z;
}

std::vector<Block> Land::blocks() const {
    // One common floor, 60 below the lowest point of the ground.
    const double bottom = placing_.foot.z + *std::ranges::min_element(heights_) * placing_.size - 60;
    std::vector<Block> blocks;
    auto add = [&](std::vector<Vector3> top) {
        // Mirroring turns the order of the corners round; reversing restores it before the sides
        // and floor are derived from it.
        if (placing_.isMirrored) std::ranges::reverse(top);
        std::vector<Block::Face> faces{{top, {}, this}};
        Block::Face floor{{}, {}, nullptr, false};
        for (size_t i = 0; i < top.size(); ++i) {
            const Vector3 &one = top[i], &other = top[(i + 1) % top.size()];
            faces.push_back({{{one.x, one.y, bottom}, {other.x, other.y, bottom}, other, one}, {}, nullptr, false});
            // Inserting at the front reverses the order, so that the floor faces down.
            floor.corners.insert(floor.corners.begin(), {one.x, one.y, bottom});
        }
        faces.push_back(std::move(floor));
        blocks.emplace_back(std::move(faces));
    };
    for (size_t row = 0; row + 1 < heights_.size() / columns_; ++row)
        for (size_t column = 0; column + 1 < columns_; ++column) {
            Vector3 a = corner(column, row), b = corner(column + 1, row), c = corner(column, row + 1),
                    d = corner(column + 1, row + 1);
            // Four corners in one plane need just one block; otherwise two triangular ones meet at
            // the diagonal.
            if (std::abs(a.z + d.z - b.z - c.z) < 1e-6) add({a, c, d, b});
            else if (risesAcross(column, row)) add({a, c, b}), add({b, c, d});
            else add({a, c, d}), add({a, d, b});
        }
    return blocks;
}
