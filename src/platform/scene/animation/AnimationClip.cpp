/*
 * Checks keyframe tracks once on construction and answers questions about playback for a given
 * skin. The clip holds no playback position: `time`, `setTime` and `ended` look up the skin's
 * `Play` entry through `SkinAnimation::playing`. A skin that doesn't play the clip gives 0, no
 * effect and false.
 */
#include "platform/scene/animation/AnimationClip.h"

#include "platform/scene/animation/SkinAnimation.h"

#include <algorithm>

static void check(const JointTrack::Channel& channel, size_t width) {
    const std::vector<float>& times = channel.times;
    // With a width of 4, two times need exactly eight values. `keysAt` relies on this, as it
    // indexes the values without a bounds check.
    if (channel.values.size() != times.size() * width) throw FormatError("animation keys without their values");
    for (size_t i = 0; i < times.size(); ++i)
        if (!std::isfinite(times[i]) || (i > 0 && times[i] < times[i - 1]))
            throw FormatError("animation keys out of order");
}

AnimationClip::AnimationClip(std::string name, std::vector<JointTrack> tracks)
    : name(std::move(name)), tracks_(std::make_shared<const std::vector<JointTrack>>(std::move(tracks))) {
    // Reads `tracks_`, because the parameter has already been moved from.
    for (const JointTrack& track : *tracks_) {
        check(track.place, 3), check(track.rotation, 4), check(track.scale, 3);
        // The latest last key of any channel counts: channels that end at 1.5 and 2 give a length
        // of 2.
        for (const JointTrack::Channel* channel : {&track.place, &track.rotation, &track.scale})
            if (!channel->times.empty()) length_ = std::max(length_, double{channel->times.back()});
    }
}

Ref<AnimationClip> AnimationClip::copy() const {
    Ref<AnimationClip> other = make<AnimationClip>(*this);
    // The copy constructor has copied the link to the switch too.
    other->switch_ = {};
    return other;
}

double AnimationClip::time(const Ref<Skin>& skin) const {
    const SkinAnimation::Play* play = SkinAnimation::playing(*skin, *this);
    return play ? play->time : 0;
}

void AnimationClip::setTime(const Ref<Skin>& skin, double seconds) {
    if (SkinAnimation::Play* play = SkinAnimation::playing(*skin, *this))
        play->time = std::clamp(seconds, 0.0, length_);
}

bool AnimationClip::ended(const Ref<Skin>& skin) const {
    const SkinAnimation::Play* play = SkinAnimation::playing(*skin, *this);
    return play && !loop && play->time >= length_;
}
