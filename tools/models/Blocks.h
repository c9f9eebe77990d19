#pragma once
#include "platform/scene/Vector3.h"

#include <vector>

class Land;

/// A transform: position (`foot`), rotation about z in radians (`turn`) and scale (`size`). `isMirrored` also swaps
/// left and right. `isBelow` also swaps top and bottom, for reflections in puddles.
struct Placing {
    Vector3 foot;
    double turn = 0, size = 1;
    bool isMirrored = false, isBelow = false;

    Vector3 point(const Vector3& own) const;
    Vector3 ownPoint(const Vector3& point) const;
    Placing operator*(const Placing& inner) const; // applies `inner` first
};

/// A convex solid, the building block of maps and models.
class Block {
public:
    struct Face {
        std::vector<Vector3> corners; // counter-clockwise, seen from outside
        Vector3 normal;
        const Land* land = nullptr; // the land that this face belongs to, or null
        bool isSeen = true, isUpsideDown = false;
        /// The directions of the texture's axes on the face, seen from outside. `right` is always horizontal.
        Vector3 right() const, down() const;
    };
    explicit Block(std::vector<Face> faces);

    const std::vector<Face>& faces() const { return faces_; }
    template <class IsHidden>
    void hideFaces(IsHidden&& isHidden) {
        for (Face& face : faces_) face.isSeen = face.isSeen && !isHidden(face);
    }
    const Bounds& bounds() const { return bounds_; }
    /// Distance along a ray to the block: 0 from inside, infinite if the ray misses it.
    double distance(const Vector3& from, const Vector3& direction) const;
    Block placed(const Placing& placing) const;
    /// Tipped over by 90 degrees about the origin, so that its top points to +x, or with `toFront` to -y.
    Block laid(bool toFront) const;
    /// Tilted to the right (+x) about the origin, by `angle` radians.
    Block leant(double angle) const;

private:
    template <class Move>
    Block moved(Move&& move, bool isMirrored = false) const;

    std::vector<Face> faces_;
    Bounds bounds_;
};

// Each shape stands with the middle of its base on the origin.
Block boxBlock(double width, double depth, double height);
/// A box with a sloping underside, which lies at the height `left` on its left edge and `right` on its right edge.
Block slantedBlock(double width, double depth, double height, double left, double right);
/// A wedge that rises from 0 at the front (-y) to `height` at the back.
Block rampBlock(double width, double depth, double height);
/// A cylinder, or a cone: `top` is the radius at its top. With 8 to 16 sides it looks round.
Block roundBlock(double radius, double height, int sides, double top);
/// A pipe, open at both ends; `wall` is its thickness.
std::vector<Block> tubeBlocks(double radius, double height, int sides, double top, double wall);
/// A roof with two slopes; its ridge runs along x.
Block roofBlock(double width, double depth, double height);
