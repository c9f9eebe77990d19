#include "battle/logic/model/scene/bsp/QMSceneNode.h"

#include "battle/logic/model/scene/bsp/QMMeshCollector.h"

namespace qm {

void QMSceneNode::acceptTraverser(QMMeshCollector& collector) const {
    if (_meshCount == 0 || !intersectRay(collector)) return;
    for (const Ref<QMSceneNode>& child : _children) child->acceptTraverser(collector);
}

void QMSceneNode::addNode(const Ref<QMSceneNode>& node) {
    node->parent = this;
    _children.push_back(node);
    count(node->_meshCount);
}

void QMSceneNode::removeNode(const Ref<QMSceneNode>& node) {
    const auto found = std::find(_children.begin(), _children.end(), node);
    if (found == _children.end()) return;
    count(-node->_meshCount);
    node->parent = nullptr;
    std::swap(*found, _children.back());
    _children.pop_back();
}

void QMSceneNode::removeFromParent() {
    if (parent) parent->removeNode(Ref(this));
}

void QMSceneNode::count(int32_t meshes) {
    for (QMSceneNode* node = this; node; node = node->parent) node->_meshCount += meshes;
}

namespace {

/// Whether, on one axis, a moving ellipsoid stays entirely below or entirely above the range from `low` to `high`.
bool passes(double from, double way, double radius, double low, double high) {
    return (from + radius < low && from + way + radius < low) || (from - radius > high && from + way - radius > high);
}

} // namespace

// A quick test: first on each axis, then by the box's horizontal distance from the line of movement. It may accept
// boxes that the ellipsoid misses, because the collider finds the exact contacts later.
bool QMSceneNode::Box::meets(const QMMeshCollector& sweep) const {
    const Vector3 &from = sweep.origPoint, &way = sweep.tarPoint;
    if (passes(from.x, way.x, sweep.radiusX, low.x, high.x) || passes(from.y, way.y, sweep.radiusY, low.y, high.y) ||
        passes(from.z, way.z, sweep.radiusZ, low.z, high.z))
        return false;
    if (way.x == 0 && way.y == 0) return true;

    const double dx = (low.x + high.x) / 2 - from.x, dy = (low.y + high.y) / 2 - from.y;
    if (way.x == 0) return std::abs(dx) - sweep.radiusX <= halfX;
    if (way.y == 0) return std::abs(dy) - sweep.radiusY <= halfY;
    const double aside = std::abs(dx * sweep.acrossX + dy * sweep.acrossY);
    const double radius = std::max(sweep.radiusX, sweep.radiusY);
    return radius > 0 ? aside - radius <= reach : aside * aside <= reach2;
}

} // namespace qm
