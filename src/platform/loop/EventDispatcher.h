#pragma once
#include "platform/core/Function.h"
#include "platform/loop/Event.h"

#include <string>
#include <string_view>
#include <vector>

using EventHandler = Function<void(Event&)>;

/// Sends events to its listeners: higher priority first, then order of adding. One entry per (type, handler, capture),
/// a second add changes nothing. The walk copies, skips what was removed meanwhile, keeps sender and receiver alive; a
/// listener added during the event waits for the next. An error ends only its own listener. A handler may take no
/// arguments, or name the event class it expects.
class EventDispatcher : public Object {
public:
    EventDispatcher();
    ~EventDispatcher() override;

    virtual void addEventListener(std::string_view type, EventHandler handler, bool capture = false, int priority = 0);
    virtual void removeEventListener(std::string_view type, const EventHandler& handler, bool capture = false);
    bool hasEventListener(std::string_view type) const;
    void removeAllListeners();

    /// An event that already has a target is sent as its clone. False when a listener prevented the default.
    bool dispatchEvent(const Ref<Event>& event);
    bool dispatchEvent(std::string_view type) { return dispatchEvent(make<Event>(std::string(type))); }

    /// Where a bubbling event climbs to; the way is fixed when the event starts.
    virtual Ref<EventDispatcher> eventParent() const { return {}; }

protected:
    /// Calls this object's listeners alone; for dispatchers that walk a way of their own.
    struct Listener {
        std::string type;
        EventHandler handler;
        bool capture;
        int priority;
        uint64_t order;
    };
    std::vector<Listener> listenersFor(const Event& event, bool capture) const;
    bool isListed(const Listener& listener) const;

private:
    friend struct EventWalk;
    std::vector<Listener> listeners_; // in order of calling
    uint64_t added_ = 0;
};
