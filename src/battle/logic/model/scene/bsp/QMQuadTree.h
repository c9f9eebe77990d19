#pragma once
#include "battle/logic/model/scene/bsp/QMMeshNode.h"
#include "battle/logic/model/scene/bsp/QMQuadTreeNode.h"

class Node3D;

namespace qm {

/// A quadtree of a map's meshes by their position, seen from above.
class QMQuadTree : public Object {
public:
    QMQuadTree(int32_t maxDepth, double size, double height = 1000000);

    void markForUpdate(const Ref<Node3D>& object); // ignores nodes that aren't meshes
    void update();                                 // adds the marked meshes to the tree, the last one first
    void traverse(QMMeshCollector& collector);

    Ref<QMQuadTreeNode> rootNode;

private:
    std::vector<Ref<QMMeshNode>> _updateQueue;
};

} // namespace qm
