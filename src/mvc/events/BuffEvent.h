/*
 * Tells listeners which buff icon an event is about, by an index that is 0 when the sender passes
 * none.
 */
#pragma once
#include "platform/loop/Event.h"

namespace qm {

/// Buff icons.
class BuffEvent : public Event {
public:
    static constexpr const char* REMOVE = "REMOVE";
    static constexpr const char* SHOW_TIP = "SHOW_TIP";

    explicit BuffEvent(std::string type, bool bubbles = false, bool cancelable = false, int32_t index = 0)
        : Event(std::move(type), bubbles, cancelable), index(index) {}

    int32_t index; // of the buff
};

} // namespace qm
