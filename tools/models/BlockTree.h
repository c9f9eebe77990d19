#pragma once
#include "tools/models/Blocks.h"

#include <cstddef>
#include <limits>

/// One of `count` rays that part evenly from a surface, more of them straight on than aslant.
Vector3 rayFrom(const Vector3& normal, int number, int count);

/// Finds quickly which of many blocks a ray meets. They have to outlive it.
class BlockTree {
public:
    explicit BlockTree(std::vector<const Block*> blocks);

    /// To the nearest one, infinite without any.
    double distance(const Vector3& from, const Vector3& direction) const { return nearest(from, direction).distance; }
    struct Hit {
        const Block* block = nullptr;
        double distance = std::numeric_limits<double>::infinity();
    };
    Hit nearest(const Vector3& from, const Vector3& direction) const;
    bool isFree(const Vector3& from, const Vector3& direction,
                double reach = std::numeric_limits<double>::infinity()) const;
    /// One and the same block holds all of them.
    bool holds(const std::vector<Vector3>& points) const;

private:
    struct Branch {
        Bounds bounds;
        size_t first, last; // of its blocks; none when it parts
        size_t next;        // branch, when this one is missed
    };
    void grow(size_t first, size_t last);
    template <class Meet> // called with each block that is met and its distance; false ends it
    void follow(const Vector3& from, const Vector3& direction, const double& reach, Meet&& meet) const;

    std::vector<const Block*> blocks_;
    std::vector<Branch> branches_;
};
