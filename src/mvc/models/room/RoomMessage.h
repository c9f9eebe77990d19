#pragma once
#include "platform/data/Record.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

/// The room's message as one of its class; none for others. Error statistics then name it, or what it is called there.
template <class Message>
Ref<Message> take(const Value& message, std::string_view step = Message::describe().name) {
    if (!message.is<Message>()) return {};
    ZNetManager::s().ServerMsgStackInfo = "RoomProxy." + std::string(step);
    return message.as<Message>();
}

} // namespace qm
