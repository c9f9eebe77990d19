#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Transform.h"

#include <memory>
#include <string>
#include <vector>

class ClipSwitch;
class Skin;

/// How one joint moves. Times ascend from 0; a channel without keys leaves the bind pose as it is.
struct JointTrack {
    struct Channel {
        std::vector<float> times, values; // values: three or four to each time
    };
    std::string joint;
    Channel place;    // x, y, z within the parent
    Channel rotation; // quaternion x, y, z, w
    Channel scale;    // x, y, z
};

/// A movement that many skins share, each at its own time.
class AnimationClip : public Object {
public:
    /// Throws `FormatError` for keys that do not fit together.
    AnimationClip(std::string name, std::vector<JointTrack> tracks);

    std::string name;
    bool loop = false; // for all who play it, like the speed. Without it the last key stays
    double speed = 1;
    double length() const { return length_; } // seconds, to the last key
    const std::vector<JointTrack>& tracks() const { return *tracks_; }
    Ref<AnimationClip> copy() const; // shares the keys, belongs to no switch

    Ref<ClipSwitch> clipSwitch() const { return switch_.lock(); } // empty until added to one
    // Per skin, in seconds; 0 for one that does not play it.
    double time(const Ref<Skin>& skin) const;
    void setTime(const Ref<Skin>& skin, double seconds); // held within the clip
    bool ended(const Ref<Skin>& skin) const;             // on its last key, and not looping

private:
    friend class ClipSwitch;
    friend class SkinAnimation;
    std::shared_ptr<const std::vector<JointTrack>> tracks_;
    double length_ = 0;
    WeakRef<ClipSwitch> switch_;
};
