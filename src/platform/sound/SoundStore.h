#pragma once
#include "platform/core/Ref.h"

#include <unordered_map>
#include <vector>

class SoundDriver;

/// The sound drivers of the running battle, by id.
class SoundStore {
public:
    static SoundStore& instance();

    void add(const Ref<SoundDriver>& driver);
    Ref<SoundDriver> get(int id) const; // empty when unknown
    /// Stops and forgets all, and what had ended: the next battle uses the same ids.
    void disposeAll();

    /// Ids of sounds that ended by themselves, could not start for want of a voice, or were silenced by
    /// `stopAllSounds`. Whoever reports them takes them out, and may add others.
    std::vector<int> ended;

private:
    std::unordered_map<int, Ref<SoundDriver>> drivers_;
};

/// Silences the whole process, drivers and streamed sounds alike.
void stopAllSounds();
