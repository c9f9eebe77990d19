/*
 * Ties clips, skins and the clock together, while the playback state itself stays in each skin's
 * `SkinAnimation`. Registering or activating finds or creates the skin's entry for this switch;
 * the controller's `update` then advances that entry by the elapsed time and poses the nodes.
 */
#include "platform/scene/animation/ClipSwitch.h"

#include "platform/loop/Clock.h"
#include "platform/scene/animation/SkinAnimation.h"
#include "platform/scene/Skin.h"

#include <algorithm>

ClipSwitch::~ClipSwitch() = default;

void ClipSwitch::add(const Ref<AnimationClip>& clip) {
    // The clip's link names the switch that added it last, even if an earlier switch still lists
    // it.
    clip->switch_ = Ref(this);
    if (std::find(clips_.begin(), clips_.end(), clip) == clips_.end()) clips_.push_back(clip);
}

void ClipSwitch::registerSkin(const Ref<Skin>& skin) { SkinAnimation::play(*skin, Ref(this)); }

void ClipSwitch::activate(const Ref<Skin>& skin, const Ref<AnimationClip>& clip, double fadeSeconds) {
    SkinAnimation::activate(*skin, SkinAnimation::play(*skin, Ref(this)), clip, fadeSeconds);
}

Ref<AnimationClip> ClipSwitch::activeClip(const Ref<Skin>& skin) const {
    const SkinAnimation::Play* play = SkinAnimation::find(*skin, *this);
    // Also null if the skin is registered but no clip has been activated yet.
    return play ? play->clip : Ref<AnimationClip>();
}

void AnimationController::markUpdated(const Ref<Skin>& skin) {
    if (Ref<ClipSwitch> clips = switch_.lock()) SkinAnimation::play(*skin, clips).updatedMs = Clock::runtimeMs();
}

void AnimationController::update(const Ref<Skin>& skin, std::span<const Ref<Node3D>> nodes, double speed,
                                 std::span<const std::string> joints, std::span<const Vector3> rotations) {
    Ref<ClipSwitch> clips = switch_.lock();
    if (!clips) return;
    SkinAnimation::Play& play = SkinAnimation::play(*skin, clips);
    const int64_t now = Clock::runtimeMs();
    // 40 ms at speed 2 advance the animation by 0.08 seconds.
    SkinAnimation::advance(play, static_cast<double>(now - play.updatedMs) / 1000 * speed);
    play.updatedMs = now;
    SkinAnimation::pose(*skin, play, nodes);
    // Turns come after `pose`, which overwrites the rotations at each update; so they neither get
    // lost nor add up. A name without a rotation, or the reverse, is ignored.
    for (size_t i = 0; i < std::min(joints.size(), rotations.size()); ++i)
        SkinAnimation::turn(nodes, joints[i], rotations[i]);
}
