/*
 * Loads a sound from its address and plays it through the mixer. Plays asked for during loading
 * wait in `waiting_`; `onComplete` decodes the clip and starts them, while `onError` drops them.
 * Both take the listeners off the loader, which also marks the loading as over.
 */
#include "platform/sound/StreamedSound.h"

#include "platform/core/Log.h"
#include "platform/services/UrlLoader.h"
#include "platform/sound/Mixer.h"

StreamedSound::StreamedSound(const std::string& url) : loader_(make<UrlLoader>()), clip_(make<SoundClip>()) {
    loader_->addEventListener(UrlLoader::OPEN, bind(this, &StreamedSound::passOn));
    loader_->addEventListener(UrlLoader::PROGRESS, bind(this, &StreamedSound::passOn));
    // Held until the loader is done, so that a sound that is played and forgotten is heard.
    loader_->addEventListener(UrlLoader::COMPLETE, hold(this, &StreamedSound::onComplete));
    loader_->addEventListener(UrlLoader::IO_ERROR, hold(this, &StreamedSound::onError));
    loader_->addEventListener(UrlLoader::SECURITY_ERROR, hold(this, &StreamedSound::onError));
    loader_->load(url);
}

StreamedSound::~StreamedSound() = default;

double StreamedSound::bytesLoaded() const { return loader_->bytesLoaded(); }
double StreamedSound::bytesTotal() const { return loader_->bytesTotal(); }

void StreamedSound::onComplete() {
    loader_->removeAllListeners();
    try {
        clip_->decode(*loader_->data());
    } catch (const Error& e) {
        Log::debug(e.what());
        // Bytes that can't be decoded count as a failed load, so listeners get "ioError" and no
        // "complete".
        return onError();
    }
    // A `stopAll` during loading also silences what still waits: a play noted at count 2 is
    // dropped when the count is 3 by now.
    for (const Play& play : std::exchange(waiting_, {}))
        if (play.stops == Mixer::instance().stops()) start(play);
    dispatchEvent(UrlLoader::COMPLETE);
}

void StreamedSound::onError() {
    loader_->removeAllListeners();
    waiting_.clear();
    dispatchEvent(UrlLoader::IO_ERROR);
}

void StreamedSound::play(double startMs, int loops, double volume) {
    Play play{startMs, loops, std::clamp(volume, 0.0, 1.0), Mixer::instance().stops()};
    // Once loading is over, the COMPLETE listener is gone. A play after a failure is thus dropped
    // instead of waiting for good.
    if (clip_->decoded()) start(play);
    else if (loader_->hasEventListener(UrlLoader::COMPLETE)) waiting_.push_back(play);
}

// The voice id isn't kept, so only `stopAll` can cut such a sound short.
void StreamedSound::start(const Play& play) {
    Mixer::instance().play(clip_->chunk(), play.startMs, play.loops, {play.volume, 0});
}
