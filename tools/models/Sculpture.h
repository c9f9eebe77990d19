#pragma once
#include "platform/scene/Geometry.h"
#include "platform/scene/Transform.h"

#include <array>
#include <string_view>
#include <vector>

/// One field of a colour sheet: `SIDE` times `SIDE` of them fill a texture, row by row in the order of the names.
struct ColourField {
    static constexpr int SIDE = 4;
    static constexpr std::array<std::string_view, SIDE * SIDE> NAMES{
        "skin", "cloth", "trousers", "vest", "gear", "boots",  "gloves", "helmet",
        "hair", "metal", "steel",    "grip", "wood", "accent", "glass",  "glow"};
    static ColourField of(std::string_view name); // throws for an unknown one
    int number = 0;
};

/// Builds a mesh of smooth tubes, boxes and plates.
class Sculpture {
public:
    /// Soft: colours run down each limb. Hard: what looks up is light and what looks down dark, and edges are worn.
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
    std::vector<Face> faces_;
    int solids_ = 0;
};
