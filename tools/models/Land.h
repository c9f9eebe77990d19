#pragma once
#include "tools/models/Blocks.h"

#include <cstddef>
#include <optional>

/// Natural ground: a surface that passes smoothly through rows of heights.
class Land {
public:
    using Rows = std::vector<std::vector<double>>; // the first one lies at the back, +y
    Land(const Rows& rows, double width, double depth, const Placing& placing);

    double width() const { return width_; }
    double depth() const { return depth_; }
    /// The point of the ground at (`u`, `v`): (0, 0) is the back left corner, (1, 1) the front right one.
    Vector3 point(double u, double v) const;
    Vector3 normal(double u, double v) const;
    std::pair<double, double> whereIs(const Vector3& point) const;
    /// The height of the ground above or below `point`; null outside the land.
    std::optional<double> heightAt(const Vector3& point) const;
    /// The ground as solid blocks, of which only the tops are rendered. The blocks point to this `Land`, which must
    /// outlive them.
    std::vector<Block> blocks() const;

private:
    /// A square of the grid, and a position in it, 0 to 1.
    struct Spot {
        size_t column, row;
        double u, v;
    };
    Spot spotAt(double u, double v) const;
    double height(size_t column, size_t row) const { return heights_[row * columns_ + column]; }
    bool risesAcross(size_t column, size_t row) const;
    Vector3 corner(size_t column, size_t row) const;

    double width_, depth_;
    Placing placing_;
    size_t columns_ = 0;
    std::vector<double> heights_; // the refined grid, row by row
};
