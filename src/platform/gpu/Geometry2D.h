#pragma once
#include <optional>

// The plane: x to the right, y down.

struct Point {
    double x = 0, y = 0;
    bool operator==(const Point&) const = default;
};

struct Rect {
    double x = 0, y = 0, width = 0, height = 0;

    double right() const { return x + width; }
    double bottom() const { return y + height; }
    bool empty() const { return !(width > 0 && height > 0); }
    bool contains(Point p) const { return p.x >= x && p.y >= y && p.x < right() && p.y < bottom(); }
    Rect intersection(const Rect& other) const; // empty when they do not meet
    Rect united(const Rect& other) const;       // an empty one adds nothing
    Rect outset(double by) const { return {x - by, y - by, width + 2 * by, height + 2 * by}; }
    bool operator==(const Rect&) const = default;
};

/// (x, y) becomes (a x + c y + tx, b x + d y + ty).
struct Matrix {
    double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    static Matrix move(double x, double y) { return {1, 0, 0, 1, x, y}; }
    static Matrix scale(double x, double y) { return {x, 0, 0, y, 0, 0}; }
    static Matrix rotate(double radians);

    Point apply(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    Rect bounds(const Rect& rect) const; // the box around the turned rectangle
    /// `outer * inner`: inner first, as parent * child.
    Matrix operator*(const Matrix& inner) const;
    std::optional<Matrix> inverse() const; // none when it flattens
    bool operator==(const Matrix&) const = default;
};
