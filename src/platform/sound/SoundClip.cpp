#include "platform/sound/SoundClip.h"

#include "platform/sound/Mixer.h"

#include <algorithm>
#include <SDL_mixer.h>

void SoundClip::decode(const ByteArray& bytes) {
    Mixer::instance(); // the samples take the form that the open device wants
    SDL_RWops* source =
        SDL_RWFromConstMem(bytes.data(), static_cast<int>(std::min<uint32_t>(bytes.length(), INT32_MAX)));
    Mix_Chunk* chunk = source ? Mix_LoadWAV_RW(source, 1) : nullptr;
    if (!chunk) throw FormatError(std::string("no sound: ") + SDL_GetError());
    // The mixer converts in place, in room for the longest form that a sound has on its way, and leaves it that long.
    if (void* fitting = SDL_realloc(chunk->abuf, std::max<Uint32>(chunk->alen, 1)))
        chunk->abuf = static_cast<Uint8*>(fitting);
    chunk_ = {chunk, Mix_FreeChunk};
}
