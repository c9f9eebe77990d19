#include "tools/models/LightBaker.h"

#include <algorithm>
#include <bit>
#include <cmath>

namespace {

const Vector3 toSun = Vector3{600, -400, 1400}.normalised(); // against the light that the maps' rows name
constexpr int MARGIN = 1;                                    // points around a patch that repeat its edge

using Patch = LightLayout::Patch;

Patch patchOf(size_t index, const Block::Face& face, double grid) {
    Vector3 right = face.right(), down = face.down();
    double left = 1e9, top = 1e9, far = -1e9, low = -1e9;
    for (const Vector3& corner : face.corners) {
        left = std::min(left, corner.dot(right)), far = std::max(far, corner.dot(right));
        top = std::min(top, corner.dot(down)), low = std::max(low, corner.dot(down));
    }
    if (face.normal.z < -0.9) grid *= 8; // hardly ever seen
    auto points = [grid](double length) { return std::max(2, static_cast<int>(std::ceil(length / grid)) + 1); };
    return {index, left, top, far - left, low - top, points(far - left), points(low - top), 0, 0};
}

/// Sets the patches row by row, the highest first; the height that they take.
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

bool isFree(const std::vector<const Block*>& blocks, const Vector3& from, const Vector3& direction) {
    return std::ranges::none_of(blocks, [&](const Block* block) { return block->distance(from, direction) < 1e9; });
}

/// Four rays that part a little, so that shadows have soft edges.
double sunAt(const std::vector<const Block*>& blocks, const Vector3& point, const Vector3& normal) {
    double facing = normal.dot(toSun);
    if (facing <= 0) return 0;
    int seen = 0;
    for (int i = 0; i < 4; ++i) {
        Vector3 aside{(i & 1) ? 0.03 : -0.03, (i & 2) ? 0.03 : -0.03, 0};
        seen += isFree(blocks, point, (toSun + aside).normalised());
    }
    return facing * seen / 4;
}

/// The open share of what lies before the face; what is built gives back a little light itself.
double skyAt(const std::vector<const Block*>& blocks, const Vector3& point, const Vector3& normal) {
    constexpr int rays = 14;
    constexpr double reach = 420; // what is further off hides nothing
    std::vector<const Block*> near;
    for (const Block* block : blocks)
        if (block->isNear(point, reach)) near.push_back(block);
    double light = 0;
    Vector3 across = std::abs(normal.z) > 0.9 ? Vector3{1, 0, 0} : Vector3{0, 0, 1};
    across = across.cross(normal).normalised();
    Vector3 other = normal.cross(across);
    for (int i = 0; i < rays; ++i) {
        double part = (i + 0.5) / rays, angle = i * 2.399963, flat = std::sqrt(part);
        Vector3 to =
            across * (flat * std::cos(angle)) + other * (flat * std::sin(angle)) + normal * std::sqrt(1 - part);
        light += to.z < -0.02 ? 0.62 : isFree(near, point, to) ? 0.85 + 0.15 * to.z : 0.4;
    }
    return light / rays;
}

} // namespace

LightLayout::LightLayout(const std::vector<const Block::Face*>& faces, double grid) : corners(faces.size()) {
    int area = 0, widest = 0;
    for (size_t i = 0; i < faces.size(); ++i) {
        const Patch& patch = patches.emplace_back(patchOf(i, *faces[i], grid));
        area += (patch.columns + 2 * MARGIN) * (patch.rows + 2 * MARGIN);
        widest = std::max(widest, patch.columns + 2 * MARGIN);
    }
    std::ranges::sort(
        patches, [](const Patch& a, const Patch& b) { return a.rows != b.rows ? a.rows > b.rows : a.face < b.face; });
    // Renderers without a GPU compile another program for each odd size.
    auto wholePower = [](int size) { return static_cast<int>(std::bit_ceil(static_cast<unsigned>(size))); };
    width = wholePower(std::max(widest, static_cast<int>(std::sqrt(area * 0.75))));
    height = wholePower(place(patches, width));
    for (const Patch& patch : patches) {
        const Block::Face& face = *faces[patch.face];
        for (const Vector3& corner : face.corners) {
            double u = patch.wide > 0 ? (corner.dot(face.right()) - patch.left) / patch.wide : 0;
            double v = patch.high > 0 ? (corner.dot(face.down()) - patch.top) / patch.high : 0;
            corners[patch.face].emplace_back((patch.x + 0.5 + u * (patch.columns - 1)) / width,
                                             (patch.y + 0.5 + v * (patch.rows - 1)) / height);
        }
    }
}

BakedLight bakeLight(const LightLayout& layout, const std::vector<const Block::Face*>& faces,
                     const std::vector<const Block*>& blocks) {
    size_t width = static_cast<size_t>(layout.width), size = width * static_cast<size_t>(layout.height);
    BakedLight light{std::vector<float>(size), std::vector<float>(size)};
    for (const Patch& patch : layout.patches) {
        const Block::Face& face = *faces[patch.face];
        Vector3 right = face.right(), down = face.down();
        Vector3 off = face.normal * (face.corners[0].dot(face.normal) + 1.5);
        for (int y = -MARGIN; y < patch.rows + MARGIN; ++y)
            for (int x = -MARGIN; x < patch.columns + MARGIN; ++x) {
                // A little inside, so that a wall's foot doesn't look into the floor.
                double u = std::clamp(double(x) / (patch.columns - 1), 0.004, 0.996);
                double v = std::clamp(double(y) / (patch.rows - 1), 0.004, 0.996);
                Vector3 point = right * (patch.left + u * patch.wide) + down * (patch.top + v * patch.high) + off;
                size_t at = static_cast<size_t>(patch.y + y) * width + static_cast<size_t>(patch.x + x);
                light.sun[at] = static_cast<float>(sunAt(blocks, point, face.normal));
                light.sky[at] = static_cast<float>(skyAt(blocks, point, face.normal));
            }
    }
    return light;
}
