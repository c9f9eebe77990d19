/*
 * Keeps listeners sorted by priority and sends events past them, through the parents too.
 * dispatchEvent sets the target, and EventWalk then copies the whole route with its listeners
 * before the first is called. Handlers may therefore add and remove listeners freely during the
 * walk; isListed leaves out those removed meanwhile.
 */
#include "platform/loop/EventDispatcher.h"

#include "platform/loop/EventLoop.h"

#include <algorithm>

EventDispatcher::EventDispatcher() = default;
EventDispatcher::~EventDispatcher() = default;

void EventDispatcher::addEventListener(std::string_view type, EventHandler handler, bool capture, int priority) {
    std::erase_if(listeners_, [](auto& l) { return !l.handler; });
    const bool known = std::any_of(listeners_.begin(), listeners_.end(), [&](auto& l) {
        return l.capture == capture && l.type == type && l.handler == handler;
    });
    if (known || !handler) return;
    // Goes before the first of lower priority, so equals stay in the order added: among 5, 0, 0 a
    // new 3 comes second and a new 0 last.
    auto place = std::find_if(listeners_.begin(), listeners_.end(), [&](auto& l) { return l.priority < priority; });
    listeners_.insert(place, {std::string(type), std::move(handler), capture, priority, ++added_});
}

void EventDispatcher::removeEventListener(std::string_view type, const EventHandler& handler, bool capture) {
    auto found = std::find_if(listeners_.begin(), listeners_.end(),
                              [&](auto& l) { return l.capture == capture && l.type == type && l.handler == handler; });
    if (found == listeners_.end()) return;
    // Destroyed at the end of the function, when the list is whole again.
    Listener dropped = std::move(*found); // its end may call back in here
    listeners_.erase(found);
}

bool EventDispatcher::hasEventListener(std::string_view type) const {
    return std::any_of(listeners_.begin(), listeners_.end(), [&](auto& l) { return l.type == type && l.handler; });
}

// The list is already empty when the old handlers are destroyed, so their destructors may call in
// here.
void EventDispatcher::removeAllListeners() { std::exchange(listeners_, {}); }

std::vector<EventDispatcher::Listener> EventDispatcher::listenersFor(const Event& event, bool capture) const {
    std::vector<Listener> found;
    for (const Listener& l : listeners_)
        if (l.capture == capture && l.type == event.type) found.push_back(l);
    return found;
}

bool EventDispatcher::isListed(const Listener& listener) const {
    // The number is new for each adding, so a listener removed and added again during a walk
    // counts as another and waits for the next event.
    return std::any_of(listeners_.begin(), listeners_.end(), [&](auto& l) { return l.order == listener.order; });
}

/// The way of one event, fixed when it starts: down from the root to the target's parent, the target, and up again.
struct EventWalk {
    struct Stop {
        Ref<EventDispatcher> object;
        std::vector<EventDispatcher::Listener> listeners;
    };

    explicit EventWalk(const Ref<Event>& event) : event(event) {
        std::vector<Ref<EventDispatcher>> parents;
        for (auto parent = event->target->eventParent(); parent; parent = parent->eventParent())
            parents.push_back(parent);
        // parents runs from the nearest up, hence backwards here. For a button in a panel in a
        // root: root, panel, button, then panel and root again if it bubbles.
        for (auto parent = parents.rbegin(); parent != parents.rend(); ++parent) add(*parent, true);
        // The target is asked for its non-capture listeners only.
        add(event->target, false);
        if (event->bubbles)
            for (auto& parent : parents) add(parent, false);
    }

    void run() const {
        for (const Stop& stop : stops) {
            // Asked between objects, so after stopPropagation the other listeners of the same
            // object still run; stopImmediatePropagation is asked before each listener.
            if (event->isStopped()) return;
            event->currentTarget = stop.object;
            for (auto& listener : stop.listeners) {
                if (event->isStoppedNow()) return;
                if (stop.object->isListed(listener))
                    EventLoop::current().guard([this, &listener] { listener.handler(*event); });
            }
        }
    }

private:
    void add(const Ref<EventDispatcher>& object, bool capture) {
        auto listeners = object->listenersFor(*event, capture);
        if (!listeners.empty()) stops.push_back({object, std::move(listeners)});
    }

    Ref<Event> event;
    std::vector<Stop> stops;
};

bool EventDispatcher::dispatchEvent(const Ref<Event>& event) {
    // A target shows that the event was sent before. The clone starts without old marks, and what
    // listeners do to it doesn't show on the caller's event.
    Ref<Event> sent = event->target ? event->clone() : event;
    sent->target = Ref(this);
    EventWalk(sent).run();
    // False only if a listener called preventDefault on a cancelable event.
    return !sent->isDefaultPrevented();
}
