#pragma once
#include "platform/scene/animation/AnimationClip.h"

#include <span>

class AnimationController;
class Node3D;

/// A set of clips. Each skin plays one of them, with its own time and cross-fade. Doesn't keep skins alive.
class ClipSwitch : public Object {
public:
    ~ClipSwitch() override;

    void add(const Ref<AnimationClip>& clip);
    /// Prepares a skin for these clips. At its first registration with any switch, its current pose becomes its bind
    /// pose.
    void registerSkin(const Ref<Skin>& skin);
    /// Plays a clip from its start, cross-faded from the current pose. A skin's first clip starts without a fade.
    void activate(const Ref<Skin>& skin, const Ref<AnimationClip>& clip, double fadeSeconds = 0);
    Ref<AnimationClip> activeClip(const Ref<Skin>& skin) const;
    Ref<AnimationController> controller; // null until its creator sets it

private:
    std::vector<Ref<AnimationClip>> clips_;
};

/// Advances the animations that skins play from one `ClipSwitch`, in real time.
class AnimationController : public Object {
public:
    explicit AnimationController(const Ref<ClipSwitch>& clipSwitch) : switch_(clipSwitch) {}

    /// Makes the skin's next `update` advance the animation only by the time since this call.
    void markUpdated(const Ref<Skin>& skin);
    /// Advances the skin by the time since its last update, times `speed`, and poses the given nodes. Then rotates
    /// those named in `joints` in their local coordinates by the angles in `rotations` (about x, y and z).
    void update(const Ref<Skin>& skin, std::span<const Ref<Node3D>> nodes, double speed = 1,
                std::span<const std::string> joints = {}, std::span<const Vector3> rotations = {});

private:
    WeakRef<ClipSwitch> switch_;
};
