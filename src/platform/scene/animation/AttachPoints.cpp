/*
 * Attaches a joint of a skin to a node by moving the whole skin until the joint has the target's
 * place and rotation. `attach` only records the wish; `updateAttachPoints` later gathers the
 * attached skins below a container and places them. The `unsettled_` mark lets each gathered skin
 * be placed once per pass, after the gathered skins on which its own place depends.
 */
#include "platform/scene/Skin.h"

#include "platform/core/PerWorker.h"

bool Skin::attach(std::string_view ownJoint, const Ref<Node3D>& onto, std::string_view wanted) {
    if (!onto || !find(ownJoint)) return false;
    Ref<Node3D> target = onto->name == wanted ? onto : onto->find(wanted);
    if (!target) return false;
    // A skin that is already attached keeps its old `before`, so `clearAttach` returns to the pose
    // from before the first attachment, not to one that an attachment produced.
    setAttachPoint({std::string(ownJoint), target, attachPoint_.joint.empty() ? *this : attachPoint_.before});
    return true;
}

void Skin::clearAttach() {
    // Must come first, because `setAttachPoint` overwrites `before`.
    if (!attachPoint_.joint.empty()) setPlaceAndRotation(attachPoint_.before);
    setAttachPoint({});
}

void Skin::setPlaceAndRotation(Pose pose) {
    // The current scale wins, so a change of size made while attached survives.
    pose.scaleX = scaleX, pose.scaleY = scaleY, pose.scaleZ = scaleZ;
    static_cast<Pose&>(*this) = pose;
}

void Skin::setAttachPoint(AttachPoint attachPoint) {
    attachPoint_ = std::move(attachPoint);
    found_ = false;
}

/// Places all attached skins at and below a node. If a skin moves with other attached skins, those are placed first.
class AttachPoints {
public:
    void settleAll(Node3D& container) {
        // All marks must be set before the first skin is settled. Otherwise a skin could be placed
        // by a target skin that comes later in the tree and hasn't moved yet.
        gather(container);
        for (Skin* skin : skins_) settle(*skin);
        skins_.clear();
    }

private:
    void gather(Node3D& node) {
        if (Skin* skin = node.asSkin(); skin && skin->attached()) {
            skin->unsettled_ = true;
            skins_.push_back(skin);
        }
        for (const Ref<Node3D>& child : node.children()) gather(*child);
    }

    static void settle(Skin& skin) {
        if (!skin.unsettled_) return;
        skin.unsettled_ = false; // cleared first, because skins may be attached in a circle
        Ref<Node3D> target = skin.attachPoint_.target.lock();
        settleAbove(target);
        // `lay` converts the target into the parent's coordinates, so skins above must be in place
        // as well.
        settleAbove(skin.parent());
        skin.findJoints();
        if (skin.attachNode_) lay(skin, *skin.attachNode_, *target);
    }

    static void settleAbove(Ref<Node3D> node) {
        for (; node; node = node->parent())
            if (Skin* skin = node->asSkin()) settle(*skin);
    }

    static void lay(Skin& skin, const Node3D& joint, const Node3D& target) {
        Transform own = joint.transform();
        // Collects the joint's transform relative to the skin, leaving out the skin's own
        // transform, which is what `lay` solves for.
        for (Ref<Node3D> node = joint.parent(); node && node.get() != &skin; node = node->parent())
            own = node->transform() * own;
        Ref<Node3D> parent = skin.parent();
        Transform goal = parent ? parent->toGlobal().inverse() * target.toGlobal() : target.toGlobal();
        Pose size;
        size.scaleX = skin.scaleX, size.scaleY = skin.scaleY, size.scaleZ = skin.scaleZ;
        // Solves pose * size * own = goal for the pose. Without rotations, a joint at x = 2 in a
        // skin with scale 3 lies at 6; if the goal is 10, the skin goes to 4.
        skin.setPlaceAndRotation(Pose::of(unscaled(goal) * unscaled(size.toTransform() * own).inverse()));
    }

    /// The transform without its scale. Mirroring is removed too: it counts as a negative x scale, as in `Pose::of`.
    static Transform unscaled(const Transform& t) {
        Vector3 x = Vector3{t.a, t.e, t.i}.normalised(), y = Vector3{t.b, t.f, t.j}.normalised();
        Vector3 z = Vector3{t.c, t.g, t.k}.normalised();
        if (x.dot(y.cross(z)) < 0) x = -x;
        return {x.x, y.x, z.x, t.d, x.y, y.y, z.y, t.h, x.z, y.z, z.z, t.l};
    }

    std::vector<Skin*> skins_;
};

void updateAttachPoints(Node3D& container) { perWorker<AttachPoints>().settleAll(container); }
