/*
 * Keeps the drivers by id and passes the call for silence on to the mixer.
 */
#include "platform/sound/SoundStore.h"

#include "platform/core/PerWorker.h"
#include "platform/sound/Mixer.h"
#include "platform/sound/SoundDriver.h"

SoundStore& SoundStore::instance() { return perWorker<SoundStore>(); }

void SoundStore::add(const Ref<SoundDriver>& driver) { drivers_[driver->id] = driver; }

Ref<SoundDriver> SoundStore::get(int id) const {
    auto found = drivers_.find(id);
    return found == drivers_.end() ? Ref<SoundDriver>() : found->second;
}

void SoundStore::disposeAll() {
    // Stopped one by one, since a driver that is still referenced elsewhere would outlive the map
    // and go on sounding.
    for (auto& [id, driver] : drivers_) driver->stop();
    drivers_.clear();
    ended.clear();
}

void stopAllSounds() { Mixer::instance().stopAll(); }
