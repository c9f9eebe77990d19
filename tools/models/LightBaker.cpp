#include "tools/models/LightBaker.h"

#include "tools/models/Land.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <map>

namespace {

constexpr int MARGIN = 1; // texels around each patch (a face's rectangle in the light map) that repeat its edge

using Patch = LightLayout::Patch;

Patch patchOf(size_t index, const Block::Face& face, double grid) {
    Vector3 right = face.right(), down = face.down();
    double left = 1e9, top = 1e9, far = -1e9, low = -1e9;
    if (face.land) left = top = 0, far = face.land->width(), low = face.land->depth();
    else
        for (const Vector3& corner : face.corners) {
            left = std::min(left, corner.dot(right)), far = std::max(far, corner.dot(right));
            top = std::min(top, corner.dot(down)), low = std::max(low, corner.dot(down));
        }
    if (face.normal.z < -0.9) grid *= 8; // coarser, because undersides are hardly ever seen
    auto points = [grid](double length) { return std::max(2, static_cast<int>(std::ceil(length / grid)) + 1); };
    return {index, left, top, far - left, low - top, points(far - left), points(low - top), 0, 0};
}

/// Packs the patches into rows. `patches` must be sorted, the highest first. Returns the total height.
int place(std::vector<Patch>& patches, int width) {
    int x = 0, y = 0, high = 0;
    for (Patch& patch : patches) {
        int columns = patch.columns + 2 * MARGIN, rows = patch.rows + 2 * MARGIN;
        if (x + columns > width) x = 0, y += high, high = 0;
        patch.x = x + MARGIN, patch.y = y + MARGIN;
        x += columns, high = std::max(high, rows);
    }
    return y + high;
}

struct Spot {
    Vector3 place, normal;
};
/// The point of a face at (`u`, `v`), and the normal there. `u` and `v` run from 0 to 1 across the face's patch.
Spot spotOf(const Block::Face& face, const Patch& patch, double u, double v) {
    if (face.land) {
        constexpr double relief = 2; // exaggerates slopes, or hills would hardly show
        Vector3 normal = face.land->normal(u, v);
        return {face.land->point(u, v), Vector3{normal.x * relief, normal.y * relief, normal.z}.normalised()};
    }
    return {face.right() * (patch.left + u * patch.wide) + face.down() * (patch.top + v * patch.high) +
                face.normal * face.corners[0].dot(face.normal),
            face.normal};
}

/// The share of the sun that is visible: four rays with slightly different directions make soft shadows.
double sunAt(const Vector3& toSun, const BlockTree& shades, const Vector3& point, const Vector3& normal) {
    double facing = normal.dot(toSun);
    if (facing <= 0) return 0;
    int seen = 0;
    for (int i = 0; i < 4; ++i) {
        Vector3 aside{(i & 1) ? 0.03 : -0.03, (i & 2) ? 0.03 : -0.03, 0};
        seen += shades.isFree(point, (toSun + aside).normalised());
    }
    return facing * seen / 4;
}

/// The normal of the face on which the point lies.
const Vector3& sideOf(const Block& block, const Vector3& point) {
    const auto distance = [&](const Block::Face& face) { return std::abs((point - face.corners[0]).dot(face.normal)); };
    return std::ranges::min_element(block.faces(), {}, distance)->normal;
}

/// Light from the sky: the visible share of it, and a little light that blocks and the ground reflect.
double skyAt(const BlockTree& shades, const Vector3& point, const Vector3& normal) {
    constexpr int rays = 14;
    constexpr double reach = 420; // blocks further away hide nothing
    double light = 0;
    for (int i = 0; i < rays; ++i) {
        const Vector3 to = rayFrom(normal, i, rays);
        light += to.z < -0.02 ? 0.42 : shades.isFree(point, to, reach) ? 0.85 + 0.15 * to.z : 0.28;
    }
    return light / rays;
}

/// Sunlight reflected by the blocks around, in their colours.
Ink glowAt(const Surroundings& around, const Vector3& toSun, const Vector3& point, const Vector3& normal) {
    constexpr int rays = 24;
    Ink glow{0, 0, 0};
    for (int i = 0; i < rays; ++i) {
        const Vector3 to = rayFrom(normal, i, rays);
        const BlockTree::Hit hit = around.blocks.nearest(point, to);
        if (!hit.block) continue;
        const Vector3 place = point + to * hit.distance;
        const Vector3& side = sideOf(*hit.block, place);
        const double facing = side.dot(toSun);
        if (facing <= 0 || !around.blocks.isFree(place + side * 1.5, toSun)) continue;
        const Ink given = around.colours.at(hit.block) * (facing / rays);
        glow.r += given.r, glow.g += given.g, glow.b += given.b;
    }
    return glow;
}

/// The point lights that replace a lamp. Each lamp is cut into pieces with four lights each, so that shadows are soft.
std::vector<Vector3> sourcesOf(const Lamp& lamp) {
    std::vector<Vector3> sources;
    for (const Block& block : *lamp.blocks) {
        Vector3 size = block.bounds().high - block.bounds().low;
        auto pieces = [&](double length) {
            return static_cast<int>(std::max(1.0, std::round(length / lamp.reach * 2)));
        };
        const int columns = pieces(size.x), rows = pieces(size.y), floors = pieces(size.z);
        for (int piece = 0; piece < columns * rows * floors; ++piece)
            for (int i = 0; i < 4; ++i) {
                const bool right = i & 1, back = i & 2;
                auto at = [](int number, int count, bool isFar) { return (number + (isFar ? 0.75 : 0.25)) / count; };
                sources.push_back(block.bounds().low +
                                  Vector3{size.x * at(piece % columns, columns, right),
                                          size.y * at(piece / columns % rows, rows, back),
                                          size.z * at(piece / columns / rows, floors, right != back)});
            }
    }
    return sources;
}

double lampAt(const std::vector<Vector3>& sources, double reach, const BlockTree& shades, const Vector3& point,
              const Vector3& normal) {
    double light = 0;
    for (const Vector3& source : sources) {
        const Vector3 way = source - point;
        const double far = way.length(), left = 1 - far * far / (reach * reach);
        if (left <= 0) continue;
        const Vector3 to = way.normalised();
        constexpr double round = 0.3; // wraps the light a little round to faces turned away from the lamp
        const double facing = (normal.dot(to) + round) / (1 + round);
        if (facing > 0 && shades.isFree(point, to, far)) light += facing * left * left / 2;
    }
    return light;
}

} // namespace

LightLayout::LightLayout(const std::vector<const Block::Face*>& faces, double grid) : corners(faces.size()) {
    int area = 0, widest = 0;
    for (size_t i = 0; i < faces.size(); ++i) {
        if (faces[i]->land && i > 0 && faces[i]->land == faces[i - 1]->land) continue;
        const Patch& patch = patches.emplace_back(patchOf(i, *faces[i], grid));
        area += (patch.columns + 2 * MARGIN) * (patch.rows + 2 * MARGIN);
        widest = std::max(widest, patch.columns + 2 * MARGIN);
    }
    std::ranges::sort(
        patches, [](const Patch& a, const Patch& b) { return a.rows != b.rows ? a.rows > b.rows : a.face < b.face; });
    // Powers of two keep the number of texture sizes low: software renderers compile an extra shader for each size.
    auto wholePower = [](int size) { return static_cast<int>(std::bit_ceil(static_cast<unsigned>(size))); };
    width = wholePower(std::max(widest, static_cast<int>(std::sqrt(area * 0.75))));
    height = wholePower(place(patches, width));
    std::map<const Land*, const Patch*> lands;
    auto put = [&](size_t number, const Patch& patch) {
        const Block::Face& face = *faces[number];
        for (const Vector3& corner : face.corners) {
            double u = patch.wide > 0 ? (corner.dot(face.right()) - patch.left) / patch.wide : 0;
            double v = patch.high > 0 ? (corner.dot(face.down()) - patch.top) / patch.high : 0;
            if (face.land) std::tie(u, v) = face.land->whereIs(corner);
            corners[number].emplace_back((patch.x + 0.5 + u * (patch.columns - 1)) / width,
                                         (patch.y + 0.5 + v * (patch.rows - 1)) / height);
        }
    };
    for (const Patch& patch : patches) put(patch.face, patch), lands[faces[patch.face]->land] = &patch;
    for (size_t i = 0; i < faces.size(); ++i)
        if (corners[i].empty()) put(i, *lands.at(faces[i]->land));
}

BakedLight bakeLight(const LightLayout& layout, const std::vector<const Block::Face*>& faces,
                     const Surroundings& around, const std::vector<Lamp>& lamps, const Vector3& toSun) {
    const BlockTree& shades = around.blocks;
    size_t width = static_cast<size_t>(layout.width), size = width * static_cast<size_t>(layout.height);
    BakedLight light{std::vector<float>(size),
                     std::vector<float>(size),
                     std::vector<Ink>(size),
                     {lamps.size(), std::vector<float>(size)}};
    const Vector3 sun = toSun.normalised();
    std::vector<std::vector<Vector3>> sources;
    for (const Lamp& lamp : lamps) sources.push_back(sourcesOf(lamp));
    for (const Patch& patch : layout.patches) {
        const Block::Face& face = *faces[patch.face];
        for (int y = -MARGIN; y < patch.rows + MARGIN; ++y)
            for (int x = -MARGIN; x < patch.columns + MARGIN; ++x) {
                // Slightly inside the face, so that samples at a wall's foot don't lie in the floor.
                double u = std::clamp(double(x) / (patch.columns - 1), 0.004, 0.996);
                double v = std::clamp(double(y) / (patch.rows - 1), 0.004, 0.996);
                auto [place, normal] = spotOf(face, patch, u, v);
                Vector3 point = place + normal * 1.5;
                size_t at = static_cast<size_t>(patch.y + y) * width + static_cast<size_t>(patch.x + x);
                light.sun[at] = static_cast<float>(sunAt(sun, shades, point, normal));
                light.sky[at] = static_cast<float>(skyAt(shades, point, normal));
                light.glow[at] = glowAt(around, sun, point, normal);
                for (size_t lamp = 0; lamp < lamps.size(); ++lamp)
                    light.lamps[lamp][at] =
                        static_cast<float>(lampAt(sources[lamp], lamps[lamp].reach, shades, point, normal));
            }
    }
    return light;
}
