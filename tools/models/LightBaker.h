#pragma once
#include "tools/models/BlockTree.h"
#include "tools/models/Painting.h"

#include <cstddef>
#include <unordered_map>

/// Where the faces of a map part (`PlanPart`) lie in its light map. Each face has its own patch, a rectangle of the
/// light map; all faces of a piece of natural ground (`Land`) share one patch.
class LightLayout {
public:
    LightLayout() = default;
    /// `grid` is the distance in the world between two points of the light map.
    LightLayout(const std::vector<const Block::Face*>& faces, double grid);

    int width = 0, height = 0;
    /// Texture coordinates, by face and corner.
    std::vector<std::vector<std::pair<double, double>>> corners;

    struct Patch {
        size_t face;
        double left, top, wide, high; // the face's rectangle in its plane; for natural ground: its whole area
        int columns, rows, x, y;      // size and position in the light map
    };
    std::vector<Patch> patches;
};

/// Blocks that shine, and the radius that they light.
struct Lamp {
    const std::vector<Block>* blocks;
    double reach;
};

/// All blocks that cast shadows, and the colours in which they reflect light. Lamps aren't among them.
struct Surroundings {
    BlockTree blocks;
    std::unordered_map<const Block*, Ink> colours;
};

/// How much light of the sun, the sky and each lamp reaches each point of a light map: 0 to 1, or above 1 near a lamp.
struct BakedLight {
    std::vector<float> sun, sky;
    std::vector<Ink> glow; // sunlight reflected by other blocks, in their colours
    std::vector<std::vector<float>> lamps;
};
constexpr Vector3 USUAL_SUN{600, -400, 1400}; // direction towards the sun
BakedLight bakeLight(const LightLayout& layout, const std::vector<const Block::Face*>& faces,
                     const Surroundings& around, const std::vector<Lamp>& lamps, const Vector3& toSun = USUAL_SUN);
