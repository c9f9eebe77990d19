#pragma once
#include "tools/models/BlockTree.h"

#include <cstddef>

/// Where the faces of a part lie in its light map, each with a patch of its own, a land's together with one.
class LightLayout {
public:
    LightLayout() = default;
    /// `grid`: the distance between two points of the picture.
    LightLayout(const std::vector<const Block::Face*>& faces, double grid);

    int width = 0, height = 0;
    /// The places of a face's corners, for faces and corners in their order.
    std::vector<std::vector<std::pair<double, double>>> corners;

    struct Patch {
        size_t face;
        double left, top, wide, high; // in the face's plane, or of the land
        int columns, rows, x, y;      // in the picture
    };
    std::vector<Patch> patches;
};

/// Blocks that shine, and how far.
struct Lamp {
    const std::vector<Block>* blocks;
    double reach;
};

/// What of the sun, of the sky and of each lamp reaches each point of a light map, 0 to 1; near a lamp it is more.
struct BakedLight {
    std::vector<float> sun, sky;
    std::vector<std::vector<float>> lamps;
};
constexpr Vector3 USUAL_SUN{600, -400, 1400}; // the way to it
/// `shades` don't hold the lamps themselves.
BakedLight bakeLight(const LightLayout& layout, const std::vector<const Block::Face*>& faces, const BlockTree& shades,
                     const std::vector<Lamp>& lamps, const Vector3& toSun = USUAL_SUN);
