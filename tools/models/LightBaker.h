#pragma once
#include "tools/models/BlockTree.h"
#include "tools/models/Painting.h"

#include <cstddef>
#include <unordered_map>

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

/// What stands in the light's way, and gives it back in its colour. It doesn't hold the lamps.
struct Surroundings {
    BlockTree blocks;
    std::unordered_map<const Block*, Ink> colours;
};

/// What of the sun, of the sky and of each lamp reaches each point of a light map, 0 to 1; near a lamp it is more.
struct BakedLight {
    std::vector<float> sun, sky;
    std::vector<Ink> glow; // of the sun, from what it shines on
    std::vector<std::vector<float>> lamps;
};
constexpr Vector3 USUAL_SUN{600, -400, 1400}; // the way to it
BakedLight bakeLight(const LightLayout& layout, const std::vector<const Block::Face*>& faces,
                     const Surroundings& around, const std::vector<Lamp>& lamps, const Vector3& toSun = USUAL_SUN);
