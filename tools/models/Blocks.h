#pragma once
#include "platform/scene/Vector3.h"

#include <vector>

class Land;

/// Where something stands, turned by `turn` radians; what is mirrored had its left and right exchanged before, what is
/// below its top and bottom, as still water shows it.
struct Placing {
    Vector3 foot;
    double turn = 0, size = 1;
    bool isMirrored = false, isBelow = false;

    Vector3 point(const Vector3& own) const;
    Vector3 ownPoint(const Vector3& point) const;
    Placing operator*(const Placing& inner) const; // `inner`, and then this
};

/// A closed body without hollows: what maps and things are put together from.
class Block {
public:
    struct Face {
        std::vector<Vector3> corners; // counter-clockwise, seen from outside
        Vector3 normal;
        const Land* land = nullptr; // of which it is a piece
        bool isSeen = true, isUpsideDown = false;
        /// To the right and down as one sees it, upright unless it lies flat.
        Vector3 right() const, down() const;
    };
    explicit Block(std::vector<Face> faces);

    const std::vector<Face>& faces() const { return faces_; }
    template <class IsHidden>
    void hideFaces(IsHidden&& isHidden) {
        for (Face& face : faces_) face.isSeen = face.isSeen && !isHidden(face);
    }
    const Bounds& bounds() const { return bounds_; }
    /// How far along a ray it is met, infinite when it isn't. A ray from inside meets it at once.
    double distance(const Vector3& from, const Vector3& direction) const;
    Block placed(const Placing& placing) const;
    /// Laid over about the origin: what pointed up points to +x, or to the front.
    Block laid(bool toFront) const;
    /// Leant over to the right about the origin, by so many radians.
    Block leant(double angle) const;

private:
    template <class Move>
    Block moved(Move&& move, bool isMirrored = false) const;

    std::vector<Face> faces_;
    Bounds bounds_;
};

// All stand on the origin, the middle of their base.
Block boxBlock(double width, double depth, double height);
/// A box whose underside lies at `left` and, on the other side, at `right`.
Block slantedBlock(double width, double depth, double height, double left, double right);
/// Rises from nothing at the front (-y) to `height` at the back.
Block rampBlock(double width, double depth, double height);
/// `top` is the radius there: a cone has 0. The outside is smooth enough with 8 to 16 sides.
Block roundBlock(double radius, double height, int sides, double top);
/// The same, but hollow and open at both ends; `wall` is how thick it is.
std::vector<Block> tubeBlocks(double radius, double height, int sides, double top, double wall);
/// A roof with two slopes; its ridge runs along x.
Block roofBlock(double width, double depth, double height);
