#pragma once
#include "platform/loop/Event.h"

namespace qm {

struct PlayerBroadcastInfo;

/// The friend list, and the menu of a player in any list. The menu's event goes to its row alone, which sends a new one
/// that bubbles.
class FriendEvent : public Event {
public:
    static constexpr const char* ADD_FRIEND = "ADD_FRIEND";
    static constexpr const char* REMOVE_FRIEND = "REMOVE_FRIEND";
    static constexpr const char* ADD_BLACK = "ADD_BLACK";
    static constexpr const char* REMOVE_BLACK = "REMOVE_BLACK";
    static constexpr const char* CHECK = "CHECK";
    static constexpr const char* CHAT = "CHAT";
    static constexpr const char* SELECT = "SELECT";
    static constexpr const char* SEARCH = "SEARCH";
    static constexpr const char* PROMPT = "PROMPT";

    explicit FriendEvent(std::string type, bool bubbles = false, bool cancelable = false,
                         Ref<PlayerBroadcastInfo> player = {}, int32_t index = 0)
        : Event(std::move(type), bubbles, cancelable), player(std::move(player)), index(index) {}

    Ref<PlayerBroadcastInfo> player;
    int32_t index; // SELECT and SEARCH: the tab
};

} // namespace qm
