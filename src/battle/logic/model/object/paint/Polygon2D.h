#pragma once
#include "platform/core/Ref.h"

#include <span>
#include <vector>

class Material;
class StaticSprite;

namespace qm {

/// A triangle of a wall, in world coordinates.
struct Triangle2D : Object {
    Triangle2D(double ax, double bx, double cx, double ay, double by, double cy, double az, double bz, double cz) {
        setTo(ax, bx, cx, ay, by, cy, az, bz, cz);
    }
    void setTo(double ax, double bx, double cx, double ay, double by, double cy, double az, double bz, double cz) {
        gax = ax, gbx = bx, gcx = cx, gay = ay, gby = by, gcy = cy, gaz = az, gbz = bz, gcz = cz;
    }

    double gax, gbx, gcx, gay, gby, gcy, gaz, gbz, gcz;
    uint32_t ai = 0, bi = 0, ci = 0; // indices of its corners in the polygon's points
};

/// The mask of a spray paint: the wall's triangles around it, with shared corners. Rendered only to the stencil
/// buffer, to keep the picture from showing beyond the wall.
class Polygon2D : public Object {
public:
    explicit Polygon2D(const Ref<Triangle2D>& triangle);
    ~Polygon2D() override;
    /// Called when the render thread has created the mask's texture.
    static void setTexture(int32_t textureID);

    void setTo(const Ref<Triangle2D>& triangle);
    bool addTriangle(const Ref<Triangle2D>& triangle); // false if two corners are the same point of the polygon
    void setupOutput();

    std::vector<double> posVec, texVec;
    std::vector<uint32_t> indexVec;
    Ref<StaticSprite> maskSprite;

private:
    struct Point {
        double x, y, z;
        bool operator==(const Point&) const = default;
    };
    std::vector<Ref<Triangle2D>> _triangles;
    std::vector<Point> _points;
};

} // namespace qm
