#pragma once
#include "platform/core/Value.h"
#include "platform/loop/Event.h"

namespace qm {

/// Chat panels, in the lobby and in battle.
class ChatEvent : public Event {
public:
    static constexpr const char* CHAT_SEND_MSG = "CHAT_SEND_MSG";
    static constexpr const char* CHAT_TOO_FAST = "CHAT_TOO_FAST";
    static constexpr const char* CHAT_LOW_LEVEL = "CHAT_LOW_LEVEL";
    static constexpr const char* CHAT_NO_TEAM = "CHAT_NO_TEAM";
    static constexpr const char* CHAT_NO_CHARACTER = "CHAT_NO_CHARACTER";
    static constexpr const char* CHAT_CLOSE_SILIAO = "CHAT_CLOSE_SILIAO";

    explicit ChatEvent(std::string type, bool bubbles = false, bool cancelable = false, Value chatContent = {})
        : Event(std::move(type), bubbles, cancelable), chatContent(std::move(chatContent)) {}

    /// The line as a record: `tp`, `f`, `fid`, `ct`, `isfb`; a private one with `tid`. The lobby adds `tName`, `vl` and
    /// `quality`.
    Value chatContent;
};

} // namespace qm
