#pragma once
#include "platform/loop/Event.h"

namespace qm {

/// The rankings.
class TopEvent : public Event {
public:
    static constexpr const char* CHILD_CLICK = "CHILD_CLICK";
    static constexpr const char* TEAM_CLICK = "TEAM_CLICK";
    static constexpr const char* BASE_CLICK = "BASE_CLICK";

    explicit TopEvent(std::string type, bool bubbles = false, bool cancelable = false)
        : Event(std::move(type), bubbles, cancelable) {}

    int32_t id = 0, childId = 0; // ranking and category, as in `TopTypeConstants`
    int32_t modeId = 0;          // of a clan ranking
};

} // namespace qm
