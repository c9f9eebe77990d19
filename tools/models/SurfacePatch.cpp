/*
 * Samples, packs and solidifies the unrolled sides of tubes. `at` blends the four grid points
 * round a position. `layOut` searches for a common scale by trial packings, and these write
 * `left`, `top` and `scale` into the patches, so the three describe a place in the shared texture
 * only after it has run. `solidsOf` needs no layout: it reads just the grid and turns the ring
 * between two neighbouring rows into a closed block.
 */
#include "tools/models/SurfacePatch.h"

#include <algorithm>
#include <cmath>

/// Finds the two neighbours of `x` among the ascending `marks`. Returns the index of the lower one, and how far `x` is
/// from there to the higher one, from 0 to 1.
static std::pair<size_t, double> between(const std::vector<double>& marks, double x) {
    // Marks 0, 2, 6 and x = 3 give index 1 and (3 - 2) / 4 = 0.25. At the last mark the clamp
    // steps back one, so that the fraction becomes 1 and `before + 1` still exists. This needs at
    // least two marks.
    const auto next = std::ranges::upper_bound(marks, x);
    const size_t before = static_cast<size_t>(
        std::clamp<std::ptrdiff_t>(next - marks.begin() - 1, 0, static_cast<std::ptrdiff_t>(marks.size()) - 2));
    const double span = marks[before + 1] - marks[before];
    return {before, span > 0 ? std::clamp((x - marks[before]) / span, 0.0, 1.0) : 0};
}

SurfacePatch::Point SurfacePatch::at(double x, double y) const {
    const auto [column, right] = between(across, x);
    const auto [row, low] = between(down, y);
    const Point* first = &points[row * across.size() + column];
    const Point &a = first[0], &b = first[1], &c = first[across.size()], &d = first[across.size() + 1];
    auto mix = [right = right, low = low](const auto& one, const auto& two, const auto& three, const auto& four) {
        return (one * (1 - right) + two * right) * (1 - low) + (three * (1 - right) + four * right) * low;
    };
    Point point{mix(a.place, b.place, c.place, d.place), mix(a.normal, b.normal, c.normal, d.normal).normalised(),
                mix(a.bend, b.bend, c.bend, d.bend)};
    if (isSmooth) return point;
    // The cross product of the cell's diagonals gives one normal for the whole cell. Its sign
    // follows the blended normal; a cell without area keeps that one.
    const Vector3 flat = (d.place - a.place).cross(c.place - b.place);
    if (flat != Vector3{}) point.normal = (flat.dot(point.normal) < 0 ? -flat : flat).normalised();
    return point;
}

/// Places the patches one after the other, each as close to the texture's top as possible. `texels` is the scale, in
/// texels per unit. Returns false if the texture has no room for all.
static bool place(const std::vector<SurfacePatch*>& patches, int side, double texels) {
    std::vector<int> filled(static_cast<size_t>(side)); // how far each column is filled from the top
    for (SurfacePatch* patch : patches) {
        const double scale = texels * patch->detail;
        const int columns = static_cast<int>(std::ceil(patch->width() * scale)) + 2 * PATCH_MARGIN;
        const int rows = static_cast<int>(std::ceil(patch->height() * scale)) + 2 * PATCH_MARGIN;
        auto at = [&filled](int x) { return filled.begin() + x; };
        int left = 0, top = side;
        for (int x = 0; x + columns <= side; ++x) {
            // Starting one column further right on the same level can't bring the patch closer to
            // the top: the window still contains that level and only gains a column.
            if (x > 0 && *at(x) == *at(x - 1)) continue;
            const int low = *std::max_element(at(x), at(x + columns));
            if (low < top) left = x, top = low;
        }
        if (top + rows > side) return false;
        std::fill(at(left), at(left + columns), top + rows);
        patch->left = double(left + PATCH_MARGIN) / side, patch->top = double(top + PATCH_MARGIN) / side;
        patch->scale = scale / side;
    }
    return true;
}

void layOut(const std::vector<SurfacePatch*>& patches, int side) {
    // Negated heights sort the tallest patch first, and the number breaks ties by the order given.
    std::vector<std::pair<long, size_t>> heights;
    for (const SurfacePatch* patch : patches)
        heights.emplace_back(-std::lround(patch->height() * patch->detail * 16), heights.size());
    std::ranges::sort(heights);
    std::vector<SurfacePatch*> sorted;
    for (const auto& [height, number] : heights) sorted.push_back(patches[number]);
    double fits = 0, most = 32;
    for (int i = 0; i < 16; ++i) {
        const double middle = (fits + most) / 2;
        (place(sorted, side, middle) ? fits : most) = middle;
    }
    // The last trial may have failed halfway and left some patches with its positions, so the best
    // scale is packed once more.
    place(sorted, side, fits);
}

std::vector<Block> solidsOf(const std::vector<SurfacePatch*>& patches) {
    std::vector<Block> solids;
    auto add = [&solids](const SurfacePatch& patch, size_t row, bool isMirrored) {
        const size_t columns = patch.across.size();
        // The last column repeats the first and would count twice, so it is left out. With 9
        // columns 16 points remain, hence 0.5 / 8.
        Vector3 middle;
        for (size_t i = 0; i + 1 < columns; ++i)
            middle += patch.points[row * columns + i].place + patch.points[(row + 1) * columns + i].place;
        middle = middle * (0.5 / double(columns - 1));
        std::vector<Block::Face> faces;
        auto face = [&](std::vector<Vector3> corners) {
            for (size_t i = 0; i < corners.size() && corners.size() > 2;)
                if ((corners[i] - corners[(i + 1) % corners.size()]).length() < 1e-4)
                    corners.erase(corners.begin() + static_cast<std::ptrdiff_t>(i));
                else ++i;
            if (corners.size() < 3) return;
            const Vector3 normal = (corners[1] - corners[0]).cross(corners[2] - corners[0]);
            if (normal.length() < 1e-6) return;
            // Corners run counterclockwise as seen from outside, away from `middle`. Mirroring x
            // turns that round, so the list is reversed again.
            if (normal.dot(corners[0] - middle) < 0) std::ranges::reverse(corners);
            if (isMirrored) {
                for (Vector3& corner : corners) corner.x = -corner.x;
                std::ranges::reverse(corners);
            }
            faces.push_back({std::move(corners), {}});
        };
        std::vector<Vector3> first, last;
        for (size_t i = 0; i + 1 < columns; ++i) {
            const SurfacePatch::Point *one = &patch.points[row * columns + i], *other = one + columns;
            face({one[0].place, one[1].place, other[1].place, other[0].place});
            first.push_back(one->place), last.push_back(other->place);
        }
        face(std::move(first)), face(std::move(last));
        // Fewer than four faces can't enclose a space.
        if (faces.size() > 3) solids.emplace_back(std::move(faces));
    };
    for (const SurfacePatch* patch : patches)
        for (size_t row = 0; row + 1 < patch->down.size(); ++row)
            for (int i = 0; i <= int{patch->isTwin}; ++i) add(*patch, row, i == 1);
    return solids;
}
