/*
 * Tells listeners what was chosen in the menu over a battle, and also serves types with a frame
 * number or elapsed time. The type decides which fields count.
 */
#pragma once
#include "platform/loop/Event.h"

namespace qm {

/// The menu over a battle.
class BattleEvent : public Event {
public:
    static constexpr const char* ESC_CANCEL = "ESC_CANCEL";
    static constexpr const char* ESC_SET = "ESC_SET";
    static constexpr const char* ESC_INVITE = "ESC_INVITE";
    static constexpr const char* ESC_EXIT = "ESC_EXIT";
    static constexpr const char* ESC_REGISTER = "ESC_REGISTER";
    static constexpr const char* SET_CURRFRAME = "SET_CURRFRAME";
    static constexpr const char* INIT_MODE_CONTROLLER = "INIT_MODE_CONTROLLER";
    static constexpr const char* ON_TICK = "ON_TICK";
    static constexpr const char* ESC_SCREEN = "ESC_SCREEN";

    // No field can be passed here: a sender sets the ones its type needs before it dispatches, and
    // the others stay 0 or false.
    explicit BattleEvent(std::string type, bool bubbles = false, bool cancelable = false)
        : Event(std::move(type), bubbles, cancelable) {}

    uint32_t currFrame = 0;
    double deltaTime = 0;
    bool isLadder = false; // ESC_EXIT: out of a ladder battle
};

} // namespace qm
