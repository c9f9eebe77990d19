/*
 * Builds events and copies them as if never sent, with targets and the stopped and prevented marks
 * back at their defaults.
 */
#include "platform/loop/Event.h"

#include "platform/loop/EventDispatcher.h"

Event::Event(std::string type, bool bubbles, bool cancelable)
    : type(std::move(type)), bubbles(bubbles), cancelable(cancelable) {}

Event::Event(const Event& other)
    : Object(other), type(other.type), bubbles(other.bubbles), cancelable(other.cancelable) {}
