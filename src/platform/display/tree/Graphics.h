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

/// One fill or line with its path.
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
        std::array<Point, 3> points; // the last one used is where it ends
    };
    Fill fill;
    Line line;
    std::vector<Step> steps;
    std::vector<std::vector<Point>> outlines; // curves as short lines, for measuring and hits
    bool isRect;                              // a rectangle and nothing else

    Rect bounds() const;
    bool visible() const { return (fill.on && fill.alpha > 0) || (line.width > 0 && line.alpha > 0); }
    bool plain() const { return isRect && fill.on && !fill.bitmap && line.width <= 0; }
    void draw(cairo_t* cairo, bool solid) const;
};

/// A drawing of lines and fills. Shapes that overlap inside one fill cancel, so a rectangle in a rectangle is a hole. A
/// fill of alpha 0 still gives size and takes the pointer.
class Graphics {
public:
    explicit Graphics(std::function<void()> onChange);
    ~Graphics();
    Graphics(const Graphics&) = delete;
    Graphics& operator=(const Graphics&) = delete;

    void clear();
    bool empty() const { return parts_.empty(); }

    void line(double width, uint32_t rgb = 0, double alpha = 1); // for what follows; width 0 ends it
    void fill(uint32_t rgb, double alpha = 1);
    void fill(const Ref<Bitmap>& bitmap, const Matrix& place = {}); // repeated
    void endFill();

    void moveTo(Point to);
    void lineTo(Point to);
    void curveTo(Point control, Point to);
    void rect(const Rect& r);
    void roundRect(const Rect& r, double corner); // width of the corner's ellipse: twice its radius
    void circle(Point centre, double radius);

    Rect bounds() const; // lines with their width
    bool hit(Point p) const;
    std::optional<Rect> plainRect() const; // when it is one filled rectangle and nothing else
    void paint(Painter& painter);

private:
    GraphicsPart& part();
    Rect even() const;
    void cubicTo(Point control1, Point control2, Point to);
    void oval(Point topLeft, Point bottomRight, double radiusX, double radiusY); // centres of the corners
    void changed();

    std::function<void()> onChange_;
    std::vector<GraphicsPart> parts_;
    GraphicsPart::Fill fill_;
    GraphicsPart::Line line_;
    bool next_ = false; // what follows starts a part
    Point pen_;
    mutable Rect bounds_;
    mutable bool boundsKnown_ = false;
    Raster raster_;
};
