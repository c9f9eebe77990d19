#include "platform/scene/collider/SkinCollider.h"

SkinCollider::SkinCollider(Ref<Skin> piece) : Node3D(piece->name), piece_(std::move(piece)) {}

void SkinCollider::bind(const Ref<Node3D>& joint) {
    joint_ = joint;
    toJoint_ = {};
    if (!joint) return;
    // Uses the bind pose of the joint in `piece_` that has the same name as `joint`. If there is none, the first joint
    // that the vertices follow is used instead.
    std::string own = piece_->firstJoint();
    for (const Skin::Joint& candidate : piece_->joints()) {
        if (candidate.name == own) toJoint_ = candidate.fromSkin;
        if (candidate.name == joint->name) {
            toJoint_ = candidate.fromSkin;
            break;
        }
    }
}

Transform SkinCollider::place() const { return joint_.lock()->toGlobal() * toJoint_; }

static bool isAbove(const Node3D* node, Ref<Node3D> below) {
    while (below && below.get() != node) below = below->parent();
    return static_cast<bool>(below);
}

Ref<Node3D> SkinCollider::body() const {
    Ref<Node3D> node = parent();
    while (node && !isAbove(node.get(), joint_.lock())) node = node->parent();
    return node;
}

Ref<Node3D> SkinCollider::copy() const {
    Ref<SkinCollider> result = make<SkinCollider>(*this);
    result->bind({});
    return result;
}
