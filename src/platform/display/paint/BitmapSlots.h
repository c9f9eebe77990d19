#pragma once
#include "platform/core/Ref.h"

#include <unordered_map>

class AtlasSlot;
class Bitmap;

/// The one copy on the GPU of each bitmap that pictures show; it goes with the last of them.
class BitmapSlots {
public:
    static BitmapSlots& instance();
    /// With the bitmap's present pixels.
    Ref<AtlasSlot> of(const Ref<Bitmap>& bitmap);

private:
    std::unordered_map<WeakRef<Bitmap>, WeakRef<AtlasSlot>> slots_;
    size_t sweepAt_ = 64;
};
