/*
 * Records listeners beside those held by Sprite, so that dispose() can remove them by itself, and
 * takes apart the display tree below a widget. The teardown is recursive: empty() detaches each
 * child and passes it to clean(), which releases it by its type and calls dispose() for widgets
 * inside.
 */
#include "uikit/display/base/BaseSprite.h"

#include "hub/QMGameEngine.h"
#include "platform/display/tree/Clip.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/Shape.h"
#include "platform/display/tree/StateButton.h"
#include "platform/gpu/Bitmap.h"

namespace qm {

// --- Listeners ---------------------------------------------------------------------------------------------------

void EventManager::push(std::string_view type, const EventHandler& listener, bool useCapture, int priority) {
    // try_emplace leaves an existing entry as it is, so a second listener of the same type only
    // causes the warning.
    const auto [place, fresh] =
        events_.try_emplace(std::string(type), EventModel{std::string(type), listener, useCapture, priority});
    if (!fresh) debugLine("[WARNING]:已注册过该事件");
}

const EventModel* EventManager::getEvent(std::string_view type) const {
    auto found = events_.find(type);
    return found == events_.end() ? nullptr : &found->second;
}

void EventManager::remove(std::string_view type) {
    // Found first, then erased by iterator: find() accepts a string_view here without building a
    // std::string.
    if (auto found = events_.find(type); found != events_.end()) events_.erase(found);
}

void BaseSprite::addEventListener(std::string_view type, EventHandler handler, bool capture, int priority) {
    manager_.push(type, handler, capture, priority);
    Sprite::addEventListener(type, std::move(handler), capture, priority);
}

void BaseSprite::removeEventListener(std::string_view type, const EventHandler& handler, bool capture) {
    const EventHandler kept = handler; // a copy, as `handler` may refer to the record removed next
    manager_.remove(type);
    Sprite::removeEventListener(type, kept, capture);
}

// --- Pointer -----------------------------------------------------------------------------------------------------

void BaseSprite::setEnable(bool on) { enable_ = pointer = childPointer = on; }

// --- End ---------------------------------------------------------------------------------------------------------

namespace {

void clean(const Ref<DisplayObject>& object);

void empty(Sprite& box) {
    // Takes child 0 each time, because the others move down when it is removed.
    while (auto child = box.at(0)) {
        box.remove(*child);
        clean(child);
    }
}

void cleanButton(StateButton& button) {
    // The state pictures are reached through the button's getters, not as children. One picture
    // may serve two states, as VButton uses the normal one for hits by default; cleaning it again
    // finds it already empty.
    for (auto& picture : {button.up(), button.over(), button.down(), button.hit()})
        if (picture) clean(picture);
    button.setUp({});
    button.setOver({});
    button.setDown({});
    button.setHit({});
}

/// Releases the contents of an object that has been taken out of its parent.
void clean(const Ref<DisplayObject>& object) {
    object->pointer = false;
    if (auto box = object.as<Sprite>()) box->childPointer = false;

    // Must come before the Sprite branch: a BaseSprite is a Sprite too, and empty() alone would
    // leave its listeners in place.
    if (auto widget = object.as<BaseSprite>()) widget->dispose();
    else if (auto shape = object.as<Shape>()) shape->graphics().clear();
    else if (auto picture = object.as<Picture>()) picture->setBitmap({});
    else if (auto button = object.as<StateButton>()) cleanButton(*button);
    else if (auto box = object.as<Sprite>()) {
        if (auto clip = object.as<Clip>()) clip->stop();
        empty(*box);
    }
}

} // namespace

void BaseSprite::dispose() {
    // Keeps the widget alive to the end, even if its parent held the last other reference.
    const Ref<BaseSprite> kept(this);
    // Loops over a copy, since removeEventListener() erases from the original map.
    for (auto& [type, event] : std::map(manager_.events())) removeEventListener(type, event.listener, event.useCapture);
    empty(*this);
    leaveParent();
}

} // namespace qm
