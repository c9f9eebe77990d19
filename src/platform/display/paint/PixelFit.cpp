/*
 * Moves the straight edges of thin lines and frames onto whole pixels. The constructor gathers
 * vertical and horizontal edges, `fit` gives each a new position, and `moved` carries other
 * coordinates along between them. Empty edges mean that nothing needs moving, and `moved` must not
 * be called with them.
 */
#include "platform/display/paint/PixelFit.h"

namespace {
constexpr double tiny = 1e-6; // pixels; an edge this close to a pixel's border counts as lying on it

double pixelBelow(double edge) { return std::floor(edge + tiny); }
double pixelAbove(double edge) { return std::ceil(edge - tiny); }
} // namespace

PixelFit::PixelFit(const std::vector<std::vector<Point>>& outlines, double lineWidth, double scaleX, double scaleY) {
    std::vector<double> x, y;
    for (auto& line : outlines)
        for (size_t i = 1; i < line.size(); ++i) {
            if (line[i].x == line[i - 1].x) x.push_back(line[i].x);
            if (line[i].y == line[i - 1].y) y.push_back(line[i].y);
        }
    x_ = fit(std::move(x), lineWidth, scaleX);
    y_ = fit(std::move(y), lineWidth, scaleY);
}

PixelFit::Edges PixelFit::fit(std::vector<double> edges, double lineWidth, double scale) {
    std::ranges::sort(edges);
    edges.erase(std::unique(edges.begin(), edges.end()), edges.end());
    if (edges.empty() || !(scale > 0)) return {};
    Edges fitted;
    for (double edge : edges) fitted.push_back({edge, edge});
    if (lineWidth > 0) {
        // Lines at least a pixel wide stay as they are. A thinner one is centred in its pixel: at
        // scale 1, 10.2 becomes 10.5.
        if (lineWidth * scale >= 1) return {};
        for (Edge& edge : fitted) edge.to = (pixelBelow(edge.from * scale) + 0.5) / scale;
        return fitted;
    }
    // If a side of a frame is thinner than a pixel, it fills the outermost pixel that it touches, so that the frame
    // still encloses its contents.
    const double middle = (edges.front() + edges.back()) / 2;
    bool thin = false;
    for (size_t i = 1; i < fitted.size(); ++i) {
        Edge &low = fitted[i - 1], &high = fitted[i];
        if ((high.from - low.from) * scale >= 1 - tiny) continue;
        // At scale 1, a frame with the edges 0, 0.4, 99.6 and 100 gets 0, 1, 99 and 100.
        const double pixel =
            (low.from + high.from) / 2 < middle ? pixelBelow(low.from * scale) : pixelAbove(high.from * scale) - 1;
        // An edge must not pass the one before it, or `moved` would fold the drawing over.
        low.to = std::max(pixel / scale, i > 1 ? fitted[i - 2].to : -INFINITY);
        high.to = std::max((pixel + 1) / scale, low.to);
        thin = true;
    }
    return thin ? fitted : Edges();
}

double PixelFit::moved(const Edges& edges, double value) {
    if (value <= edges.front().from) return value + edges.front().to - edges.front().from;
    if (value >= edges.back().from) return value + edges.back().to - edges.back().from;
    const auto high = std::ranges::upper_bound(edges, value, {}, &Edge::from), low = high - 1;
    // The edges are sorted and distinct, so the divisor isn't zero.
    return low->to + (value - low->from) * (high->to - low->to) / (high->from - low->from);
}

Rect PixelFit::widened(const Rect& pixels) {
    Rect r = pixels;
    // A width of 0.4 at 10.5 becomes the whole pixel at 10, while a width of 0 stays empty.
    if (r.width > 0 && r.width < 1) r.x = std::floor(r.x + r.width / 2), r.width = 1;
    if (r.height > 0 && r.height < 1) r.y = std::floor(r.y + r.height / 2), r.height = 1;
    return r;
}
