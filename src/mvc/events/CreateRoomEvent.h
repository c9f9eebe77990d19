#pragma once
#include "platform/loop/Event.h"

namespace qm {

class RoomSetVO;

/// The dialog that creates a room.
class CreateRoomEvent : public Event {
public:
    static constexpr const char* CANCEL_CLICK = "CANCEL_CLICK";
    static constexpr const char* CREATE_CLICK = "CREATE_CLICK";

    explicit CreateRoomEvent(std::string type, Ref<RoomSetVO> roomSetVo, bool bubbles = false, bool cancelable = false)
        : Event(std::move(type), bubbles, cancelable), roomSetVo(std::move(roomSetVo)) {}

    Ref<RoomSetVO> roomSetVo; // none when it was cancelled
};

} // namespace qm
