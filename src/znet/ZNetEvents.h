#pragma once
#include "platform/core/Value.h"
#include "platform/loop/Event.h"

class ZDatagramSocket;

/// "complete": the link is up, or all tries failed.
class ZNetSocketManagerInitEvent : public Event {
public:
    static constexpr std::string_view COMPLETE = "complete";

    explicit ZNetSocketManagerInitEvent(bool success, bool ended = false)
        : Event(std::string(COMPLETE)), isSuccess(success), isEnded(ended) {}
    bool isSuccess;
    bool isEnded; // the last try ended by itself, as a refused one does: nobody had to give it up
    Ref<Event> clone() const override { return make<ZNetSocketManagerInitEvent>(*this); }
};

/// "close": a link that was up has ended.
class ZNetSocketManagerCloseEvent : public Event {
public:
    static constexpr std::string_view CLOSE = "close";

    ZNetSocketManagerCloseEvent() : Event(std::string(CLOSE)) {}
    Ref<Event> clone() const override { return make<ZNetSocketManagerCloseEvent>(*this); }
};

/// "notify": a message of the server, `data[0]`; it may be none.
class ZNetSocketManagerServerNotificationEvent : public Event {
public:
    static constexpr std::string_view NOTIFY = "notify";

    explicit ZNetSocketManagerServerNotificationEvent(Value message)
        : Event(std::string(NOTIFY)), data(Value::list({std::move(message)})) {}
    Value data;
    Ref<Event> clone() const override { return make<ZNetSocketManagerServerNotificationEvent>(*this); }
};

/// "broadcast": an object from another client of the relay. The relay names the sender, never the message.
class ZNetSocketManagerBroadcastEvent : public Event {
public:
    static constexpr std::string_view BROADCAST = "broadcast";

    ZNetSocketManagerBroadcastEvent(std::string from, Value object)
        : Event(std::string(BROADCAST)), fromBroadcastId(std::move(from)), bytes(std::move(object)) {}
    std::string fromBroadcastId, fromZAddress; // one of the two
    Value bytes;                               // the object
    Ref<Event> clone() const override { return make<ZNetSocketManagerBroadcastEvent>(*this); }
};

/// "data": an object that came over a peer socket.
class ZDatagramSocketDataEvent : public Event {
public:
    static constexpr std::string_view DATA = "data";

    ZDatagramSocketDataEvent(Value object, Ref<ZDatagramSocket> from)
        : Event(std::string(DATA)), data(std::move(object)), sock(std::move(from)) {}
    Value data;
    Ref<ZDatagramSocket> sock;
    Ref<Event> clone() const override { return make<ZDatagramSocketDataEvent>(*this); }
};
