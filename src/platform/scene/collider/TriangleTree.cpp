/*
 * Builds a tree of boxes around a geometry's triangles and keeps it in the geometry for later
 * calls. The constructor copies the usable triangles, and `enclose` then sorts them into nested
 * boxes by halving. `visit` walks the finished boxes in order and uses `Box::meets` to skip whole
 * branches.
 */
#include "platform/scene/collider/TriangleTree.h"

#include "platform/scene/Geometry.h"

#include <algorithm>

namespace collider {

constexpr size_t IN_A_BOX = 4;

// The returned reference is valid until a later call finds other data and replaces the tree.
const TriangleTree& TriangleTree::of(const Geometry& geometry) {
    std::shared_ptr<const TriangleTree>& tree = geometry.triangles_;
    if (!tree || !tree->madeOf(geometry)) tree.reset(new TriangleTree(geometry));
    return *tree;
}

// Compares addresses and sizes, not contents, which keeps the check cheap enough for each call.
bool TriangleTree::madeOf(const Geometry& geometry) const {
    auto same = [](auto one, auto other) { return one.data() == other.data() && one.size() == other.size(); };
    return same(indices_, std::span(geometry.indices)) && same(positions_, geometry.positions());
}

TriangleTree::TriangleTree(const Geometry& geometry) : indices_(geometry.indices), positions_(geometry.positions()) {
    for (size_t i = 0; i + 2 < indices_.size(); i += 3) {
        Triangle triangle;
        bool sound = true;
        for (size_t corner = 0; corner < 3; ++corner)
            for (size_t axis = 0; axis < 3; ++axis) {
                // Widened before multiplying: in 32 bits, index 1431655766 times 3 would wrap
                // round to 2 and pass the range check.
                size_t at = size_t{indices_[i + corner]} * 3 + axis;
                float number = at < positions_.size() ? positions_[at] : NAN;
                triangle.numbers[corner * 3 + axis] = number;
                sound = sound && std::isfinite(number);
            }
        // Triangles with missing or non-finite corners are dropped, because NaN would break the
        // ordering that `nth_element` relies on.
        if (sound) triangles_.push_back(triangle);
    }
    if (!triangles_.empty()) enclose(0, triangles_.size());
}

void TriangleTree::enclose(size_t first, size_t end) {
    // An index rather than a reference, because the recursive calls grow `boxes_` and may move its
    // contents.
    size_t own = boxes_.size();
    Box box{};
    int longest = 0;
    for (int axis = 0; axis < 3; ++axis) {
        box.low[axis] = HUGE_VALF, box.high[axis] = -HUGE_VALF;
        for (size_t i = first; i < end; ++i)
            for (int corner = 0; corner < 3; ++corner) {
                float number = triangles_[i].numbers[corner * 3 + axis];
                box.low[axis] = std::min(box.low[axis], number), box.high[axis] = std::max(box.high[axis], number);
            }
        if (box.high[axis] - box.low[axis] > box.high[longest] - box.low[longest]) longest = axis;
    }
    boxes_.push_back(box);
    if (end - first <= IN_A_BOX) {
        boxes_[own].first = static_cast<uint32_t>(first), boxes_[own].count = static_cast<uint32_t>(end - first);
    } else {
        auto at = [this](size_t i) { return triangles_.begin() + static_cast<std::ptrdiff_t>(i); };
        // Over four triangles are split at the median, so neither half is empty and the recursion
        // ends. `nth_element` sorts only as far as this split needs.
        size_t half = (first + end) / 2;
        std::nth_element(at(first), at(half), at(end), [longest](const Triangle& one, const Triangle& other) {
            return one.middle(longest) < other.middle(longest);
        });
        enclose(first, half);
        enclose(half, end);
    }
    // All boxes inside this one have been added by now. With 10 triangles, the first half takes
    // boxes 1 to 3, so box 1 gets `next` 4.
    boxes_[own].next = static_cast<uint32_t>(boxes_.size());
}

bool TriangleTree::Box::meets(const Transform& t, const Reach& reach) const {
    double x = (double{high[0]} - low[0]) / 2, y = (double{high[1]} - low[1]) / 2, z = (double{high[2]} - low[2]) / 2;
    // Encloses the transformed box in an upright one, which can only be larger. A cube of half
    // size 1, turned by 45 degrees about z, gets 1.41 in x and y.
    return reach.meets(t.point({low[0] + x, low[1] + y, low[2] + z}),
                       {std::abs(t.a) * x + std::abs(t.b) * y + std::abs(t.c) * z,
                        std::abs(t.e) * x + std::abs(t.f) * y + std::abs(t.g) * z,
                        std::abs(t.i) * x + std::abs(t.j) * y + std::abs(t.k) * z});
}

} // namespace collider
