#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"
#include "platform/display/paint/Raster.h"

#include <cstdint>
#include <functional>
#include <vector>

class Bitmap;
class Painter;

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
    void paint(Painter& painter);

private:
    struct Part; // one fill and line with its path
    Part& open();
    void changed();

    std::function<void()> onChange_;
    std::vector<Part> parts_;
    Point pen_;
    Raster raster_;
};
