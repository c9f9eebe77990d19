#pragma once
#include "platform/scene/Vector3.h"

#include <limits>
#include <vector>

/// A closed body without hollows: what maps and things are put together from.
class Block {
public:
    struct Face {
        std::vector<Vector3> corners; // counter-clockwise, seen from outside
        Vector3 normal;
        /// To the right and down as one sees it, upright unless it lies flat.
        Vector3 right() const, down() const;
    };
    explicit Block(std::vector<Face> faces);

    const std::vector<Face>& faces() const { return faces_; }
    /// How far along a ray it is met, infinite when it isn't. A ray from inside meets it at once.
    double distance(const Vector3& from, const Vector3& direction) const;
    bool isNear(const Vector3& point, double reach) const { return (middle_ - point).length() < radius_ + reach; }
    void move(const Vector3& by);
    /// Over about the origin: what pointed up points to +x, or to the front.
    void lay(bool toFront);

private:
    std::vector<Face> faces_;
    Vector3 middle_;
    double radius_ = 0;
};

/// All stand on `foot`, the middle of their base, turned by `turn` radians.
struct Stand {
    Vector3 foot;
    double turn = 0;
};
Block boxBlock(const Stand& stand, double width, double depth, double height);
/// Rises from nothing at the front (-y) to `height` at the back.
Block rampBlock(const Stand& stand, double width, double depth, double height);
/// `top` is the radius there: a cone has 0. The outside is smooth enough with 8 to 16 sides.
Block roundBlock(const Stand& stand, double radius, double height, int sides, double top);
/// A roof with two slopes; its ridge runs along x.
Block roofBlock(const Stand& stand, double width, double depth, double height);
