#pragma once
#include "battle/logic/model/scene/bsp/QMSceneNode.h"

namespace qm {

/// Holds one mesh of the map.
class QMMeshNode : public QMSceneNode {
public:
    explicit QMMeshNode(const Ref<Mesh>& mesh);

    const Ref<Mesh> mesh;
    bool intersectRay(const QMMeshCollector& sweep) const override { return _box.meets(sweep); }
    void acceptTraverser(QMMeshCollector& collector) const override;

private:
    Box _box;
};

} // namespace qm
