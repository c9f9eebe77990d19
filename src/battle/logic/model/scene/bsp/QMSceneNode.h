#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <vector>

class Mesh;

namespace qm {

struct QMMeshCollector;

/// A node of the tree that finds a map's meshes by position. It owns its children.
class QMSceneNode : public Object {
public:
    QMSceneNode* parent = nullptr;
    const std::vector<Ref<QMSceneNode>>& children() const { return _children; }

    /// The node to which a mesh should be added.
    virtual QMSceneNode& findNodeForMesh(const Mesh& /*mesh*/) { return *this; }
    /// Whether the moving ellipsoid of the search may touch something in this node.
    virtual bool intersectRay(const QMMeshCollector& /*sweep*/) const { return true; }
    virtual void acceptTraverser(QMMeshCollector& collector) const;

    void addNode(const Ref<QMSceneNode>& node);
    void removeNode(const Ref<QMSceneNode>& node); // the last child takes its place in `children`
    void removeFromParent();

protected:
    /// A bounding box, and the circle around it as seen from above.
    struct Box {
        Vector3 low, high;
        double halfX = 0, halfY = 0;
        double reach = 0;  // the circle's radius
        double reach2 = 0; // the circle's radius squared

        bool meets(const QMMeshCollector& sweep) const;
    };
    int32_t _meshCount = 0; // number of meshes in this node and below

private:
    void count(int32_t meshes); // adds to `_meshCount` of this node and its ancestors
    std::vector<Ref<QMSceneNode>> _children;
};

} // namespace qm
