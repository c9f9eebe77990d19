/*
 * Mixes sounds on a fixed set of SDL_mixer channels, one `Voice` for each. `play` takes a free
 * voice and gives an id made of channel and serial; the later calls look the id up through `find`,
 * so an outdated one does nothing. While a channel sounds, SDL's thread runs `apply` over its
 * samples. When it ends, `done` posts to the worker's loop, where `onDone` frees the voice and
 * calls `ended`. The two threads share the atomic gains and serial without a lock.
 */
#include "platform/sound/Mixer.h"

#include "platform/core/Log.h"
#include "platform/core/Numbers.h"
#include "platform/core/PerWorker.h"
#include "platform/loop/EventLoop.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <atomic>

namespace {
constexpr int RATE = 44100, FRAME = 4; // bytes of one stereo frame

// No changes to the format are allowed, so SDL converts for the device, and `play` and `apply` can
// count on 16-bit stereo at `RATE`.
bool openDevice() { return Mix_OpenAudioDevice(RATE, AUDIO_S16SYS, 2, 1024, nullptr, 0) == 0; }

void open() {
    if (openDevice()) return;
    Log::warning(std::string("no sound: ") + SDL_GetError());
    // SDL picks its audio driver when the subsystem starts, so it has to go down before the hint
    // counts. Opening the device starts it again.
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
    if (!openDevice()) throw Error(std::string("no sound, not even silence: ") + SDL_GetError());
}
} // namespace

/// One channel of the mixer. Its thread reads the gains and tells of the end; all else is the worker's.
struct Mixer::Voice {
    std::atomic<float> left{1}, right{1};
    std::atomic<uint32_t> serial{0};
    EventLoop::Remote loop;

    int channel = 0;
    bool active = false;
    std::shared_ptr<Mix_Chunk> source, part;
    Function<void()> ended;

    // Panning only lowers the far side. Volume 0.8 with pan -0.5 gives 0.8 on the left and 0.8 *
    // 0.5 = 0.4 on the right.
    void set(Gain gain) {
        left = static_cast<float>(gain.volume * std::min(1.0, 1 - gain.pan));
        right = static_cast<float>(gain.volume * std::min(1.0, 1 + gain.pan));
    }
};

Mixer& Mixer::instance() { return perWorker<Mixer>(); }

Mixer::Mixer() {
    open();
    Mix_AllocateChannels(VOICES);
    voices_ = std::make_unique<Voice[]>(VOICES);
    for (int i = 0; i < VOICES; ++i) {
        voices_[static_cast<size_t>(i)].channel = i;
        voices_[static_cast<size_t>(i)].loop = EventLoop::current().remote();
    }
}

// The callbacks hold pointers into `voices_`, which is freed after this body, when the device is
// closed.
Mixer::~Mixer() {
    Mix_HaltChannel(-1);
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

VoiceId Mixer::play(const std::shared_ptr<Mix_Chunk>& chunk, double startMs, int loops, Gain gain,
                    Function<void()> ended) {
    // Counts in whole frames, so that left and right can't swap: 500 ms are 22050 frames, or 88200
    // bytes.
    int64_t start = toInt64(startMs * RATE / 1000) * FRAME;
    if (!chunk || start < 0 || start >= chunk->alen) return 0;
    Voice* end = voices_.get() + VOICES;
    Voice* voice = std::find_if(voices_.get(), end, [](Voice& v) { return !v.active; });
    if (voice == end) return 0;

    // Its own view of the samples, since each play has its own start.
    voice->part = {Mix_QuickLoad_RAW(chunk->abuf + start, chunk->alen - static_cast<uint32_t>(start)), Mix_FreeChunk};
    // The view only points into the samples of `chunk`, which must therefore live as long as the
    // channel reads them.
    voice->source = chunk;
    voice->ended = std::move(ended);
    voice->active = true;
    voice->set(gain);
    uint32_t serial = ++voice->serial;
    // Registered before the channel starts, so that its very first samples get the gain.
    Mix_RegisterEffect(voice->channel, apply, done, voice);
    if (Mix_PlayChannel(voice->channel, voice->part.get(), loops) < 0) {
        release(*voice);
        return 0;
    }
    // The channel takes the low 8 bits, enough for 256 voices: serial 3 on channel 5 gives 3 * 256
    // + 5 = 773.
    return uint64_t(serial) << 8 | static_cast<uint64_t>(voice->channel);
}

Mixer::Voice* Mixer::find(VoiceId id) const {
    Voice& voice = voices_[id & 0xFF];
    return id && voice.active && voice.serial == id >> 8 ? &voice : nullptr;
}

void Mixer::release(Voice& voice) {
    // The halt makes `done` post a report too. `onDone` drops it, since the voice is inactive or
    // has a new serial by then. The samples are let go only after the halt.
    voice.active = false; // first of all: what the halt reports is no end
    Mix_HaltChannel(voice.channel);
    Mix_UnregisterAllEffects(voice.channel);
    voice.source = voice.part = {};
    voice.ended = {};
}

void Mixer::stop(VoiceId id) {
    if (Voice* voice = find(id)) release(*voice);
}

void Mixer::pause(VoiceId id) {
    if (Voice* voice = find(id)) Mix_Pause(voice->channel);
}

void Mixer::resume(VoiceId id) {
    if (Voice* voice = find(id)) Mix_Resume(voice->channel);
}

void Mixer::setGain(VoiceId id, Gain gain) {
    if (Voice* voice = find(id)) voice->set(gain);
}

void Mixer::stopAll() {
    ++stops_;
    for (int i = 0; i < VOICES; ++i) {
        Voice& voice = voices_[static_cast<size_t>(i)];
        if (!voice.active) continue;
        // Taken out first because `release` clears it, and called last so that it finds the voice
        // free for a new sound.
        Function<void()> ended = std::move(voice.ended);
        release(voice);
        ended();
    }
}

// Runs a turn or more after the sound ended. By then the voice may have been stopped or play
// something else, which the serial tells.
void Mixer::onDone(int channel, uint32_t serial) {
    Voice& voice = voices_[static_cast<size_t>(channel)];
    if (!voice.active || voice.serial != serial) return;
    Function<void()> ended = std::move(voice.ended);
    release(voice);
    ended();
}

// --- On the mixer's thread ---------------------------------------------------------------------------------------

void Mixer::apply(int, void* samples, int bytes, void* voice) {
    float left = static_cast<Voice*>(voice)->left, right = static_cast<Voice*>(voice)->right;
    auto sample = static_cast<int16_t*>(samples);
    for (int i = 0; i < bytes / FRAME; ++i, sample += 2) {
        sample[0] = static_cast<int16_t>(static_cast<float>(sample[0]) * left);
        sample[1] = static_cast<int16_t>(static_cast<float>(sample[1]) * right);
    }
}

// Passes on only numbers. `Mixer::instance()` is looked up when the task runs, on the worker that
// owns the voices.
void Mixer::done(int channel, void* voice) {
    uint32_t serial = static_cast<Voice*>(voice)->serial;
    static_cast<Voice*>(voice)->loop.post([channel, serial] { Mixer::instance().onDone(channel, serial); });
}
