#pragma once
#include "battle/logic/model/scene/bsp/QMSceneNode.h"

class Node3D;

namespace qm {

/// A square cell, as high as the whole tree. Left is smaller x, near is smaller y.
class QMQuadTreeNode : public QMSceneNode {
public:
    explicit QMQuadTreeNode(int32_t maxDepth = 5, double side = 10000, double height = 1000000, double centerX = 0,
                            double centerY = 0, int32_t depth = 0);

    const double centerX, centerY, side, height;
    const int32_t depth;
    const bool leaf;
    Ref<QMQuadTreeNode> leftNear, rightNear, leftFar, rightFar; // null for leaves

    /// The smallest cell that contains the mesh's bounds. Meshes outside the tree belong to a cell at its edge.
    QMSceneNode& findNodeForMesh(const Mesh& mesh) override;
    QMQuadTreeNode& findNodeForBounds(const Bounds& bounds);
    /// The bounds of a mesh, in its parent's coordinates.
    static Bounds getMeshBoundsNumber(const Node3D& mesh);

    bool intersectRay(const QMMeshCollector& sweep) const override { return _box.meets(sweep); }

private:
    Box _box;
};

} // namespace qm
