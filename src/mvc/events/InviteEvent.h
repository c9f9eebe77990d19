#pragma once
#include "platform/core/Value.h"
#include "platform/loop/Event.h"

namespace qm {

class RoomVO;

/// Invitations, sent and received.
class InviteEvent : public Event {
public:
    static constexpr const char* SURE = "sure";
    static constexpr const char* CANCEL = "cancel";
    static constexpr const char* TAB_SELECT = "tabSelect";
    static constexpr const char* SELECT = "select";

    explicit InviteEvent(std::string type, bool bubbles = false, bool cancelable = false)
        : Event(std::move(type), bubbles, cancelable) {}

    std::string id;
    int32_t st = 1;
    List<Value> ids;   // of the chosen players: accounts, or a `UserID` of each clan mate
    Ref<RoomVO> room;  // that the received invitation is for
    int32_t index = 0; // the tab
};

} // namespace qm
