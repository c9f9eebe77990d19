#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Transform.h"

#include <memory>
#include <string>
#include <vector>

class ClipSwitch;
class Skin;

/// The animation of one joint. Times ascend from 0; a channel without keys keeps the bind pose.
struct JointTrack {
    struct Channel {
        std::vector<float> times, values; // three `values` per time, four for rotations
    };
    std::string joint;
    Channel place;    // x, y, z within the parent
    Channel rotation; // quaternion x, y, z, w
    Channel scale;    // x, y, z
};

/// An animation. Any number of skins may play it at once, each at its own time.
class AnimationClip : public Object {
public:
    /// Throws `FormatError` if times don't ascend or values are missing.
    AnimationClip(std::string name, std::vector<JointTrack> tracks);

    std::string name;
    bool loop = false; // false: stops at the last key. `loop` and `speed` apply to all skins that play the clip
    double speed = 1;
    double length() const { return length_; } // seconds up to the last key
    const std::vector<JointTrack>& tracks() const { return *tracks_; }
    Ref<AnimationClip> copy() const; // the copy shares the keys and belongs to no `ClipSwitch`

    Ref<ClipSwitch> clipSwitch() const { return switch_.lock(); } // null until `ClipSwitch::add`
    // A skin's time in this clip, in seconds; 0 if the skin doesn't play it.
    double time(const Ref<Skin>& skin) const;
    void setTime(const Ref<Skin>& skin, double seconds); // clamped to the clip's length
    bool ended(const Ref<Skin>& skin) const;             // whether the skin has reached the end; never with `loop`

private:
    friend class ClipSwitch;
    friend class SkinAnimation;
    std::shared_ptr<const std::vector<JointTrack>> tracks_;
    double length_ = 0;
    WeakRef<ClipSwitch> switch_;
};
