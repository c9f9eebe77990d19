#pragma once
#include "platform/scene/collider/Face.h"

#include <span>
#include <vector>

class Geometry;

namespace collider {

/// A bounding volume hierarchy of a geometry's triangles, in the geometry's own coordinates. So all meshes and bodies
/// with this geometry share one tree.
class TriangleTree {
public:
    /// Built at first use and again after the geometry has changed. Lives as long as the geometry.
    static const TriangleTree& of(const Geometry& geometry);

    /// Calls `visit(Face)` for each triangle that may lie in `reach`. After a hit, `visit` may narrow `reach`, so that
    /// farther triangles are skipped.
    template <class Visit>
    void visit(const Transform& toBall, const Reach& reach, Visit&& visit) const {
        bool mirrored = mirrors(toBall);
        for (size_t at = 0; at < boxes_.size();) {
            const Box& box = boxes_[at];
            if (!box.meets(toBall, reach)) {
                at = box.next;
                continue;
            }
            for (uint32_t i = box.first; i < box.first + box.count; ++i) {
                const Triangle& t = triangles_[i];
                visit(Face(toBall.point(t.corner(0)), toBall.point(t.corner(1)), toBall.point(t.corner(2)), mirrored));
            }
            ++at;
        }
    }

private:
    struct Triangle {
        float numbers[9];
        Vector3 corner(int i) const { return {numbers[i * 3], numbers[i * 3 + 1], numbers[i * 3 + 2]}; }
        /// Three times the middle, which is enough for comparing triangles.
        float middle(int axis) const { return numbers[axis] + numbers[axis + 3] + numbers[axis + 6]; }
    };
    struct Box {
        float low[3], high[3];
        uint32_t next;         // index of the next box that isn't inside this one
        uint32_t first, count; // the box's triangles, if it has no boxes inside
        bool meets(const Transform& toBall, const Reach& reach) const;
    };

    explicit TriangleTree(const Geometry& geometry);
    bool madeOf(const Geometry& geometry) const;
    void enclose(size_t first, size_t end);

    std::vector<Triangle> triangles_;
    std::vector<Box> boxes_; // depth first: each before the boxes inside it
    // The geometry's data from which the tree was built. If the geometry gets other data, the tree is rebuilt.
    std::span<const uint32_t> indices_;
    std::span<const float> positions_;
};

} // namespace collider
