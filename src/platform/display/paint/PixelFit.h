#pragma once
#include "platform/core/Geometry.h"

#include <vector>

/// Keeps thin lines and bars visible when a drawing is scaled down: anything thinner than a pixel is widened to the
/// whole pixel in which it lies.
class PixelFit {
public:
    /// `scaleX`, `scaleY`: pixels per unit. `lineWidth`: in units; 0 for a fill.
    PixelFit(const std::vector<std::vector<Point>>& outlines, double lineWidth, double scaleX, double scaleY);

    /// The adjusted position of a point, in units of the drawing.
    Point at(Point p) const { return {x_.empty() ? p.x : moved(x_, p.x), y_.empty() ? p.y : moved(y_, p.y)}; }

    /// A rectangle in pixels, made at least one pixel wide and high.
    static Rect widened(const Rect& pixels);

private:
    struct Edge {
        double from, to;
    };
    /// Original and adjusted edge positions along one axis, in ascending order; empty if nothing has to move.
    using Edges = std::vector<Edge>;
    static Edges fit(std::vector<double> edges, double lineWidth, double scale);
    static double moved(const Edges& edges, double value);

    Edges x_, y_;
};
