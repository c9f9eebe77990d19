#pragma once
#include "platform/core/Ref.h"
#include "platform/core/Value.h"
#include "platform/scene/Transform.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class DrawList;
class Skin;

/// A node of the scene tree. It owns its children; a reference to a child doesn't keep its parent alive. Its pose (`x`,
/// `rotationZ`, `scaleY` ...) can be set number by number or as a whole.
class Node3D : public Object, public Pose {
public:
    explicit Node3D(std::string name = {}) : name(std::move(name)) {}
    Node3D(const Node3D& other); // copies all but parent, children and `userData`
    Node3D& operator=(const Node3D&) = delete;
    ~Node3D() override;

    std::string name;
    bool visible = true; // false hides the node and everything below it
    Value userData;
    double ambient = 1; // factor of the ambient light on this mesh; parents' factors don't count

    // --- Tree ----------------------------------------------------------------------------------------------------
    // Adding a node removes it from its former parent. Its pose isn't converted to the new parent's coordinates, so the
    // node may move in the world.
    void addChild(const Ref<Node3D>& child) { addChildAt(child, numChildren()); }
    void addChildAt(const Ref<Node3D>& child, int index); // the index is clamped
    void removeChild(const Ref<Node3D>& child);           // ignores nodes that aren't children
    void removeChildren();
    void swapChildren(const Ref<Node3D>& one, const Ref<Node3D>& other);
    int numChildren() const { return static_cast<int>(children_.size()); }
    const Ref<Node3D>& childAt(int index) const;    // throws `RangeError`
    int childIndex(const Ref<Node3D>& child) const; // -1: not a child
    const std::vector<Ref<Node3D>>& children() const { return children_; }
    Ref<Node3D> parent() const { return parent_ ? Ref<Node3D>(parent_) : Ref<Node3D>(); }
    Node3D& top(); // the topmost parent, or itself

    // `find` and `descendants` go through all children first, then through the descendants of each child.
    Ref<Node3D> find(std::string_view name) const;
    std::vector<Ref<Node3D>> descendants() const;

    // --- Place ---------------------------------------------------------------------------------------------------
    const Transform& transform() const; // from this node's coordinates to the parent's
    void setTransform(const Transform& transform) { static_cast<Pose&>(*this) = Pose::of(transform); }
    Transform toGlobal() const; // from this node's coordinates to those of the topmost parent
    Vector3 localToGlobal(const Vector3& point) const { return toGlobal().point(point); }
    Vector3 globalToLocal(const Vector3& point) const { return toGlobal().inverse().point(point); }

    // --- Bounds of the node's own shape, without its children. A shape out of sight isn't drawn ------------------
    const std::optional<Bounds>& bounds() const { return bounds_; }
    void computeBounds() { bounds_ = ownBounds(); } // sets `bounds()` to null if the node has no shape
    void setBounds(const Vector3& centre, double halfWidth, double halfHeight);

    /// Copies the node and everything below it. Copies share geometry and materials, and have no `userData`.
    template <class T = Node3D>
    Ref<T> clone() const {
        return castTo<T>(cloneTree());
    }

    virtual Skin* asSkin() { return nullptr; } // this node if it is a skin, else null; faster than a cast

    /// Called after changes of quality or brightness. Does nothing, because each frame is built from the nodes' state.
    void refresh() {}

protected:
    /// Copies the node without its children.
    virtual Ref<Node3D> copy() const;
    /// The bounds of the node's own shape, without its children, in the node's coordinates.
    virtual std::optional<Bounds> ownBounds() const { return {}; }
    /// Adds the node's own shape to the list. Called for all visible nodes, parents first. `toWorld`: from this node's
    /// coordinates to the world.
    virtual void draw(DrawList& list, const Transform& toWorld);
    /// Called after nodes were added or removed below this one.
    virtual void descendantsChanged() {}

private:
    friend class DrawList;
    Ref<Node3D> cloneTree() const;
    void changed();

    std::vector<Ref<Node3D>> children_;
    Node3D* parent_ = nullptr;
    std::optional<Bounds> bounds_;
    mutable Pose known_; // the pose from which `transform_` was computed
    mutable Transform transform_;
};
