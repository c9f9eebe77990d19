#pragma once
#include "platform/sound/Mixer.h"
#include "platform/sound/SoundClip.h"

/// Plays one sound of a battle, as the logic worker decides. Tells `SoundStore::ended` of the ends that nobody asked
/// for.
class SoundDriver : public Object {
public:
    SoundDriver(int id, const Ref<SoundClip>& clip, double baseVolume);
    ~SoundDriver() override;

    const int id;
    bool valid() const { return clip_ && clip_->decoded(); }

    /// `loops` rounds after the first. Starts at the beginning, after a pause where it was.
    void play(int loops = 0);
    void stop();
    void pause();
    bool playing() const { return voice_ != 0 && !paused_; }
    int loops() const { return loops_; } // of the last play

    /// Loudness as the battle counts it: 5 and above is full.
    double volume() const { return volume_; }
    void setVolume(double volume);
    double pan() const { return pan_; } // -1 left to 1 right
    void setPan(double pan);

private:
    void onEnded();
    Gain gain() const;
    Ref<Mixer> mixer_; // a driver may outlive the worker's other statics
    Ref<SoundClip> clip_;
    double volume_, pan_ = 0;
    int loops_ = 0;
    VoiceId voice_ = 0;
    bool paused_ = false;
};
