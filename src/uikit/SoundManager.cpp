/*
 * Keeps one streamed sound per key, in separate maps for effects and music, and starts it with the
 * volume set for its kind.
 */
#include "uikit/SoundManager.h"

#include "platform/core/PerWorker.h"
#include "platform/sound/StreamedSound.h"

namespace qm {

SoundManager& SoundManager::instance() { return perWorker<SoundManager>(); }

void SoundManager::playEffect(const std::string& key, const std::string& url) {
    if (!effectOpen) return;
    // A new key gets an empty entry here, which the reference then fills.
    Ref<StreamedSound>& sound = effects_[key];
    if (!sound) sound = make<StreamedSound>(url);
    else if (sound->bytesLoaded() <= 0 || sound->bytesLoaded() != sound->bytesTotal()) return;
    sound->play(0, 0, effTrans_);
}

// Unlike `playEffect`, it doesn't look at the loading state: a repeated call goes straight to the
// sound.
void SoundManager::playMusic(const std::string& key, const std::string& url) {
    if (!musicOpen) return;
    Ref<StreamedSound>& sound = music_[key];
    if (!sound) sound = make<StreamedSound>(url);
    sound->play(0, 0, musicTrans_);
}

} // namespace qm
