#pragma once
#include "platform/scene/Skin.h"

/// A piece of a body for hit tests: it stands over a skin whose geometry all bodies share, and follows one joint of its
/// own body. Its `name`, at first the piece's, is the part that a hit reports. Never drawn.
class SkinCollider : public Node3D {
public:
    explicit SkinCollider(Ref<Skin> piece);

    /// Follows that joint from the bind pose on; empty: never hit. A copy has to be bound anew.
    void bind(const Ref<Node3D>& joint);
    bool bound() const { return joint_.alive(); }
    const Ref<Skin>& piece() const { return piece_; }
    /// From the piece's vertices to the world; only while bound.
    Transform place() const;
    /// The body: the closest node above both itself and its joint. Empty when they are in no common tree.
    Ref<Node3D> body() const;

protected:
    Ref<Node3D> copy() const override;

private:
    Ref<Skin> piece_;
    WeakRef<Node3D> joint_;
    Transform toJoint_; // from the piece's vertices, in the bind pose
};
