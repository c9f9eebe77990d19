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
    /// What lies so far to the right and to the front, 0 to 1.
    Vector3 point(double u, double v) const;
    Vector3 normal(double u, double v) const;
    std::pair<double, double> whereIs(const Vector3& point) const;
    /// None beside it.
    std::optional<double> heightAt(const Vector3& point) const;
    /// Pieces of solid ground; only their tops are seen. They name this land, which has to outlive them.
    std::vector<Block> blocks() const;

private:
    /// A square of the grid, and where in it something lies.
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
    std::vector<double> heights_; // of a fine grid
};
