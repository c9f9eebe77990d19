/*
 * Keeps the playback state of a skin and turns it into joint transforms. `activate` starts a clip,
 * `advance` moves its time, and `pose` samples the tracks, blends in the cross-fade and writes the
 * nodes; `turn` may then add rotations on top. The joints are shared by all clip switches of the
 * skin, while time and fade belong to one `Play` each. An entry must exist before `activate` or
 * `pose`, since both use the skin's animation unchecked.
 */
#include "platform/scene/animation/SkinAnimation.h"

#include "platform/loop/Clock.h"
#include "platform/scene/animation/ClipSwitch.h"
#include "platform/scene/Skin.h"

#include <algorithm>

// --- Clips being played ------------------------------------------------------------------------------------------

SkinAnimation::Play& SkinAnimation::play(Skin& skin, const Ref<ClipSwitch>& clipSwitch) {
    if (Play* known = find(skin, *clipSwitch)) return *known;
    if (!skin.animation_) {
        // No clip has moved the joints yet, so their current pose is the bind pose.
        skin.animation_ = make<SkinAnimation>();
        // The current size as the likely index lies past the end, so `joint` searches and appends
        // the node if it is new.
        for (const Ref<Node3D>& node : skin.descendants())
            skin.animation_->joint(node, skin.animation_->joints_.size());
    }
    // Adding an entry may move the others in memory, so don't keep a reference to a `Play` across
    // a call that may create one.
    return skin.animation_->plays_.emplace_back(Play{.clipSwitch = clipSwitch, .updatedMs = Clock::runtimeMs()});
}

SkinAnimation::Play* SkinAnimation::find(const Skin& skin, const ClipSwitch& clipSwitch) {
    if (!skin.animation_) return nullptr;
    for (Play& play : skin.animation_->plays_)
        if (play.clipSwitch.identity() == &clipSwitch) return &play;
    return nullptr;
}

SkinAnimation::Play* SkinAnimation::playing(const Skin& skin, const AnimationClip& clip) {
    if (!skin.animation_) return nullptr;
    // If two switches play the same clip on this skin, the entry created first answers.
    for (Play& play : skin.animation_->plays_)
        if (play.clip.get() == &clip) return &play;
    return nullptr;
}

void SkinAnimation::activate(Skin& skin, Play& play, const Ref<AnimationClip>& clip, double fadeSeconds) {
    play.clip = clip;
    play.time = play.faded = 0;
    play.fade = skin.animation_->posed_ ? fadeSeconds : 0; // the first clip doesn't fade in from the bind pose
    // Starts from the pose last shown, even if that was itself a blend, so a new clip in the
    // middle of a fade causes no jump.
    for (Joint& joint : skin.animation_->joints_) joint.faded = joint.shown;
}

void SkinAnimation::advance(Play& play, double seconds) {
    if (!play.clip) return;
    // The clip's own speed doesn't affect the fade: half a second at clip speed 2 adds 0.5 here,
    // but 1 to `time`.
    play.faded += seconds;
    const double length = play.clip->length();
    play.time += seconds * play.clip->speed;
    if (play.clip->loop && length > 0) {
        play.time = std::fmod(play.time, length);
        // `fmod` keeps the sign of its first argument. With a length of 2, a time of 5 becomes 1,
        // and -0.5 stays -0.5 until this makes it 1.5.
        if (play.time < 0) play.time += length;
    } else {
        play.time = std::clamp(play.time, 0.0, length);
    }
}

// --- Joints ------------------------------------------------------------------------------------------------------

SkinAnimation::Joint& SkinAnimation::joint(const Ref<Node3D>& node, size_t likely) {
    auto same = [&](const Joint& joint) { return joint.node.identity() == node.object(); };
    // Callers usually pass nodes in the order of `joints_`, which saves the search. A wrong guess
    // only costs time.
    if (likely < joints_.size() && same(joints_[likely])) return joints_[likely];
    if (auto known = std::find_if(joints_.begin(), joints_.end(), same); known != joints_.end()) return *known;
    // A node first seen now takes its current pose as its bind pose, whatever has moved it before.
    Pose pose = Pose::of(*node);
    return joints_.emplace_back(Joint{node, pose, pose, pose, trackOf(*node)});
}

// The result points into `*tracks_`, so it must be renewed whenever `tracks_` changes, as `follow`
// does.
const JointTrack* SkinAnimation::trackOf(const Node3D& node) const {
    if (!tracks_) return nullptr;
    auto track = std::find_if(tracks_->begin(), tracks_->end(), [&](auto& one) { return one.joint == node.name; });
    return track == tracks_->end() ? nullptr : &*track;
}

void SkinAnimation::follow(const AnimationClip& clip) {
    // Copies of a clip share their tracks, so changing between them needs no new search by name.
    if (tracks_ == clip.tracks_) return;
    tracks_ = clip.tracks_;
    for (Joint& joint : joints_) {
        Ref<Node3D> node = joint.node.lock();
        joint.track = node ? trackOf(*node) : nullptr;
    }
}

void SkinAnimation::pose(Skin& skin, const Play& play, std::span<const Ref<Node3D>> nodes) {
    SkinAnimation& animation = *skin.animation_;
    // `follow` has to run before the loop, because joints created there look up their track in
    // `tracks_`.
    if (play.clip) animation.follow(*play.clip), animation.posed_ = true;
    for (size_t i = 0; i < nodes.size(); ++i) {
        Joint& joint = animation.joint(nodes[i], i);
        // A joint without a track returns to its bind pose instead of keeping what the previous
        // clip left.
        if (play.clip) joint.shown = joint.track ? at(*joint.track, play.time, joint.bind) : joint.bind;
        // After 0.1 s of a 0.4 s fade, the new clip has a weight of 0.25. A fade of 0 never gets
        // here, so nothing is divided by zero.
        if (play.faded < play.fade) joint.shown = Pose::between(joint.faded, joint.shown, play.faded / play.fade);
        nodes[i]->setTransform(joint.shown.toTransform());
    }
}

// The turn is multiplied from the right, so it acts about the node's own axes. The scale is left
// out of the product to keep it from distorting the angles. If several nodes share the name, the
// first is turned.
void SkinAnimation::turn(std::span<const Ref<Node3D>> nodes, std::string_view name, const Vector3& angles) {
    if (angles == Vector3{}) return;
    auto node = std::find_if(nodes.begin(), nodes.end(), [&](const Ref<Node3D>& one) { return one->name == name; });
    if (node == nodes.end()) return;
    ::Pose turn{.rotationX = angles.x, .rotationY = angles.y, .rotationZ = angles.z};
    ::Pose& pose = **node;
    ::Pose unscaled{pose.x, pose.y, pose.z, pose.rotationX, pose.rotationY, pose.rotationZ};
    ::Pose turned = ::Pose::of(unscaled.toTransform() * turn.toTransform());
    pose.rotationX = turned.rotationX, pose.rotationY = turned.rotationY, pose.rotationZ = turned.rotationZ;
}

// --- Keys --------------------------------------------------------------------------------------------------------

/// The values of the two keys around a time, and the weight of the second one.
struct Between {
    const float *from, *to;
    double share;
};
// Needs at least one key. For times 0, 1, 3 and time 2, `next` is 2, and the share is (2 - 1) / (3
// - 1) = 0.5. Before the first key and from the last one on, that key's values hold. `upper_bound`
// puts the time before `times[next]` but not before its predecessor, so the divisor is positive
// even if keys share a time.
static Between keysAt(const JointTrack::Channel& channel, double time, size_t width) {
    const std::vector<float>& times = channel.times;
    size_t next = static_cast<size_t>(std::upper_bound(times.begin(), times.end(), time) - times.begin());
    const float* values = channel.values.data();
    if (next == 0) return {values, values, 0};
    const float* from = values + (next - 1) * width;
    if (next == times.size()) return {from, from, 0};
    return {from, from + width, (time - times[next - 1]) / (double{times[next]} - times[next - 1])};
}

static Vector3 vectorAt(const JointTrack::Channel& channel, double time) {
    auto [from, to, share] = keysAt(channel, time, 3);
    auto mix = [&, from = from, to = to, share = share](int i) { return from[i] + (double{to[i]} - from[i]) * share; };
    return {mix(0), mix(1), mix(2)};
}

static glm::dquat rotationAt(const JointTrack::Channel& channel, double time) {
    auto [from, to, share] = keysAt(channel, time, 4);
    // The keys store w last, but the constructor takes it first. `slerp` expects unit quaternions,
    // hence the normalising.
    auto read = [](const float* q) { return glm::normalize(glm::dquat(q[3], q[0], q[1], q[2])); };
    return share > 0 ? glm::slerp(read(from), read(to), share) : read(from);
}

SkinAnimation::Pose SkinAnimation::at(const JointTrack& track, double time, const Pose& bind) {
    Pose pose = bind;
    // Each channel is replaced separately, so a track with only rotations keeps the place and
    // scale of the bind pose.
    if (!track.place.times.empty()) pose.place = vectorAt(track.place, time);
    if (!track.rotation.times.empty()) pose.rotation = rotationAt(track.rotation, time);
    if (!track.scale.times.empty()) pose.scale = vectorAt(track.scale, time);
    return pose;
}

// --- Poses -------------------------------------------------------------------------------------------------------

SkinAnimation::Pose SkinAnimation::Pose::of(const ::Pose& pose) {
    auto about = [](double angle, double x, double y, double z) { return glm::angleAxis(angle, glm::dvec3(x, y, z)); };
    // Quaternion products apply from right to left: first the rotation about x, then y, then z.
    return {{pose.x, pose.y, pose.z},
            {pose.scaleX, pose.scaleY, pose.scaleZ},
            about(pose.rotationZ, 0, 0, 1) * about(pose.rotationY, 0, 1, 0) * about(pose.rotationX, 1, 0, 0)};
}

SkinAnimation::Pose SkinAnimation::Pose::between(const Pose& from, const Pose& to, double share) {
    // `slerp` takes the shorter way round, as a quaternion and its negative mean the same
    // rotation.
    return {from.place + (to.place - from.place) * share, from.scale + (to.scale - from.scale) * share,
            glm::slerp(from.rotation, to.rotation, share)};
}

Transform SkinAnimation::Pose::toTransform() const {
    glm::dmat3 m = glm::mat3_cast(rotation);                               // column-major
    // `Transform` is filled row by row, with the place in the fourth column. Each rotation column
    // gets one scale factor, so scaling happens before rotating.
    return {m[0].x * scale.x, m[1].x * scale.y, m[2].x * scale.z, place.x, //
            m[0].y * scale.x, m[1].y * scale.y, m[2].y * scale.z, place.y, //
            m[0].z * scale.x, m[1].z * scale.y, m[2].z * scale.z, place.z};
}
