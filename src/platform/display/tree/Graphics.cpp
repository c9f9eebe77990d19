/*
 * Records drawing calls as a list of parts, each a path with one fill and one line style, and
 * answers size, hit tests and painting from that list. Style calls only set fill_ or line_ and
 * raise next_; the next path call then opens a part with a copy of both. A path is kept twice: as
 * exact steps for Cairo, and as outlines of straight pieces for bounds and hit tests. Drawing a
 * line, curve or shape ends in changed(), which discards the cached bounds and raster before it
 * tells the owner.
 */
#include "platform/display/tree/Graphics.h"

#include "platform/display/paint/Cairo.h"
#include "platform/display/paint/Painter.h"
#include "platform/display/paint/PixelFit.h"
#include "platform/gpu/Bitmap.h"

#include <algorithm>
#include <cairo.h>
#include <ranges>

namespace {
/// Whether a point lies inside the outlines by the even-odd rule.
bool inside(const std::vector<std::vector<Point>>& outlines, Point p) {
    // Flips for each edge that crosses the height of p to its right. Comparing with > on both ends
    // counts a shared corner once and skips level edges, which would divide by zero. Starting with
    // the last point as `before` closes the outline.
    bool in = false;
    for (auto& line : outlines)
        for (size_t i = 0, before = line.size() - 1; i < line.size(); before = i++) {
            Point a = line[before], b = line[i];
            if ((a.y > p.y) != (b.y > p.y) && p.x < a.x + (b.x - a.x) * (p.y - a.y) / (b.y - a.y)) in = !in;
        }
    return in;
}

double distance(Point p, Point a, Point b) {
    Point along = b - a, to = p - a;
    double length = along.x * along.x + along.y * along.y;
    // t is the nearest place on the segment, from 0 at a to 1 at b; `length` is squared. A segment
    // of no length counts as the point a.
    double t = length > 0 ? std::clamp((to.x * along.x + to.y * along.y) / length, 0.0, 1.0) : 0;
    return std::hypot(to.x - along.x * t, to.y - along.y * t);
}

bool onLine(const std::vector<std::vector<Point>>& outlines, Point p, double reach) {
    // Starts at the second point, so unlike in inside(), the gap between an outline's last and
    // first point isn't a line.
    for (auto& line : outlines)
        for (size_t i = 1; i < line.size(); ++i)
            if (distance(p, line[i - 1], line[i]) <= reach) return true;
    return false;
}
} // namespace

Graphics::Graphics(std::function<void()> onChange) : onChange_(std::move(onChange)) {}
Graphics::~Graphics() = default;

void Graphics::clear() {
    parts_.clear();
    line_ = {};
    fill_ = {};
    pen_ = {};
    changed();
}

void Graphics::changed() {
    boundsKnown_ = false;
    raster_.drop();
    // Comes last, so that an owner who asks for bounds() in the callback gets new ones.
    onChange_();
}

void Graphics::line(double width, uint32_t rgb, double alpha) {
    line_ = {width, rgb, alpha};
    next_ = true;
}
void Graphics::fill(uint32_t rgb, double alpha) {
    fill_ = {true, rgb, alpha, {}, {}};
    next_ = true;
}
void Graphics::fill(const Ref<Bitmap>& bitmap, const Matrix& place) {
    // A null or empty bitmap turns the fill off.
    fill_ = {bitmap && !bitmap->empty(), 0, 1, bitmap, place};
    next_ = true;
}
void Graphics::endFill() {
    fill_ = {};
    next_ = true;
}

GraphicsPart& Graphics::part() {
    // Waiting for the first path call lets line() and fill() in a row lead to a single part.
    if (next_ || parts_.empty()) {
        parts_.push_back({fill_, line_, {}, {}, false});
        next_ = false;
    }
    return parts_.back();
}

void Graphics::moveTo(Point to) {
    pen_ = to;
    auto& p = part();
    p.isRect = false;
    p.steps.push_back({GraphicsPart::Step::Kind::move, {to}});
    // A single point has no extent: bounds() skips this outline until another point follows.
    p.outlines.push_back({to});
}

void Graphics::lineTo(Point to) {
    auto& p = part();
    // After a style change the new part has no outline yet, so the path goes on from the pen.
    // moveTo() finds next_ already cleared and uses the same part, so `p` stays valid.
    if (p.outlines.empty()) moveTo(pen_);
    p.isRect = false;
    p.steps.push_back({GraphicsPart::Step::Kind::line, {to}});
    p.outlines.back().push_back(to);
    pen_ = to;
    changed();
}

void Graphics::curveTo(Point control, Point to) {
    // Turns a quadratic curve into the same cubic one, whose control points lie two thirds of the
    // way from each end to `control`: with an end at 0 and the control at 3, at 2.
    auto third = [&](Point end) { return Point{(end.x + 2 * control.x) / 3, (end.y + 2 * control.y) / 3}; };
    cubicTo(third(pen_), third(to), to);
    changed();
}

void Graphics::cubicTo(Point c1, Point c2, Point to) {
    constexpr int pieces = 12;
    auto& p = part();
    if (p.outlines.empty()) moveTo(pen_);
    p.isRect = false;
    p.steps.push_back({GraphicsPart::Step::Kind::curve, {c1, c2, to}});
    // Starts at 1 because the outline already holds the pen's point. pen_ may move only after the
    // loop, as each piece is computed from the curve's start. Callers must call changed()
    // themselves.
    for (int i = 1; i <= pieces; ++i) {
        double t = double(i) / pieces, u = 1 - t;
        double a = u * u * u, b = 3 * u * u * t, c = 3 * u * t * t, d = t * t * t;
        p.outlines.back().push_back(
            {a * pen_.x + b * c1.x + c * c2.x + d * to.x, a * pen_.y + b * c1.y + c * c2.y + d * to.y});
    }
    pen_ = to;
}

void Graphics::rect(const Rect& r) {
    // Must be read before moveTo() adds a step. Only a rectangle that begins its part can be
    // plain; whatever is drawn into the part later clears isRect again.
    const bool first = part().steps.empty();
    moveTo({r.x, r.y});
    auto& p = part();
    for (Point corner :
         {Point{r.right(), r.y}, Point{r.right(), r.bottom()}, Point{r.x, r.bottom()}, Point{r.x, r.y}}) {
        // Adds the corners without lineTo(), so changed() runs just once. The pen stays at the top
        // left, where the outline ends.
        p.steps.push_back({GraphicsPart::Step::Kind::line, {corner}});
        p.outlines.back().push_back(corner);
    }
    p.isRect = first;
    changed();
}

void Graphics::roundRect(const Rect& r, double corner) {
    // Each radius is limited to half its side: corner 20 on a rectangle of 100 by 12 gives rx 10
    // and ry 6.
    const double rx = std::min(corner, r.width) / 2, ry = std::min(corner, r.height) / 2;
    if (rx <= 0 || ry <= 0) return rect(r);
    oval({r.x + rx, r.y + ry}, {r.right() - rx, r.bottom() - ry}, rx, ry);
}

void Graphics::circle(Point centre, double radius) { oval(centre, centre, radius, radius); }

void Graphics::oval(Point a, Point b, double rx, double ry) {
    constexpr double bend = 0.5522847498; // distance of control points from the ends of a quarter circle, in radii
    // Distances of the control points from the outer edges: a radius of 10 gives about 4.48.
    const double kx = rx * (1 - bend), ky = ry * (1 - bend);
    const double left = a.x - rx, top = a.y - ry, right = b.x + rx, bottom = b.y + ry;
    auto straight = [&](Point to) {
        // Leaves out sides of no length, as in a circle, where both centres are the same.
        if (to != pen_) lineTo(to);
    };
    moveTo({a.x, top});
    straight({b.x, top});
    cubicTo({right - kx, top}, {right, top + ky}, {right, a.y});
    straight({right, b.y});
    cubicTo({right, bottom - ky}, {right - kx, bottom}, {b.x, bottom});
    straight({a.x, bottom});
    cubicTo({left + kx, bottom}, {left, bottom - ky}, {left, b.y});
    straight({left, a.y});
    cubicTo({left, top + ky}, {left + kx, top}, {a.x, top});
    changed();
}

Rect Graphics::bounds() const {
    if (boundsKnown_) return bounds_;
    bounds_ = {};
    for (auto& p : parts_) bounds_ = bounds_.joined(p.bounds());
    boundsKnown_ = true;
    return bounds_;
}

Rect GraphicsPart::bounds() const {
    // Tests fill.on rather than alpha, so invisible fills still have a size.
    if (!fill.on && line.width <= 0) return {};
    double left = INFINITY, top = INFINITY, right = -INFINITY, bottom = -INFINITY;
    for (auto& outline : outlines) {
        if (outline.size() < 2) continue;
        for (Point p : outline) {
            left = std::min(left, p.x), right = std::max(right, p.x);
            top = std::min(top, p.y), bottom = std::max(bottom, p.y);
        }
    }
    // Still at the infinite start values: no outline had two points.
    if (left > right) return {};
    // A line lies half on each side of its path.
    return Rect::fromEdges(left, top, right, bottom).grown(line.width / 2);
}

bool Graphics::hit(Point point) const {
    // Cheap test first; the bounds include half the line width, so points on a line's outer half
    // get through.
    if (!bounds().contains(point)) return false;
    return std::any_of(parts_.begin(), parts_.end(), [&](const GraphicsPart& p) {
        return (p.fill.on && inside(p.outlines, point)) ||
               (p.line.width > 0 && onLine(p.outlines, point, p.line.width / 2));
    });
}

// --- Painting ----------------------------------------------------------------------------------------------------

std::optional<Rect> Graphics::plainRect() const {
    return parts_.size() == 1 && parts_.front().plain() ? std::optional(parts_.front().bounds()) : std::nullopt;
}

void Graphics::paint(Painter& painter) {
    // With a solid painter, parts of alpha 0 count too, and draw() paints colours at full alpha.
    const bool solid = painter.solid();
    Rect area;
    bool plain = true;
    for (auto& p : parts_)
        if (solid || p.visible()) {
            area = area.joined(p.bounds());
            plain = plain && p.plain();
        }
    if (area.empty()) return;
    if (plain) {
        // Plain rectangles need no raster.
        for (auto& p : parts_) painter.fill(p.bounds(), p.fill.rgb, p.fill.alpha);
        return;
    }
    auto draw = [&](cairo_t* cairo) {
        for (auto& p : parts_)
            if (solid || p.visible()) p.draw(cairo, solid);
    };
    // raster_ is used for the normal look only; changed() drops it when the drawing changes.
    if (solid) painter.rasterOnce(area, draw);
    else painter.raster(raster_, area, draw, even());
}

namespace {
/// The widest gap between neighbouring values.
std::pair<double, double> widestGap(std::vector<double> values) {
    // Once sorted, 0, 10, 90, 100 give the gap from 10 to 90. Of equal gaps the first wins; fewer
    // than two values give 0 to 0.
    std::ranges::sort(values);
    std::pair<double, double> widest{0, 0};
    for (size_t i = 1; i < values.size(); ++i)
        if (values[i] - values[i - 1] > widest.second - widest.first) widest = {values[i - 1], values[i]};
    return widest;
}
} // namespace

/// The area that can be stretched, like the middle of a nine-slice image: all pixel columns between its left and right
/// edges are equal, and so are all pixel rows between its top and bottom.
Rect Graphics::even() const {
    std::vector<double> xs, ys;
    double margin = 0;
    for (auto& part : parts_) {
        if (!part.visible()) continue; // invisible parts aren't painted, so their edges don't matter
        if (part.fill.bitmap) return {};
        margin = std::max(margin, part.line.width);
        for (auto& line : part.outlines)
            for (Point p : line) xs.push_back(p.x), ys.push_back(p.y);
    }
    auto [left, right] = widestGap(std::move(xs));
    auto [top, bottom] = widestGap(std::move(ys));
    // Stretching would distort slanting edges, so none may cross the stretched part. That includes the edges from an
    // outline's last point back to its first.
    for (auto& part : parts_ | std::views::filter(&GraphicsPart::visible))
        for (auto& line : part.outlines)
            for (size_t i = 0, before = line.size() - 1; i < line.size(); before = i++) {
                const Point a = line[before], b = line[i];
                if (a.x == b.x || a.y == b.y) continue;
                // No point lies within the gap, so a slanting edge either spans it whole or stays
                // out. One that spans it closes the gap in that direction.
                if (std::min(a.x, b.x) <= left && std::max(a.x, b.x) >= right) right = left;
                if (std::min(a.y, b.y) <= top && std::max(a.y, b.y) >= bottom) bottom = top;
            }
    return Rect::fromEdges(left, top, right, bottom).grown(-margin);
}

void GraphicsPart::draw(cairo_t* cairo, bool solid) const {
    cairo_matrix_t scale;
    cairo_get_matrix(cairo, &scale);
    // Fits the path to pixels at the current scale; the steps go through the same fit.
    const PixelFit fit(outlines, line.width, scale.xx, scale.yy);
    cairo_new_path(cairo);
    for (auto& step : steps) {
        const std::array p{fit.at(step.points[0]), fit.at(step.points[1]), fit.at(step.points[2])};
        switch (step.kind) {
        case Step::Kind::move: cairo_move_to(cairo, p[0].x, p[0].y); break;
        case Step::Kind::line: cairo_line_to(cairo, p[0].x, p[0].y); break;
        case Step::Kind::curve: cairo_curve_to(cairo, p[0].x, p[0].y, p[1].x, p[1].y, p[2].x, p[2].y); break;
        }
    }
    if (fill.on) {
        // The same rule as in inside(), so holes look and hit alike.
        cairo_set_fill_rule(cairo, CAIRO_FILL_RULE_EVEN_ODD);
        if (fill.bitmap) Cairo::setBitmap(cairo, *fill.bitmap, fill.place, true);
        else Cairo::setColour(cairo, fill.rgb, solid ? 1 : fill.alpha);
        // Keeps the path, which the stroke below needs.
        cairo_fill_preserve(cairo);
    }
    if (line.width > 0) {
        Cairo::setColour(cairo, line.rgb, solid ? 1 : line.alpha);
        // At least one pixel wide: at scale 0.5, a line of width 1 is drawn with width 2.
        cairo_set_line_width(cairo, std::max(line.width, 1 / std::max(scale.xx, scale.yy)));
        cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
        cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
        cairo_stroke(cairo);
    }
}
