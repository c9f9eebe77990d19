#pragma once
#include "platform/loop/Event.h"

namespace qm {

/// The scroll bar of the battle's chat.
class ScrollEvent : public Event {
public:
    static constexpr const char* SCROLL_MOVE = "SCROLL_MOVE";

    explicit ScrollEvent(std::string type, double percent, bool bubbles = false, bool cancelable = false)
        : Event(std::move(type), bubbles, cancelable), percent(percent) {}

    double percent; // 0 at the top, 1 at the bottom
};

} // namespace qm
