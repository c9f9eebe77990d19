#pragma once
#include "platform/scene/Geometry.h"
#include "platform/scene/Transform.h"
#include "tools/models/SurfacePatch.h"

#include <array>
#include <deque>
#include <vector>

/// Builds a mesh of smooth tubes, boxes and plates.
class Sculpture {
public:
    /// `SOFT`, for people and clothes: each tube has its own patch, a rectangle of the texture. `HARD`, for weapons:
    /// solids of the same colour share a field of the texture, which makes upward faces light, downward faces dark and
    /// edges worn.
    enum Surface { SOFT, HARD };
    explicit Sculpture(Surface surface = SOFT) : surface_(surface) {}

    struct Ring {
        Vector3 centre;
        double width = 1, depth = 1;        // half sizes across the tube: along x and y, x and z, or y and z
        std::array<int, 2> joints = {0, 0}; // both move the ring equally
    };
    /// Rings are perpendicular to the axis (x, y or z) along which the tube mostly runs. An `edge` of 1 makes them
    /// round, an `edge` near 0 square. A ring of size 0 is a tip. More rings are added where the tube is curved or bent
    /// by a joint.
    void tube(ColourField colour, const std::vector<Ring>& rings, int sides = 10, double edge = 1);
    /// Marks the next tube as the mirror image of the last one. Both show the same rectangle of the texture.
    void twin() { isTwin_ = true; }
    /// Applies to the tubes that are added after this call, if the surface is `SOFT`. `drawing` names the human face
    /// painted on them, or is ""; `detail` is how many times finer than usual their texture is.
    void draw(std::string drawing, double detail) { drawing_ = std::move(drawing), detail_ = detail; }
    /// The patches of all soft tubes. They must be laid out before `geometry` is called, which uses their positions.
    std::deque<SurfacePatch>& patches() { return patches_; }

    /// What `box` and `plate` have in common.
    struct Solid {
        ColourField colour;
        std::array<int, 2> joints = {0, 0};
        double cut = 0;   // width of the bevel along its edges
        double light = 1; // brightness; 0 in a hole
    };
    void box(const Solid& solid, const Vector3& centre, const Vector3& size);
    /// A point of a plate's outline, seen from the side.
    struct Point {
        double y, z;
        bool sharp = false;
    };
    /// Adds a plate with its middle at `x` and the thickness 2 * `half`. Between `sharp` points it tapers to an edge,
    /// like a blade, over the width `ground`.
    void plate(const Solid& solid, std::vector<Point> outline, double x, double half, double ground = 0);

    /// The lowest and highest coordinates of the corners that a joint moves with a weight of at least 1/2. If there are
    /// none, the lowest are greater than the highest.
    std::pair<Vector3, Vector3> around(int joint) const;
    void shift(const Transform& way); // transforms all solids
    void follow(int joint);           // makes all solids follow one joint
    std::pair<Vector3, Vector3> around() const { return around(-1); }

    Ref<Geometry> geometry(bool skinned) const;

private:
    struct Corner {
        Vector3 place;
        double u, v;
        std::array<int, 4> joints; // each has a weight of 1/4; the same joint may occur several times
        Vector3 normal;            // the face's own, or a smooth one on round tubes
        int patch = -1;            // the patch that contains u and v; -1: they refer to the whole texture
    };
    struct Face {
        std::vector<Corner> corners;
        int solid;
        bool end; // whether it closes a tube
    };
    void face(std::vector<Corner> corners, const Vector3& outward, bool end = false);
    void face(const std::vector<Vector3>& places, const Vector3& outward, const Solid& solid, bool worn = false);

    /// For each face whether other solids hide it in every pose.
    std::vector<bool> hidden() const;

    Surface surface_;
    std::deque<SurfacePatch> patches_;
    std::string drawing_;
    double detail_ = 1;
    bool isTwin_ = false;
    std::vector<Face> faces_;
    int solids_ = 0;
};
