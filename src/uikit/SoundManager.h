#pragma once
#include "platform/core/Ref.h"

#include <string>
#include <unordered_map>

class StreamedSound;

namespace qm {

/// The lobby's short interface sounds, and its music. Each sound has a key. The first play of a key loads the sound
/// from the given address and starts it as soon as it is loaded; later plays ignore the address. Plays of one key may
/// overlap.
class SoundManager : public Object {
public:
    static SoundManager& instance();

    bool effectOpen = true, musicOpen = true; // if off, the play functions do nothing

    /// Does nothing while the sound is still loading for its first play.
    void playEffect(const std::string& key, const std::string& url = "");
    void playMusic(const std::string& key, const std::string& url = "");

    // 0 to 1; applies to sounds and music that start later.
    void setEeffectVolume(double volume) { effTrans_ = volume; }
    void setMusicVolume(double volume) { musicTrans_ = volume; }

private:
    using Sounds = std::unordered_map<std::string, Ref<StreamedSound>>;
    Sounds effects_, music_;
    double effTrans_ = 1, musicTrans_ = 1;
};

} // namespace qm
