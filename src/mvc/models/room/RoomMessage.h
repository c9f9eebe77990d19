#pragma once
#include "platform/data/Record.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

/// Returns the room's message if it is a `Message`, and records `step` for the error statistics; else returns null.
template <class Message>
Ref<Message> take(const Value& message, std::string_view step = Message::describe().name) {
    if (!message.is<Message>()) return {};
    ZNetManager::s().ServerMsgStackInfo = "RoomProxy." + std::string(step);
    return message.as<Message>();
}

} // namespace qm
