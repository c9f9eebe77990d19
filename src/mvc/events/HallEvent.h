/*
 * Reports clicks in the hall, with the room to join or a text where the type needs one.
 */
#pragma once
#include "platform/loop/Event.h"

namespace qm {

class RoomVO;

/// The hall.
class HallEvent : public Event {
public:
    static constexpr const char* JOIN_ROOM_CLICK = "JOIN_ROOM_CLICK";
    static constexpr const char* CHALLENGE_CLICK = "CHALLENGE_CLICK";
    static constexpr const char* CLK_ITEM = "CLK_ITEM";
    static constexpr const char* SEARCH_ROOM_CLICK = "SEARCH_ROOM_CLICK";
    static constexpr const char* QUIK_CLICK = "QUIK_CLICK";
    static constexpr const char* SET_CLICK = "SET_CLICK";
    static constexpr const char* REFRESH_CLICK = "REFRESH_CLICK";

    // The room comes before the two flags, so a sender that wants bubbling has to pass a room or
    // an empty reference first. The text is set afterwards.
    explicit HallEvent(std::string type, Ref<RoomVO> room = {}, bool bubbles = false, bool cancelable = false)
        : Event(std::move(type), bubbles, cancelable), room(std::move(room)) {}

    Ref<RoomVO> room; // to join
    std::string text;
};

} // namespace qm
