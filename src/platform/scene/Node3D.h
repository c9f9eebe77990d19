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

/// A place in the scene tree. It holds its children; whoever holds only a child keeps nothing of the tree above it. The
/// numbers of its pose (`x`, `rotationZ`, `scaleY` ...) are written one by one or all at once.
class Node3D : public Object, public Pose {
public:
    explicit Node3D(std::string name = {}) : name(std::move(name)) {}
    Node3D(const Node3D& other); // itself, without parent, children and `userData`
    Node3D& operator=(const Node3D&) = delete;
    ~Node3D() override;

    std::string name;
    bool visible = true; // with all below it; callers read it back, so nothing here writes it
    Value userData;      // none until set
    double ambient = 1;  // how much of the ambient light a mesh takes; its own alone counts, never its parents'

    // --- Tree ----------------------------------------------------------------------------------------------------
    // Adding takes a node out of its former parent and keeps its pose as it is.
    void addChild(const Ref<Node3D>& child) { addChildAt(child, numChildren()); }
    void addChildAt(const Ref<Node3D>& child, int index); // the index is held within range
    void removeChild(const Ref<Node3D>& child);           // does nothing for what is no child
    void removeChildren();
    void swapChildren(const Ref<Node3D>& one, const Ref<Node3D>& other);
    int numChildren() const { return static_cast<int>(children_.size()); }
    const Ref<Node3D>& childAt(int index) const;    // RangeError outside
    int childIndex(const Ref<Node3D>& child) const; // -1 for what is no child
    const std::vector<Ref<Node3D>>& children() const { return children_; }
    Ref<Node3D> parent() const { return parent_ ? Ref<Node3D>(parent_) : Ref<Node3D>(); }
    Node3D& top(); // the topmost parent, or itself

    // Both go through all children first, then through each child's own.
    Ref<Node3D> find(std::string_view name) const;
    std::vector<Ref<Node3D>> descendants() const;

    // --- Place ---------------------------------------------------------------------------------------------------
    const Transform& transform() const; // within the parent
    void setTransform(const Transform& transform) { static_cast<Pose&>(*this) = Pose::of(transform); }
    Transform toGlobal() const; // from here to the topmost parent
    Vector3 localToGlobal(const Vector3& point) const { return toGlobal().point(point); }
    Vector3 globalToLocal(const Vector3& point) const { return toGlobal().inverse().point(point); }

    // --- Bounds of what the node itself shows, its children not counted: out of sight it is left out -------------
    const std::optional<Bounds>& bounds() const { return bounds_; }
    void computeBounds() { bounds_ = ownBounds(); } // absent for what has no shape of its own
    void setBounds(const Vector3& centre, double halfWidth, double halfHeight);

    /// With all below it; geometry and materials are shared, `userData` is none.
    template <class T = Node3D>
    Ref<T> clone() const {
        return castTo<T>(cloneTree());
    }

    virtual Skin* asSkin() { return nullptr; } // itself, if it is one: walks over all nodes ask often

    /// After a change of quality or brightness. Nothing to do: every picture is built anew from the nodes' numbers.
    void refresh() {}

protected:
    /// The same without its children.
    virtual Ref<Node3D> copy() const;
    /// Around what it draws itself, in its own coordinates.
    virtual std::optional<Bounds> ownBounds() const { return {}; }
    /// Adds what it shows itself. Called for all visible nodes, parents first. `toWorld`: from here to the tree's top.
    virtual void draw(DrawList& list, const Transform& toWorld);
    /// Something was added or removed below.
    virtual void descendantsChanged() {}

private:
    friend class DrawList;
    Ref<Node3D> cloneTree() const;
    void changed();

    std::vector<Ref<Node3D>> children_;
    Node3D* parent_ = nullptr;
    std::optional<Bounds> bounds_;
    mutable Pose known_; // what `transform_` was made of
    mutable Transform transform_;
};
