#pragma once
#include "platform/core/Geometry.h"

#include <vector>

/// Keeps thin things visible when a drawing is made smaller: what is less than a pixel wide takes the one whole pixel
/// that it lies in.
class PixelFit {
public:
    /// For outlines that are drawn at so many pixels a unit; with a line's width, or 0 for a fill.
    PixelFit(const std::vector<std::vector<Point>>& outlines, double lineWidth, double scaleX, double scaleY);

    /// Where a point of the drawing comes to lie, in its own units.
    Point at(Point p) const { return {x_.empty() ? p.x : moved(x_, p.x), y_.empty() ? p.y : moved(y_, p.y)}; }

    /// The same for a plain rectangle of pixels.
    static Rect widened(const Rect& pixels);

private:
    struct Edge {
        double from, to;
    };
    /// Upright edges from low to high; none when nothing has to move.
    using Edges = std::vector<Edge>;
    static Edges fit(std::vector<double> edges, double lineWidth, double scale);
    static double moved(const Edges& edges, double value);

    Edges x_, y_;
};
