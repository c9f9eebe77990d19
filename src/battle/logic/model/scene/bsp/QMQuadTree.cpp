/*
 * Sorts the meshes of a map into square cells, so that a search for the meshes along a move can
 * skip whole areas. The constructor builds all cells at once, and they don't change afterwards.
 * Meshes first wait in a queue, and `update` moves each one into the smallest cell that holds it
 * entirely. A search descends from the root, passes over cells that are empty or out of reach, and
 * collects the meshes whose boxes pass the same test.
 */
#include "battle/logic/model/scene/bsp/QMQuadTree.h"

#include "battle/logic/model/scene/bsp/QMMeshCollector.h"
#include "platform/scene/Mesh.h"

namespace qm {

// --- The tree ----------------------------------------------------------------------------------------------------

QMQuadTree::QMQuadTree(int32_t maxDepth, double size, double height)
    : rootNode(make<QMQuadTreeNode>(maxDepth, size, height)) {}

// Mark a mesh once its transform is final: the new node copies the mesh's box here and doesn't
// follow later moves. A mesh that has no bounds even after `computeBounds` is left out, because
// the node's constructor reads them.
void QMQuadTree::markForUpdate(const Ref<Node3D>& object) {
    const Ref<Mesh> mesh = object.as<Mesh>();
    if (!mesh) return;
    if (!mesh->bounds()) mesh->computeBounds();
    if (mesh->bounds()) _updateQueue.push_back(make<QMMeshNode>(mesh));
}

void QMQuadTree::update() {
    for (; !_updateQueue.empty(); _updateQueue.pop_back()) {
        const Ref<QMMeshNode> node = _updateQueue.back();
        QMSceneNode& cell = rootNode->findNodeForMesh(*node->mesh);
        if (node->parent == &cell) continue;
        // Must come before `addNode`, which overwrites `parent`: the old cell would otherwise keep
        // the node and its count.
        node->removeFromParent();
        cell.addNode(node);
    }
}

void QMQuadTree::traverse(QMMeshCollector& collector) {
    // Places the waiting meshes first, so that a search also finds those marked since the last
    // one.
    update();
    rootNode->acceptTraverser(collector);
}

// --- A cell of the tree ------------------------------------------------------------------------------------------

QMQuadTreeNode::QMQuadTreeNode(int32_t maxDepth, double side, double height, double centerX, double centerY,
                               int32_t depth)
    : centerX(centerX), centerY(centerY), side(side), height(height), depth(depth), leaf(depth >= maxDepth) {
    const double half = side / 2;
    _box = {{centerX - half, centerY - half, -height / 2}, {centerX + half, centerY + half, height / 2}, half, half};
    _box.reach = half * 1.414;
    _box.reach2 = 2 * half * half;
    if (leaf) return;
    const auto quadrant = [&](double x, double y) {
        // A quadrant's centre is a quarter of the side away from this cell's centre: a side of
        // 10000 around 0 gives centres at -2500 and 2500, with sides of 5000.
        auto cell =
            make<QMQuadTreeNode>(maxDepth, half, height, centerX + x * side / 4, centerY + y * side / 4, depth + 1);
        // `_children` serves the search, while the four named references serve
        // `findNodeForBounds`.
        addNode(cell);
        return cell;
    };
    leftNear = quadrant(-1, -1);
    rightNear = quadrant(1, -1);
    leftFar = quadrant(-1, 1);
    rightFar = quadrant(1, 1);
}

// Transforms all eight corners, because a rotation can turn any of them into the outermost one.
// The mesh's bounds must have been computed.
Bounds QMQuadTreeNode::getMeshBoundsNumber(const Node3D& mesh) {
    const Vector3 &low = mesh.bounds()->low, &high = mesh.bounds()->high;
    const Transform& place = mesh.transform();
    const Vector3 first = place.point(high);
    Bounds around{first, first};
    for (double x : {high.x, low.x})
        for (double y : {high.y, low.y})
            for (double z : {high.z, low.z}) around.add(place.point({x, y, z}));
    return around;
}

QMSceneNode& QMQuadTreeNode::findNodeForMesh(const Mesh& mesh) { return findNodeForBounds(getMeshBoundsNumber(mesh)); }

QMQuadTreeNode& QMQuadTreeNode::findNodeForBounds(const Bounds& bounds) {
    if (leaf) return *this;
    const bool right = bounds.high.x > centerX, far = bounds.high.y > centerY;
    // An edge exactly on the centre line counts as left or near. With a centre of 0, a mesh from
    // -10 to 0 goes to the left, but one from 0 to 10 stays in this cell. Height plays no part.
    if (right != bounds.low.x > centerX || far != bounds.low.y > centerY) return *this; // crosses a centre line
    const Ref<QMQuadTreeNode>& cell = far ? (right ? rightFar : leftFar) : (right ? rightNear : leftNear);
    return cell->findNodeForBounds(bounds);
}

// --- A mesh in the tree -----------------------------------------------------------------------------------------

QMMeshNode::QMMeshNode(const Ref<Mesh>& mesh) : mesh(mesh) {
    // Must be set before the node is added to a cell, since `addNode` adds this number to the cell
    // and its ancestors, and a search skips cells that count 0.
    _meshCount = 1;
    const Bounds bounds = QMQuadTreeNode::getMeshBoundsNumber(*mesh);
    _box = {bounds.low, bounds.high, (bounds.high.x - bounds.low.x) / 2, (bounds.high.y - bounds.low.y) / 2};
    _box.reach2 = _box.halfX * _box.halfX + _box.halfY * _box.halfY;
    _box.reach = std::sqrt(_box.reach2);
}

void QMMeshNode::acceptTraverser(QMMeshCollector& collector) const {
    if (intersectRay(collector)) collector.applyMesh(mesh);
}

} // namespace qm
