#pragma once
#include "battle/logic/model/scene/bsp/QMMeshNode.h"
#include "battle/logic/model/scene/bsp/QMQuadTreeNode.h"

class Node3D;

namespace qm {

/// A map's meshes by where they lie, seen from above.
class QMQuadTree : public Object {
public:
    QMQuadTree(int32_t maxDepth, double size, double height = 1000000);

    void markForUpdate(const Ref<Node3D>& object); // anything but a mesh is left out
    void update();                                 // places those marked, the latest first
    void traverse(QMMeshCollector& collector);

    Ref<QMQuadTreeNode> rootNode;

private:
    std::vector<Ref<QMMeshNode>> _updateQueue;
};

} // namespace qm
