#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"
#include "platform/display/paint/Raster.h"

#include <array>
#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

typedef struct _cairo cairo_t;
class Bitmap;
class Painter;

/// A path with its fill and line.
struct GraphicsPart {
    struct Fill {
        bool on = false;
        uint32_t rgb = 0;
        double alpha = 1;
        Ref<Bitmap> bitmap;
        Matrix place;
    };
    struct Line {
        double width = 0;
        uint32_t rgb = 0;
        double alpha = 1;
    };
    struct Step {
        enum class Kind { move, line, curve } kind;
        std::array<Point, 3> points; // one for a move or line; two control points and the end for a curve
    };
    Fill fill;
    Line line;
    std::vector<Step> steps;
    std::vector<std::vector<Point>> outlines; // the path with curves as short lines, for bounds and hit tests
    bool isRect;                              // whether the path is a single rectangle

    Rect bounds() const;
    bool visible() const { return (fill.on && fill.alpha > 0) || (line.width > 0 && line.alpha > 0); }
    bool plain() const { return isRect && fill.on && !fill.bitmap && line.width <= 0; }
    void draw(cairo_t* cairo, bool solid) const;
};

/// A vector drawing of lines and fills. Fills follow the even-odd rule, so a rectangle inside another one is a hole.
/// Fills with alpha 0 are invisible, but count for the drawing's size and for hit tests.
class Graphics {
public:
    explicit Graphics(std::function<void()> onChange);
    ~Graphics();
    Graphics(const Graphics&) = delete;
    Graphics& operator=(const Graphics&) = delete;

    void clear();
    bool empty() const { return parts_.empty(); }

    void line(double width, uint32_t rgb = 0, double alpha = 1); // for the following shapes; width 0: no line
    void fill(uint32_t rgb, double alpha = 1);
    void fill(const Ref<Bitmap>& bitmap, const Matrix& place = {}); // tiles the bitmap
    void endFill();

    void moveTo(Point to);
    void lineTo(Point to);
    void curveTo(Point control, Point to);
    void rect(const Rect& r);
    void roundRect(const Rect& r, double corner); // `corner`: twice the corners' radius
    void circle(Point centre, double radius);

    Rect bounds() const; // including the lines' width
    bool hit(Point p) const;
    std::optional<Rect> plainRect() const; // null unless the drawing is just one filled rectangle
    void paint(Painter& painter);

private:
    GraphicsPart& part();
    Rect even() const;
    void cubicTo(Point control1, Point control2, Point to);
    /// Adds a rectangle with rounded corners. `topLeft`, `bottomRight`: the centres of these two corners' arcs.
    void oval(Point topLeft, Point bottomRight, double radiusX, double radiusY);
    void changed();

    std::function<void()> onChange_;
    std::vector<GraphicsPart> parts_;
    GraphicsPart::Fill fill_;
    GraphicsPart::Line line_;
    bool next_ = false; // whether line or fill was set, so that the next shape starts a new part
    Point pen_;
    mutable Rect bounds_;
    mutable bool boundsKnown_ = false;
    Raster raster_;
};
