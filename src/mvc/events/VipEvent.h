/*
 * Defines the event for steps in buying, renewing and upgrading the membership: the type string
 * names the step, and two numbers carry the choice made.
 */
#pragma once
#include "platform/loop/Event.h"

namespace qm {

/// The game's membership.
class VipEvent : public Event {
public:
    static constexpr const char* OPEN_BUY = "open buy";
    static constexpr const char* OPEN_UP = "open up";
    static constexpr const char* RCV = "rcv";
    static constexpr const char* RENE = "rene";
    static constexpr const char* OPEN = "open";
    static constexpr const char* RENEW_COST = "renew cost";
    static constexpr const char* NEXT_LEVEL = "next level";
    static constexpr const char* CLOSE_BUY = "close buy";
    static constexpr const char* UP = "up";
    static constexpr const char* TOP = "top";
    static constexpr const char* CLOSE_UP = "close up";
    static constexpr const char* UP_COST = "up cost";

    // Only `month` can be passed here; a sender who needs `ctype` sets it on the event before
    // dispatching, or listeners read 0.
    explicit VipEvent(std::string type, bool bubbles = false, bool cancelable = false, int32_t month = 0)
        : Event(std::move(type), bubbles, cancelable), month(month) {}

    int32_t month;
    int32_t ctype = 0; // the chosen upgrade
};

} // namespace qm
