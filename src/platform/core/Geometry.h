#pragma once
#include <algorithm>
#include <cmath>

/// A place or a distance, in pixels; y runs down.
struct Point {
    double x = 0, y = 0;

    Point operator+(Point o) const { return {x + o.x, y + o.y}; }
    Point operator-(Point o) const { return {x - o.x, y - o.y}; }
    bool operator==(const Point&) const = default;
};

/// Left, top, width and height. One without width or height is empty and joins nothing.
struct Rect {
    double x = 0, y = 0, width = 0, height = 0;

    static Rect between(Point a, Point b) {
        return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
    }
    double right() const { return x + width; }
    double bottom() const { return y + height; }
    bool empty() const { return !(width > 0 && height > 0); }
    bool contains(Point p) const { return p.x >= x && p.y >= y && p.x < right() && p.y < bottom(); }
    bool intersects(const Rect& o) const { return x < o.right() && o.x < right() && y < o.bottom() && o.y < bottom(); }

    /// The smallest one that holds both.
    Rect joined(const Rect& o) const {
        if (empty()) return o;
        if (o.empty()) return *this;
        return fromEdges(std::min(x, o.x), std::min(y, o.y), std::max(right(), o.right()),
                         std::max(bottom(), o.bottom()));
    }
    /// What both cover; empty when they do not meet.
    Rect common(const Rect& o) const {
        Rect r =
            fromEdges(std::max(x, o.x), std::max(y, o.y), std::min(right(), o.right()), std::min(bottom(), o.bottom()));
        return r.empty() ? Rect{} : r;
    }
    Rect grown(double by) const { return {x - by, y - by, width + 2 * by, height + 2 * by}; }
    /// The smallest one with whole edges around it.
    Rect outward() const { return fromEdges(std::floor(x), std::floor(y), std::ceil(right()), std::ceil(bottom())); }
    bool operator==(const Rect&) const = default;

    static Rect fromEdges(double left, double top, double right, double bottom) {
        return {left, top, right - left, bottom - top};
    }
};

/// x' = a x + c y + tx, y' = b x + d y + ty.
struct Matrix {
    double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Point operator*(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    /// The right one is applied first.
    Matrix operator*(const Matrix& m) const {
        return {a * m.a + c * m.b, b * m.a + d * m.b,        a * m.c + c * m.d,
                b * m.c + d * m.d, a * m.tx + c * m.ty + tx, b * m.tx + d * m.ty + ty};
    }
    /// The box around a rectangle's picture.
    Rect operator*(const Rect& r) const {
        Point p = *this * Point{r.x, r.y};
        double wx = a * r.width, wy = b * r.width, hx = c * r.height, hy = d * r.height;
        return fromEdges(p, wx, wy, hx, hy);
    }
    double determinant() const { return a * d - b * c; }
    bool invertible() const { return std::abs(determinant()) > 1e-12; }
    /// Of one that can't be undone: everything lands on the origin.
    Matrix inverse() const {
        double det = determinant();
        if (!invertible()) return {0, 0, 0, 0, 0, 0};
        return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
    }
    bool operator==(const Matrix&) const = default;

private:
    static Rect fromEdges(Point p, double wx, double wy, double hx, double hy) {
        return Rect::fromEdges(p.x + std::min(wx, 0.0) + std::min(hx, 0.0), p.y + std::min(wy, 0.0) + std::min(hy, 0.0),
                               p.x + std::max(wx, 0.0) + std::max(hx, 0.0),
                               p.y + std::max(wy, 0.0) + std::max(hy, 0.0));
    }
};
