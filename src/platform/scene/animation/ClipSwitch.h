#pragma once
#include "platform/scene/animation/AnimationClip.h"

#include <span>

class AnimationController;
class Node3D;

/// Holds clips that skins play, each skin with its own clip, time and cross-fade. It keeps no skin alive.
class ClipSwitch : public Object {
public:
    ~ClipSwitch() override;

    void add(const Ref<AnimationClip>& clip);
    /// The joints' pose at its first registration is taken for the bind pose.
    void registerSkin(const Ref<Skin>& skin);
    /// Plays a clip, faded in from the pose now shown; a skin's first one is there at once.
    void activate(const Ref<Skin>& skin, const Ref<AnimationClip>& clip, double fadeSeconds = 0);
    Ref<AnimationClip> activeClip(const Ref<Skin>& skin) const;
    Ref<AnimationController> controller; // set by whoever makes one

private:
    std::vector<Ref<AnimationClip>> clips_;
};

/// Moves the skins of a switch on by real time.
class AnimationController : public Object {
public:
    explicit AnimationController(const Ref<ClipSwitch>& clipSwitch) : switch_(clipSwitch) {}

    /// The skin's time counts from now.
    void markUpdated(const Ref<Skin>& skin);
    /// Advances by the time since the skin's last update, times `speed`, and poses the nodes that are given. Then the
    /// named ones are turned in their own frame by a rotation each (angles about x, y and z).
    void update(const Ref<Skin>& skin, std::span<const Ref<Node3D>> nodes, double speed = 1,
                std::span<const std::string> joints = {}, std::span<const Vector3> rotations = {});

private:
    WeakRef<ClipSwitch> switch_;
};
