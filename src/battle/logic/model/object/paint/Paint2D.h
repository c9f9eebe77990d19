#pragma once
#include "platform/core/Ref.h"

#include <vector>

class Material;
class Node3D;
class StaticSprite;

namespace qm {

class Polygon2D;

/// The rectangle of a spray paint. Its coordinates: x across the wall, y out of the wall, z up along it.
class Paint2D : public Object {
public:
    /// Whether a triangle overlaps or touches the rectangle. The rectangle's centre is the origin.
    static bool testTriangleIntersection(double ax, double bx, double cx, double ay, double by, double cy,
                                         int32_t halfWidth, int32_t halfHeight);

    void init(double halfWidth, double halfHeight, const Ref<Node3D>& transObj, const Ref<Material>& material,
              const Ref<Polygon2D>& mask);

    const Ref<Polygon2D>& mask() const { return _mask; }
    const Ref<StaticSprite>& paintSprite() const { return _paintSprite; }
    const std::vector<double>& posVec() const { return _posVec; }

private:
    Ref<Polygon2D> _mask;
    Ref<StaticSprite> _paintSprite;
    std::vector<double> _posVec;
};

} // namespace qm
