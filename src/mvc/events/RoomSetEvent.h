#pragma once
#include "platform/loop/Event.h"

namespace qm {

/// A changed room setting.
class RoomSetEvent : public Event {
public:
    static constexpr const char* CHANGE_INFO = "CHANGE_INFO";

    explicit RoomSetEvent(std::string type, bool bubbles = false, bool cancelable = false, int32_t tp = 0,
                          int32_t value = 0)
        : Event(std::move(type), bubbles, cancelable), tp(tp), value(value) {}

    /// 1 mode, 2 map, 3 win rule, 4 its target, 5 respawn time, 6 joining a running battle, 7 team balance. The server
    /// gets both numbers as they are.
    int32_t tp, value;
};

} // namespace qm
