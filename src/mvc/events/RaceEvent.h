/*
 * Carries the competition screens' requests, with one free-form value as the payload. Sender and
 * listener have to agree for each type on what that value holds, as the compiler can't check it.
 * Events bubble unless the sender says otherwise.
 */
#pragma once
#include "platform/core/Value.h"
#include "platform/loop/Event.h"

namespace qm {

/// Competitions. What the data holds depends on the type.
class RaceEvent : public Event {
public:
    static constexpr const char* UI_RACE = "UI_RACE";
    static constexpr const char* APPLY_RACE = "APPLY_RACE";
    static constexpr const char* ACCEPT_RACE = "ACCEPT_RACE";
    static constexpr const char* CANCEL_RACE = "CANCEL_RACE";
    static constexpr const char* CLOSE_RESULT_VIEW = "CLOSE_RESULT_VIEW";
    static constexpr const char* EXCHANGE = "EXCHANGE";
    static constexpr const char* OPEN_EXCHANGE = "OPEN_EXCHANGE";
    static constexpr const char* CTRL_LIST = "CTRL_LIST";
    static constexpr const char* CLICK_ROOM_ITEM = "CLICK_ROOM_ITEM";
    static constexpr const char* SELECT_MODE = "SELECT_MODE";
    static constexpr const char* CLOSE_APPLY_VIEW = "CLOSE_APPLY_VIEW";

    explicit RaceEvent(std::string type, Value userData = {}, bool bubbles = true, bool cancelable = false)
        : Event(std::move(type), bubbles, cancelable), userData(std::move(userData)) {}

    // Being const, it can be given only in the constructor, and RaceEvent objects can't be
    // assigned to each other.
    const Value userData;

    // Copy construction still works, so a clone keeps its class and its userData.
    Ref<Event> clone() const override { return make<RaceEvent>(*this); }
};

} // namespace qm
