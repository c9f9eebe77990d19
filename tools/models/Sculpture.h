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
    /// Soft: each tube has a patch of its own in the texture. Hard: all show a few fields of colour, where what looks up is
    /// light, what looks down dark, and edges are worn.
    enum Surface { SOFT, HARD };
    explicit Sculpture(Surface surface = SOFT) : surface_(surface) {}

    struct Ring {
        Vector3 centre;
        double width = 1, depth = 1;        // half of it: along x and y when the tube stands, y and z, or x and z
        std::array<int, 2> joints = {0, 0}; // it follows both equally
    };
    /// Rings lie square to the axis along which the tube mostly runs. `edge` 1 is round, towards 0 it gets square.
    /// A ring without width and depth is a tip. Where rings tell of a curve, or a joint bends, it gets more of them.
    void tube(ColourField colour, const std::vector<Ring>& rings, int sides = 10, double edge = 1);
    /// What comes next is the mirror image of what came last, and shows the same.
    void twin() { isTwin_ = true; }
    /// What is drawn on soft tubes from now on, and how many times finer than elsewhere.
    void draw(std::string drawing, double detail) { drawing_ = std::move(drawing), detail_ = detail; }
    /// Of all soft tubes. The geometry shows them where they lie when it is taken.
    std::deque<SurfacePatch>& patches() { return patches_; }

    /// What `box` and `plate` have in common.
    struct Solid {
        ColourField colour;
        std::array<int, 2> joints = {0, 0};
        double cut = 0;   // so much is taken off its edges
        double light = 1; // how much of it falls there: 0 in a hole
    };
    void box(const Solid& solid, const Vector3& centre, const Vector3& size);
    /// An outline seen from the side, so much to both sides of `x`. Between `sharp` points it thins out over `ground`.
    struct Point {
        double y, z;
        bool sharp = false;
    };
    void plate(const Solid& solid, std::vector<Point> outline, double x, double half, double ground = 0);

    /// The box around what follows a joint most; low above high when nothing does.
    std::pair<Vector3, Vector3> around(int joint) const;
    void shift(const Transform& way); // all there is
    void follow(int joint);           // with all there is
    std::pair<Vector3, Vector3> around() const { return around(-1); }

    Ref<Geometry> geometry(bool skinned) const;

private:
    struct Corner {
        Vector3 place;
        double u, v;
        std::array<int, 4> joints; // a quarter each
        Vector3 normal;            // of its face, or of a round tube there
        int patch = -1;            // on which u and v are; none: in the texture
    };
    struct Face {
        std::vector<Corner> corners;
        int solid;
        bool end; // of a tube
    };
    void face(std::vector<Corner> corners, const Vector3& outward, bool end = false);
    void face(const std::vector<Vector3>& places, const Vector3& outward, const Solid& solid, bool worn = false);

    /// Of all faces: whether other solids cover them, however the figure moves.
    std::vector<bool> hidden() const;

    Surface surface_;
    std::deque<SurfacePatch> patches_;
    std::string drawing_;
    double detail_ = 1;
    bool isTwin_ = false;
    std::vector<Face> faces_;
    int solids_ = 0;
};
