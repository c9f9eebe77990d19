#include "platform/scene/Skin.h"

#include "platform/core/PerWorker.h"

#include <algorithm>

bool Skin::attach(std::string_view ownJoint, const Ref<Node3D>& onto, std::string_view wanted) {
    if (!onto || !find(ownJoint)) return false;
    Ref<Node3D> target = onto->name == wanted ? onto : onto->find(wanted);
    if (!target) return false;
    attachPoint_ = {std::string(ownJoint), target};
    return true;
}

/// One settling of all attached skins below a node. A skin waits for those that carry its target or itself.
class AttachPoints {
public:
    void settleAll(Node3D& container) {
        skins_.clear();
        gather(container);
        // A chain is as long as the number of its skins at most; one that bites its own tail is left as it is.
        for (size_t i = 0; i < skins_.size(); ++i) settle(*skins_[i].skin);
        skins_.clear();
    }

private:
    struct Entry {
        Skin* skin;
        bool settled = false;
    };

    void gather(Node3D& node) {
        if (Skin* skin = dynamic_cast<Skin*>(&node); skin && skin->attached()) skins_.push_back({skin});
        for (const Ref<Node3D>& child : node.children()) gather(*child);
    }

    void settle(Skin& skin) {
        auto entry = std::find_if(skins_.begin(), skins_.end(), [&](const Entry& e) { return e.skin == &skin; });
        if (entry == skins_.end() || entry->settled) return;
        entry->settled = true;
        Ref<Node3D> target = skin.attachPoint_.target.lock();
        settleAbove(target);
        settleAbove(skin.parent());
        lay(skin, *target);
    }

    void settleAbove(Ref<Node3D> node) {
        for (; node; node = node->parent())
            if (Ref<Skin> skin = node.as<Skin>()) settle(*skin);
    }

    static void lay(Skin& skin, const Node3D& target) {
        Ref<Node3D> joint = skin.find(skin.attachPoint_.joint);
        if (!joint) return;
        Transform own = joint->transform();
        for (Ref<Node3D> node = joint->parent(); node && node.get() != &skin; node = node->parent())
            own = node->transform() * own;
        Pose scale;
        scale.scaleX = skin.scaleX, scale.scaleY = skin.scaleY, scale.scaleZ = skin.scaleZ;
        Ref<Node3D> parent = skin.parent();
        Transform goal = parent ? parent->toGlobal().inverse() * target.toGlobal() : target.toGlobal();
        Pose pose = Pose::of(unscaled(goal) * unscaled(scale.toTransform() * own).inverse());
        pose.scaleX = skin.scaleX, pose.scaleY = skin.scaleY, pose.scaleZ = skin.scaleZ;
        static_cast<Pose&>(skin) = pose;
    }

    static Transform unscaled(const Transform& transform) {
        Pose pose = Pose::of(transform);
        pose.scaleX = pose.scaleY = pose.scaleZ = 1;
        return pose.toTransform();
    }

    std::vector<Entry> skins_;
};

void updateAttachPoints(Node3D& container) { perWorker<AttachPoints>().settleAll(container); }
