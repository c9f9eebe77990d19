#pragma once
#include "platform/core/Ref.h"

#include <unordered_map>

class AtlasSlot;
class Bitmap;

/// The GPU copies of bitmaps: one per bitmap, shared by all pictures that show it, and freed with the last of them.
class BitmapSlots {
public:
    static BitmapSlots& instance();
    /// The copy of this bitmap, with its current pixels.
    Ref<AtlasSlot> of(const Ref<Bitmap>& bitmap);

private:
    std::unordered_map<WeakRef<Bitmap>, WeakRef<AtlasSlot>> slots_;
    size_t sweepAt_ = 64;
};
