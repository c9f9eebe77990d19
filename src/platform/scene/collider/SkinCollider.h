#pragma once
#include "platform/scene/Skin.h"

/// A body part for hit tests. It uses a skin's geometry, shared by all bodies, and follows one joint of its own body.
/// Hits report its `name`, which is initially the skin's. Never drawn.
class SkinCollider : public Node3D {
public:
    explicit SkinCollider(Ref<Skin> piece);

    /// Makes the part follow a joint, at the same offset as in the bind pose. Parts without a joint are never hit.
    /// Copies have no joint until they are bound.
    void bind(const Ref<Node3D>& joint);
    bool bound() const { return joint_.alive(); }
    const Ref<Skin>& piece() const { return piece_; }
    /// Transforms the vertices of `piece()` into the world. Only valid while bound.
    Transform place() const;
    /// The body: the closest common ancestor of this node and its joint. Null if there is none.
    Ref<Node3D> body() const;

protected:
    Ref<Node3D> copy() const override;

private:
    Ref<Skin> piece_;
    WeakRef<Node3D> joint_;
    Transform toJoint_; // from the vertices of `piece_` into joint space, in the bind pose
};
