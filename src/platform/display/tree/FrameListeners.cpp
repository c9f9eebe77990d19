/*
 * Sends "enterFrame" to the listed objects through weak references, then drops entries that are
 * gone or no longer listen.
 */
#include "platform/display/tree/FrameListeners.h"

#include "platform/core/PerWorker.h"
#include "platform/display/tree/DisplayObject.h"

FrameListeners& FrameListeners::instance() { return perWorker<FrameListeners>(); }

void FrameListeners::add(DisplayObject& object) { objects_.push_back(Ref(&object)); }

void FrameListeners::send() {
    // Loops over a copy, since a listener may call add() and so reallocate objects_.
    for (auto& weak : std::vector(objects_))
        if (auto object = weak.lock()) object->dispatchEvent("enterFrame");
    std::erase_if(objects_, [](auto& weak) {
        auto object = weak.lock();
        if (object && !object->hasEventListener("enterFrame")) object->listedForFrames_ = false;
        return !object || !object->listedForFrames_;
    });
}
