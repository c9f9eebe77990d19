#pragma once
#include "platform/scene/animation/AnimationClip.h"
#include "platform/scene/Node3D.h"

#include <glm/gtc/quaternion.hpp>
#include <span>

/// The animation state of one skin: what each clip switch plays on it, and the poses of its joints. Owned by the skin.
class SkinAnimation : public Object {
public:
    /// The clip that one `ClipSwitch` plays on the skin.
    struct Play {
        WeakRef<ClipSwitch> clipSwitch;
        Ref<AnimationClip> clip;
        double time = 0;            // in the clip, seconds
        double fade = 0, faded = 0; // `fade`: length of the cross-fade; `faded`: time since its start; both in seconds
        int64_t updatedMs = 0;
    };
    static Play& play(Skin& skin, const Ref<ClipSwitch>& clipSwitch); // created if there is none
    static Play* find(const Skin& skin, const ClipSwitch& clipSwitch);
    static Play* playing(const Skin& skin, const AnimationClip& clip);

    static void activate(Skin& skin, Play& play, const Ref<AnimationClip>& clip, double fadeSeconds);
    static void advance(Play& play, double seconds);
    static void pose(Skin& skin, const Play& play, std::span<const Ref<Node3D>> nodes);
    /// Rotates the node called `name`, if `nodes` has it, in addition to its animation.
    static void turn(std::span<const Ref<Node3D>> nodes, std::string_view name, const Vector3& angles);

private:
    struct Pose {
        Vector3 place, scale{1, 1, 1};
        glm::dquat rotation{1, 0, 0, 0};

        static Pose of(const ::Pose& pose);
        static Pose between(const Pose& from, const Pose& to, double share);
        Transform toTransform() const;
    };
    struct Joint {
        WeakRef<Node3D> node;
        Pose bind, shown, faded; // `shown`: the current pose; `faded`: the pose from which the cross-fade starts
        const JointTrack* track = nullptr;
    };
    Joint& joint(const Ref<Node3D>& node, size_t likely);
    void follow(const AnimationClip& clip);
    const JointTrack* trackOf(const Node3D& node) const;
    static Pose at(const JointTrack& track, double time, const Pose& bind);

    std::vector<Play> plays_;
    std::vector<Joint> joints_;
    bool posed_ = false;                                    // whether any clip has posed the skin yet
    std::shared_ptr<const std::vector<JointTrack>> tracks_; // the tracks to which `Joint::track` points
};
