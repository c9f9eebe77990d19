#pragma once
#include "tools/models/Blocks.h"

#include <cstddef>
#include <limits>

/// Direction of ray `number` out of `count`, cosine-weighted over the hemisphere around `normal`.
Vector3 rayFrom(const Vector3& normal, int number, int count);

/// Bounding volume hierarchy that finds the blocks hit by a ray. The blocks must outlive the tree.
class BlockTree {
public:
    explicit BlockTree(std::vector<const Block*> blocks);

    /// Distance to the nearest block; infinite if the ray hits none.
    double distance(const Vector3& from, const Vector3& direction) const { return nearest(from, direction).distance; }
    struct Hit {
        const Block* block = nullptr;
        double distance = std::numeric_limits<double>::infinity();
    };
    Hit nearest(const Vector3& from, const Vector3& direction) const;
    bool isFree(const Vector3& from, const Vector3& direction,
                double reach = std::numeric_limits<double>::infinity()) const;
    /// Whether a single block contains all points.
    bool holds(const std::vector<Vector3>& points) const;

private:
    struct Branch {
        Bounds bounds;
        size_t first, last; // range of a leaf's blocks; empty for an inner node
        size_t next;        // index of the branch to test next if the ray misses these `bounds`
    };
    void grow(size_t first, size_t last);
    template <class Meet> // `meet(block, distance)` is called for each hit; false ends the search
    void follow(const Vector3& from, const Vector3& direction, const double& reach, Meet&& meet) const;

    std::vector<const Block*> blocks_;
    std::vector<Branch> branches_;
};
