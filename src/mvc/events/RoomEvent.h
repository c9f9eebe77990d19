/*
 * Reports what a player does in a room: getting ready, starting, changing sides, kicking or
 * inviting. Only the status goes through the constructor; team and datas are set on the event
 * before it is sent.
 */
#pragma once
#include "platform/loop/Event.h"

namespace qm {

class PlayerBattleVO;

/// A room.
class RoomEvent : public Event {
public:
    static constexpr const char* READY_CLICK = "READY_CLICK";
    static constexpr const char* START_GAME = "START_GAME";
    static constexpr const char* CHANGE_TEAM = "CHANGE_TEAM";
    static constexpr const char* SELECTE_TEAM = "SELECTE_TEAM";
    static constexpr const char* KICK_CLICK = "KICK_CLICK";
    static constexpr const char* INVITE_CLICK = "INVITE_CLICK";
    static constexpr const char* CONVERT_CLICK = "CONVERT_CLICK";
    static constexpr const char* EXIT_CLICK = "EXIT_CLICK";
    static constexpr const char* COPY_URL_CLICK = "COPY_URL_CLICK";

    // The default status means ready, so a sender that withdraws has to pass 0 explicitly.
    explicit RoomEvent(std::string type, bool bubbles = false, bool cancelable = false, int32_t status = 1)
        : Event(std::move(type), bubbles, cancelable), status(status) {}

    int32_t status;            // READY_CLICK: 1 gets ready, 0 withdraws
    int32_t team = 1;          // the side to go to
    // Empty until the sender sets it.
    Ref<PlayerBattleVO> datas; // who is moved or kicked
};

} // namespace qm
