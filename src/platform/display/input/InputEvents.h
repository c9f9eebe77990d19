#pragma once
#include "platform/display/tree/DisplayObject.h"
#include "platform/loop/Event.h"

#include <string>

/// "click", "doubleClick", "mouseDown", "mouseUp", "mouseMove", "mouseOver", "mouseOut", "rollOver", "rollOut",
/// "rightMouseDown", "rightMouseUp", "rightClick", "mouseWheel". All but the roll events bubble.
struct MouseEvent : Event {
    explicit MouseEvent(std::string type, bool bubbles = true) : Event(std::move(type), bubbles, true) {}
    Ref<Event> clone() const override { return make<MouseEvent>(*this); }

    double stageX = 0, stageY = 0;
    double localX = 0, localY = 0;       // in the target's coordinates
    double movementX = 0, movementY = 0; // since the last move, also while the pointer is locked
    int delta = 0;                       // steps of the wheel; positive: away from the player
    bool buttonDown = false, ctrlKey = false, shiftKey = false, altKey = false;
    Ref<DisplayObject> relatedObject; // on "over" the object that the pointer left, on "out" the object that it entered
};

/// "keyDown", "keyUp". `code` is the number of the key (`KeyCodes.h`).
struct KeyboardEvent : Event {
    explicit KeyboardEvent(std::string type, int code = 0) : Event(std::move(type), true, true), code(code) {}
    Ref<Event> clone() const override { return make<KeyboardEvent>(*this); }

    int code = 0;
    bool repeated = false, ctrlKey = false, shiftKey = false, altKey = false;
};

/// "textInput": `text` is about to be entered. "link": a link "event:..." was clicked, and `text` is what follows the
/// colon.
struct TextEvent : Event {
    explicit TextEvent(std::string type, std::string text = {})
        : Event(std::move(type), true, true), text(std::move(text)) {}
    Ref<Event> clone() const override { return make<TextEvent>(*this); }

    std::string text;
};

/// "focusIn", "focusOut".
struct FocusEvent : Event {
    explicit FocusEvent(std::string type, Ref<DisplayObject> related = {})
        : Event(std::move(type), true), relatedObject(std::move(related)) {}
    Ref<Event> clone() const override { return make<FocusEvent>(*this); }

    Ref<DisplayObject> relatedObject; // on "focusOut" the object that gets the focus, on "focusIn" the one that had it
};

/// "touchBegin", "touchMove", "touchEnd".
struct TouchEvent : Event {
    explicit TouchEvent(std::string type, int pointId = 0) : Event(std::move(type), true, true), pointId(pointId) {}
    Ref<Event> clone() const override { return make<TouchEvent>(*this); }

    int pointId = 0;
    bool primary = false; // whether this finger also sends mouse events
    double stageX = 0, stageY = 0;
    double localX = 0, localY = 0;
};
