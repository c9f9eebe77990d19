/*
 * Finds a bitmap's atlas slot through weak references, and uploads pixels only if the slot is new
 * or holds another version.
 */
#include "platform/display/paint/BitmapSlots.h"

#include "platform/core/PerWorker.h"
#include "platform/display/paint/Atlas.h"
#include "platform/gpu/Bitmap.h"

BitmapSlots& BitmapSlots::instance() { return perWorker<BitmapSlots>(); }

Ref<AtlasSlot> BitmapSlots::of(const Ref<Bitmap>& bitmap) {
    Ref<AtlasSlot> slot = slots_[bitmap].lock();
    if (!slot || slot->version != bitmap->version()) {
        if (!slot) slot = Atlas::instance().place(bitmap->width(), bitmap->height());
        slot->update(*bitmap);
        slots_[bitmap] = slot;
    }
    // Dead entries are swept only after growth: if 20 stay alive, the next sweep waits for more
    // than 104.
    if (slots_.size() > sweepAt_) {
        std::erase_if(slots_, [](auto& entry) { return !entry.second.alive(); });
        sweepAt_ = 2 * slots_.size() + 64;
    }
    return slot;
}
