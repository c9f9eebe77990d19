#pragma once
#include "platform/core/Function.h"

#include <cstdint>
#include <memory>

struct Mix_Chunk;

using VoiceId = uint64_t; // 0: none

struct Gain {
    double volume = 1; // 0 to 1
    double pan = 0;    // -1 left to 1 right
};

/// All that sounds, of drivers and streamed sounds alike. Belongs to the primordial worker. Without an audio device
/// everything runs silently and still ends in time.
class Mixer : public Object {
public:
    static constexpr int VOICES = 256;

    static Mixer& instance();
    Mixer();
    ~Mixer() override;

    /// Gives 0 when no voice is free or nothing is left to play. `loops` more rounds follow the first. `ended` comes on
    /// a later turn when the sound ends by itself, and at once from `stopAll`.
    VoiceId play(const std::shared_ptr<Mix_Chunk>& chunk, double startMs, int loops, Gain gain,
                 Function<void()> ended = {});
    void stop(VoiceId voice);
    void pause(VoiceId voice);
    void resume(VoiceId voice);
    void setGain(VoiceId voice, Gain gain);
    void stopAll();
    int stops() const { return stops_; } // how often all was stopped

private:
    struct Voice;
    Voice* find(VoiceId id) const;
    void onDone(int channel, uint32_t serial);
    void release(Voice& voice);
    static void apply(int channel, void* samples, int bytes, void* voice);
    static void done(int channel, void* voice);

    std::unique_ptr<Voice[]> voices_;
    int stops_ = 0;
};
