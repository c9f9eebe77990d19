#pragma once
#include "platform/core/Ref.h"

#include <string>

namespace qm {

class ToolConfig;

/// A touch on its way to the HUD. Each half of the screen has one, used again for every event.
struct SimpleTouch : Object {
    explicit SimpleTouch(const Ref<ToolConfig>& userConfig) : userConfig(userConfig) {}

    int32_t ID = 0;
    double globalX = 0, globalY = 0;         // stage pixels; the HUD turns them into its own units
    double moveGlobalX = 0, moveGlobalY = 0; // movement since the last event that the HUD got, always in stage pixels
    std::string phase;                       // "began", "moved", "ended"
    bool isDoubleClicked = false;            // began right after a tap
    bool isDown = false;                     // set by the item that takes the touch
    const Ref<ToolConfig> userConfig;        // key bindings, for items that act by sending keys
};

} // namespace qm
