#pragma once
#include "platform/core/Ref.h"

#include <vector>

class DisplayObject;

/// All objects that listen to "enterFrame", on the tree or not.
class FrameListeners {
public:
    static FrameListeners& instance();
    void add(DisplayObject& object);
    void send();

private:
    std::vector<WeakRef<DisplayObject>> objects_;
};
