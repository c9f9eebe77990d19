/*
 * Keeps the scene tree, in which parents own their children and children point back with a plain
 * pointer. Adding and removing update both sides before `changed` tells the node and its
 * ancestors. Places are stored relative to the parent and combined up to the top on request.
 */
#include "platform/scene/Node3D.h"

#include "platform/core/Errors.h"

#include <algorithm>

// Leaves out children and parent, so a copy starts outside the tree. A new member has to be listed
// here, or copies lose its value.
Node3D::Node3D(const Node3D& other)
    : Object(other),
      Pose(other),
      name(other.name),
      visible(other.visible),
      ambient(other.ambient),
      bounds_(other.bounds_) {}

Node3D::~Node3D() {
    // Children may outlive this node through other references and mustn't keep a pointer to it.
    for (const Ref<Node3D>& child : children_) child->parent_ = nullptr;
}

// --- Tree --------------------------------------------------------------------------------------------------------

void Node3D::addChildAt(const Ref<Node3D>& child, int index) {
    if (!child) throw ArgumentError("no node to add");
    // Walks from this node to the top. Accepting one of these nodes as a child would close a ring,
    // and loops over `parent_` would never end.
    for (const Node3D* node = this; node; node = node->parent_)
        if (node == child.get()) throw ArgumentError("a node can't be put below itself");
    Ref<Node3D> kept = child; // a copy, because `child` may refer into the former parent's list, which changes now
    if (kept->parent_) kept->parent_->removeChild(kept);
    // The index counts after the removal above: moving A to 2 in A, B, C gives B, C, A. Indices
    // out of range go to the nearest end.
    children_.insert(children_.begin() + std::clamp(index, 0, numChildren()), kept);
    kept->parent_ = this;
    changed();
}

void Node3D::removeChild(const Ref<Node3D>& child) {
    int index = childIndex(child);
    if (index < 0) return;
    // `child` may refer to the very element that is erased; the copy keeps the node alive until
    // its parent is cleared.
    Ref<Node3D> kept = child;
    children_.erase(children_.begin() + index);
    kept->parent_ = nullptr;
    changed();
}

void Node3D::removeChildren() {
    if (children_.empty()) return;
    std::vector<Ref<Node3D>> removed;
    // The list is already empty when `changed` runs, while `removed` still keeps the nodes alive.
    removed.swap(children_);
    for (const Ref<Node3D>& child : removed) child->parent_ = nullptr;
    changed();
}

void Node3D::swapChildren(const Ref<Node3D>& one, const Ref<Node3D>& other) {
    int first = childIndex(one), second = childIndex(other);
    if (first < 0 || second < 0) return;
    std::swap(children_[static_cast<size_t>(first)], children_[static_cast<size_t>(second)]);
}

const Ref<Node3D>& Node3D::childAt(int index) const {
    if (index < 0 || index >= numChildren()) throw RangeError("no child at this place");
    return children_[static_cast<size_t>(index)];
}

int Node3D::childIndex(const Ref<Node3D>& child) const {
    // A matching parent means that the node is in the list, so the search below finds it.
    if (!child || child->parent_ != this) return -1;
    return static_cast<int>(std::find(children_.begin(), children_.end(), child) - children_.begin());
}

Node3D& Node3D::top() {
    Node3D* node = this;
    while (node->parent_) node = node->parent_;
    return *node;
}

Ref<Node3D> Node3D::find(std::string_view wanted) const {
    // All direct children are compared before any deeper node, so a child wins over a grandchild
    // of the same name. The node itself isn't compared.
    for (const Ref<Node3D>& child : children_)
        if (child->name == wanted) return child;
    for (const Ref<Node3D>& child : children_)
        if (Ref<Node3D> found = child->find(wanted)) return found;
    return {};
}

static void gather(const Node3D& node, std::vector<Ref<Node3D>>& all) {
    // Siblings come before what is below them: A with child C, followed by B, gives A, B, C.
    all.insert(all.end(), node.children().begin(), node.children().end());
    for (const Ref<Node3D>& child : node.children()) gather(*child, all);
}

std::vector<Ref<Node3D>> Node3D::descendants() const {
    std::vector<Ref<Node3D>> all;
    gather(*this, all);
    return all;
}

void Node3D::changed() {
    for (Node3D* node = this; node; node = node->parent_) node->descendantsChanged();
}

// --- Place -------------------------------------------------------------------------------------------------------

const Transform& Node3D::transform() const {
    const Pose& now = *this;
    // The pose can be changed without notice, so it is compared with the one that the cached
    // transform was made from.
    if (!(now == known_)) {
        known_ = now;
        transform_ = now.toTransform();
    }
    return transform_;
}

Transform Node3D::toGlobal() const {
    Transform result = transform();
    // Each parent is multiplied on the left, so the node's own transform acts on a point first and
    // the top's last.
    for (const Node3D* node = parent_; node; node = node->parent_) result = node->transform() * result;
    return result;
}

// --- Bounds ------------------------------------------------------------------------------------------------------

void Node3D::setBounds(const Vector3& centre, double halfWidth, double halfHeight) {
    // The width counts for x and y, the height for z: half sizes 20 and 50 around (0, 0, 50) reach
    // from (-20, -20, 0) to (20, 20, 100).
    Vector3 half{halfWidth, halfWidth, halfHeight};
    bounds_ = Bounds{centre - half, centre + half};
}

// --- Copies ------------------------------------------------------------------------------------------------------

Ref<Node3D> Node3D::copy() const { return make<Node3D>(*this); }

Ref<Node3D> Node3D::cloneTree() const {
    // `copy` is virtual, so each node keeps its own type in the new tree.
    Ref<Node3D> result = copy();
    for (const Ref<Node3D>& child : children_) result->addChild(child->cloneTree());
    return result;
}

// --- Drawing -----------------------------------------------------------------------------------------------------

void Node3D::draw(DrawList&, const Transform&) {}
