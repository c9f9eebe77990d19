#pragma once
#include "platform/data/Record.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

/// The room's message as one of its class; none for others. Error statistics then name it.
template <class Message>
Ref<Message> take(const Value& message) {
    if (!message.is<Message>()) return {};
    ZNetManager::s().ServerMsgStackInfo = "RoomProxy." + std::string(Message::describe().name);
    return message.as<Message>();
}

} // namespace qm
