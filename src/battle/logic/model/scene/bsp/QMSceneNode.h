#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <vector>

class Mesh;

namespace qm {

struct QMMeshCollector;

/// A node of the tree in which a map's meshes are looked up. It holds its children.
class QMSceneNode : public Object {
public:
    QMSceneNode* parent = nullptr;
    const std::vector<Ref<QMSceneNode>>& children() const { return _children; }

    /// The node that is to hold a mesh.
    virtual QMSceneNode& findNodeForMesh(const Mesh& /*mesh*/) { return *this; }
    /// Whether the ellipsoid may touch it.
    virtual bool intersectRay(const QMMeshCollector& /*sweep*/) const { return true; }
    virtual void acceptTraverser(QMMeshCollector& collector) const;

    void addNode(const Ref<QMSceneNode>& node);
    void removeNode(const Ref<QMSceneNode>& node); // the last child takes its place
    void removeFromParent();

protected:
    /// A box and, seen from above, the circle around it.
    struct Box {
        Vector3 low, high;
        double halfX = 0, halfY = 0;
        double reach = 0;  // of the circle: for an ellipsoid,
        double reach2 = 0; // and squared for a bare segment

        bool meets(const QMMeshCollector& sweep) const;
    };
    int32_t _meshCount = 0; // at and below it

private:
    void count(int32_t meshes); // here and in all above
    std::vector<Ref<QMSceneNode>> _children;
};

} // namespace qm
