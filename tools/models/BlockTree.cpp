/*
 * Finds the convex blocks that a ray meets, using a tree of bounding boxes in one flat array, and
 * supplies ray directions over a hemisphere. The constructor stores each branch directly before
 * its descendants, so a walk needs no stack: it moves on by one or jumps to next. The queries
 * nearest(), isFree() and holds() share the walk in follow() and differ in the callback they give
 * it.
 */
#include "tools/models/BlockTree.h"

#include <algorithm>
#include <cmath>

Vector3 rayFrom(const Vector3& normal, int number, int count) {
    // For a normal close to z the cross product with z would almost vanish, so x serves as the
    // helper axis there.
    Vector3 across = std::abs(normal.z) > 0.9 ? Vector3{1, 0, 0} : Vector3{0, 0, 1};
    across = across.cross(normal).normalised();
    const Vector3 other = normal.cross(across);
    // Successive rays turn by the golden angle and so spread evenly. Ray 0 of 4 has part 0.125,
    // which puts it 0.354 sideways and 0.935 along the normal.
    const double part = (number + 0.5) / count, angle = number * 2.399963, flat = std::sqrt(part);
    return across * (flat * std::cos(angle)) + other * (flat * std::sin(angle)) + normal * std::sqrt(1 - part);
}

BlockTree::BlockTree(std::vector<const Block*> blocks) : blocks_(std::move(blocks)) {
    if (!blocks_.empty()) grow(0, blocks_.size());
}

void BlockTree::grow(size_t first, size_t last) {
    constexpr size_t few = 4;
    Bounds bounds = blocks_[first]->bounds(), middles{bounds.centre(), bounds.centre()};
    for (size_t i = first; i < last; ++i) {
        const Bounds& own = blocks_[i]->bounds();
        bounds.add(own.low), bounds.add(own.high), middles.add(own.centre());
    }
    // An index and not a reference, because the recursive calls below can reallocate branches_.
    const size_t here = branches_.size();
    const bool parts = last - first > few;
    branches_.push_back({bounds, first, parts ? first : last, 0});
    if (parts) {
        Vector3 size = middles.high - middles.low;
        double Vector3::* along = size.x >= size.y && size.x >= size.z ? &Vector3::x
                                  : size.y >= size.z                   ? &Vector3::y
                                                                       : &Vector3::z;
        size_t half = (first + last) / 2;
        auto at = [&](size_t i) { return blocks_.begin() + static_cast<std::ptrdiff_t>(i); };
        // Splits at the median centre along the longest axis: 10 blocks become 5 and 5. Both
        // halves are non-empty, as more than four blocks arrive here.
        std::nth_element(at(first), at(half), at(last), [&](const Block* a, const Block* b) {
            return a->bounds().centre().*along < b->bounds().centre().*along;
        });
        grow(first, half), grow(half, last);
    }
    branches_[here].next = branches_.size();
}

template <class Meet>
void BlockTree::follow(const Vector3& from, const Vector3& direction, const double& reach, Meet&& meet) const {
    // The parameter reach is a reference on purpose: nearest() passes its own hit distance, which
    // shrinks with each hit and rules out farther boxes.
    const Vector3 pace{1 / direction.x, 1 / direction.y, 1 / direction.z};
    auto passes = [&](const Bounds& box) {
        double in = 0, out = reach;
        for (double Vector3::* along : {&Vector3::x, &Vector3::y, &Vector3::z}) {
            double one = (box.low.*along - from.*along) * pace.*along;
            double other = (box.high.*along - from.*along) * pace.*along;
            in = std::max(in, std::min(one, other)), out = std::min(out, std::max(one, other));
        }
        return in <= out;
    };
    for (size_t i = 0; i < branches_.size();) {
        const Branch& branch = branches_[i];
        if (!passes(branch.bounds)) {
            i = branch.next;
            continue;
        }
        for (size_t block = branch.first; block < branch.last; ++block)
            if (double far = blocks_[block]->distance(from, direction); far < reach && !meet(*blocks_[block], far))
                return;
        ++i;
    }
}

BlockTree::Hit BlockTree::nearest(const Vector3& from, const Vector3& direction) const {
    Hit hit;
    follow(from, direction, hit.distance, [&](const Block& block, double far) { return hit = {&block, far}, true; });
    return hit;
}

bool BlockTree::isFree(const Vector3& from, const Vector3& direction, double reach) const {
    bool isFree = true;
    // The assignment's value is also the callback's answer, so the first hit ends the search.
    follow(from, direction, reach, [&](const Block&, double) { return isFree = false; });
    return isFree;
}

bool BlockTree::holds(const std::vector<Vector3>& points) const {
    const Vector3 anywhere = Vector3{3, 4, 12}.normalised();
    bool isHeld = false;
    // A distance of 0 means that the point is inside, whatever the direction. The tiny reach
    // limits the search to blocks around the first point; an empty list makes at() throw.
    follow(points.at(0), anywhere, 1e-6, [&](const Block& block, double) {
        isHeld =
            std::ranges::all_of(points, [&](const Vector3& point) { return block.distance(point, anywhere) == 0; });
        return !isHeld;
    });
    return isHeld;
}
