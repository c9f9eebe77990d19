#include "platform/sound/SoundRegistry.h"

#include "platform/core/PerWorker.h"
#include "platform/sound/Sound3D.h"

#include <algorithm>

static constexpr int IDS = 32768; // what the records of a frame can carry

SoundRegistry& SoundRegistry::instance() { return perWorker<SoundRegistry>(); }

Ref<Sound3D> SoundRegistry::get(int id) const {
    auto found = byId_.find(id);
    return found == byId_.end() ? Ref<Sound3D>() : Ref(found->second);
}

std::vector<Ref<Sound3D>> SoundRegistry::ofUrl(const std::string& url) const {
    std::vector<Ref<Sound3D>> sounds;
    if (auto found = byUrl_.find(url); found != byUrl_.end())
        for (Sound3D* sound : found->second) sounds.emplace_back(sound);
    return sounds;
}

/// Goes round, so that late reports about a sound that is gone don't reach another one.
int SoundRegistry::freeId() {
    if (byId_.size() >= IDS) throw RangeError("too many sounds");
    while (byId_.contains(next_)) next_ = (next_ + 1) % IDS;
    const int id = next_;
    next_ = (next_ + 1) % IDS;
    return id;
}

void SoundRegistry::add(Sound3D& sound) {
    byId_[sound.id] = &sound;
    byUrl_[sound.url].push_back(&sound);
}

void SoundRegistry::remove(Sound3D& sound) {
    byId_.erase(sound.id);
    auto same = byUrl_.find(sound.url);
    std::erase(same->second, &sound);
    if (same->second.empty()) byUrl_.erase(same);
}
