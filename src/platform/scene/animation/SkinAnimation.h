#pragma once
#include "platform/scene/animation/AnimationClip.h"
#include "platform/scene/Node3D.h"

#include <glm/gtc/quaternion.hpp>
#include <span>

/// How one skin moves: what each clip switch plays on it, and how its joints stand. Kept by the skin itself.
class SkinAnimation : public Object {
public:
    /// What one switch plays on the skin.
    struct Play {
        WeakRef<ClipSwitch> clipSwitch;
        Ref<AnimationClip> clip;
        double time = 0;            // in the clip, seconds
        double fade = 0, faded = 0; // the cross-fade's length and what is over of it, seconds
        int64_t updatedMs = 0;
    };
    static Play& play(Skin& skin, const Ref<ClipSwitch>& clipSwitch); // made when there is none
    static Play* find(const Skin& skin, const ClipSwitch& clipSwitch);
    static Play* playing(const Skin& skin, const AnimationClip& clip);

    static void activate(Skin& skin, Play& play, const Ref<AnimationClip>& clip, double fadeSeconds);
    static void advance(Play& play, double seconds);
    static void pose(Skin& skin, const Play& play, std::span<const Ref<Node3D>> nodes);
    /// Turns the named ones among the nodes on top of what the clips made of them.
    static void turn(std::span<const Ref<Node3D>> nodes, std::string_view name, const Vector3& angles);

private:
    struct Stand {
        Vector3 place, scale{1, 1, 1};
        glm::dquat rotation{1, 0, 0, 0};

        static Stand of(const Pose& pose);
        static Stand between(const Stand& from, const Stand& to, double share);
        Transform toTransform() const;
    };
    struct Joint {
        WeakRef<Node3D> node;
        Stand bind, shown, faded; // as modelled, as the clips last posed it, and where the cross-fade began
        const JointTrack* track = nullptr;
    };
    Joint& joint(const Ref<Node3D>& node, size_t likely);
    void follow(const AnimationClip& clip);
    const JointTrack* trackOf(const Node3D& node) const;
    static Stand at(const JointTrack& track, double time, const Stand& bind);

    std::vector<Play> plays_;
    std::vector<Joint> joints_;
    bool posed_ = false;                                    // by any clip
    std::shared_ptr<const std::vector<JointTrack>> tracks_; // those that the joints follow now
};
