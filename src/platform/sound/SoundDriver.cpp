/*
 * Turns the orders for one sound into calls to the mixer, holding at most one voice at a time. An
 * end that comes from the mixer, or a start that fails, puts the id into `SoundStore::ended`;
 * `stop` reports nothing.
 */
#include "platform/sound/SoundDriver.h"

#include "platform/sound/SoundStore.h"

#include <cmath>

namespace {
constexpr double FULL_VOLUME = 5;
}

SoundDriver::SoundDriver(int driverId, const Ref<SoundClip>& clip, double baseVolume)
    : id(driverId), mixer_(&Mixer::instance()), clip_(clip), volume_(baseVolume) {}

SoundDriver::~SoundDriver() { stop(); }

void SoundDriver::play(int loops) {
    loops_ = loops;
    if (paused_) {
        paused_ = false;
        return mixer_->resume(voice_);
    }
    stop();
    voice_ = valid() ? mixer_->play(clip_->chunk(), 0, loops, gain(), bind(this, &SoundDriver::onEnded)) : 0;
    // Without a clip or a free voice the sound counts as ended at once, so that nobody waits for
    // it.
    if (!voice_) onEnded();
}

void SoundDriver::stop() {
    if (voice_) mixer_->stop(voice_);
    voice_ = 0;
    paused_ = false;
}

void SoundDriver::pause() {
    if (!playing()) return;
    mixer_->pause(voice_);
    paused_ = true;
}

void SoundDriver::setVolume(double volume) {
    volume_ = volume;
    if (voice_) mixer_->setGain(voice_, gain());
}

void SoundDriver::setPan(double pan) {
    pan_ = pan;
    if (voice_) mixer_->setGain(voice_, gain());
}

Gain SoundDriver::gain() const {
    // `std::clamp` would let NaN through. A volume of 2.5 becomes 0.5, and 8 becomes 1.
    auto held = [](double x, double low, double high) { return std::isnan(x) ? 0 : std::clamp(x, low, high); };
    return {held(volume_ / FULL_VOLUME, 0, 1), held(pan_, -1, 1)};
}

void SoundDriver::onEnded() {
    voice_ = 0;
    paused_ = false;
    SoundStore::instance().ended.push_back(id);
}
