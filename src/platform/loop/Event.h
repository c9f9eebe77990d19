#pragma once
#include "platform/core/Ref.h"

#include <string>

class EventDispatcher;

/// What a dispatcher sends. Made by `make`; classes with members of their own override `clone` as
/// `return make<MyEvent>(*this);`.
class Event : public Object {
public:
    explicit Event(std::string type, bool bubbles = false, bool cancelable = false);
    Event(const Event& other); // without target, not stopped

    std::string type;
    bool bubbles = false;
    bool cancelable = false;
    Ref<EventDispatcher> target;
    Ref<EventDispatcher> currentTarget;

    virtual Ref<Event> clone() const { return make<Event>(*this); }

    void stopPropagation() { stopped_ = true; }                        // not for the parents
    void stopImmediatePropagation() { stopped_ = stoppedNow_ = true; } // not for anybody
    void preventDefault() { prevented_ = cancelable; }
    bool isDefaultPrevented() const { return prevented_; }
    bool isStopped() const { return stopped_; }
    bool isStoppedNow() const { return stoppedNow_; }

private:
    bool stopped_ = false, stoppedNow_ = false, prevented_ = false;
};
