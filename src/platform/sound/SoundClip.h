#pragma once
#include "platform/core/ByteArray.h"

#include <memory>

struct Mix_Chunk;

/// A decoded sound, shared by all who play it. Exists before its bytes do.
class SoundClip : public Object {
public:
    /// WAVE, MP3, Ogg and whatever else the mixer knows, by content. Throws `FormatError`.
    void decode(const ByteArray& bytes);
    bool decoded() const { return static_cast<bool>(chunk_); }
    const std::shared_ptr<Mix_Chunk>& chunk() const { return chunk_; }

private:
    std::shared_ptr<Mix_Chunk> chunk_;
};
