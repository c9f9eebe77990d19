/*
 * Turns pointer, finger and key input into events on the display tree, and remembers what links
 * them: focus, hovered and pressed objects, the drag and the last click. The mouse and one chosen
 * finger share `pointerMove`, `pointerPress` and `pointerRelease`, which find their target by a
 * hit test and tell it through `send`. Keys go to the focused object, or to the stage if there is
 * none. Handlers may change the tree during any event, so state is updated before events go out
 * and objects are held by reference meanwhile. `beginFrame` belongs at the start of each frame, as
 * it corrects the time of the last click.
 */
#include "platform/display/input/Input.h"

#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/input/TextInput.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Clock.h"

#include <algorithm>
#include <set>

namespace {
using Way = std::vector<Ref<DisplayObject>>; // an object and its ancestors, without the stage

/// Whether two pointer positions count as the same. The tolerance is needed because fingers never keep still.
bool isNear(Point a, Point b) {
    constexpr double pixels = 10;
    // A shift of 6 across and 8 down is exactly 10 pixels and still counts as near.
    return std::hypot(a.x - b.x, a.y - b.y) <= pixels;
}

// The object itself comes first. The way is empty for null and for the stage, so an empty
// `pressed` can mean a press on the bare stage.
Way wayUp(Ref<DisplayObject> object) {
    Way way;
    for (; object && object->kind() != DisplayKind::stage; object = object->eventParent().as<DisplayObject>())
        way.push_back(object);
    return way;
}

bool has(const Way& way, const Ref<DisplayObject>& object) {
    return std::find(way.begin(), way.end(), object) != way.end();
}
} // namespace

// Focus, hovered, pressed and dragged objects are held strongly, so a handler that removes one
// can't destroy it between two events. The remembered clicks are weak, because they may stay for
// long.
struct Input::State {
    Ref<DisplayObject> focus;
    Way hovered;
    Way pressed, rightPressed; // the objects that were hit, with their ancestors at that time
    Point pressedAt;
    bool scrolled = false; // whether something has scrolled since the press
    bool down = false, inside = false, composing = false;
    bool touching = false; // whether the pressed button also sends touch events, as a finger would

    WeakRef<DisplayObject> clicked; // the target of the last click, for recognising double clicks
    int64_t clickedAt = 0;

    struct Click {
        Point at;
        WeakRef<DisplayObject> on; // the object that handled the click
        // The time of the release, which `beginFrame` moves forward after a slow frame.
        int64_t doneAt = 0;
    };
    std::optional<Click> lastClick; // null if the pointer moved or scrolled between press and release
    int64_t frameAt = 0;

    Ref<Sprite> dragged;
    // From the pointer to the object's position, in the coordinates of the object's parent; zero
    // for a centred drag.
    Point grab;
    std::optional<Rect> dragArea;

    std::optional<int> finger; // the id of the finger that is also the pointer
    std::set<int> held;        // the keys whose press was sent, but not their release yet
};

Input::Input(Stage& stage) : stage_(stage), state_(std::make_unique<State>()) {}
Input::~Input() = default;

// --- Hit tests ---------------------------------------------------------------------------------------------------

/// Finds the object that the pointer hits: `object` or a descendant. `p`: the pointer in the coordinates of the parent
/// of `object`.
struct HitSearch {
    static Ref<DisplayObject> at(DisplayObject& object, Point p) {
        if (!object.visible() || object.masked_.alive()) return {};
        const Matrix m = object.matrix();
        // An object scaled to zero, for example, has no inverse matrix to map the point with, so
        // it can't be hit.
        if (!m.invertible()) return {};
        p = m.inverse() * p;
        if (!object.reach().contains(p) || !object.showsAt(p)) return {};

        const Ref<DisplayObject> self(&object);
        if (!object.isContainer()) return object.pointer && object.ownHit(p) ? self : Ref<DisplayObject>();
        auto& box = static_cast<Sprite&>(object);
        // With `childPointer` off, the children are never targets themselves; the sprite answers
        // for its whole area.
        if (!box.childPointer) return box.pointer && box.covers(p) ? self : Ref<DisplayObject>();

        const auto parts = box.parts();
        // From last to first, because later parts lie on top. An interactive part that isn't hit
        // lets the search go on below it. Another part can't be a target, but where it covers the
        // point, the hit goes to the container, provided that this takes the pointer.
        for (size_t i = parts.size(); i-- > 0;) {
            DisplayObject& part = *parts[i];
            if (part.isInteractive()) {
                if (auto found = at(part, p)) return found;
            } else if (box.pointer && part.visible() && !part.masked_.alive() && part.matrix().invertible() &&
                       part.covers(part.matrix().inverse() * p)) {
                return self;
            }
        }
        // The container's own drawing lies beneath its parts, so it comes last.
        return box.pointer && box.ownHit(p) ? self : Ref<DisplayObject>();
    }
};

Ref<DisplayObject> Input::hit(Point at) const {
    auto found = HitSearch::at(stage_, at);
    // The stage is reported as null, so that callers can tell bare ground from an object;
    // `target()` puts the stage back in.
    return found.get() == &stage_ ? Ref<DisplayObject>() : found;
}

Ref<DisplayObject> Input::target() const {
    auto found = state_->inside && !stage_.pointerLocked ? hit(position_) : Ref<DisplayObject>();
    return found ? found : Ref<DisplayObject>(&stage_);
}

/// The object that handles clicks at a point: the hit object or its closest ancestor that listens for them. If a click
/// makes a button replace its parts, this is still the same object, so that double clicks work.
Ref<DisplayObject> Input::whoActs(Point at) const {
    const Way way = wayUp(hit(at));
    for (auto& object : way)
        for (const char* type : {"click", "mouseDown", "mouseUp"})
            if (object->hasEventListener(type)) return object;
    // If nobody listens, the hit object itself counts, so the result is never null.
    return way.empty() ? Ref<DisplayObject>(&stage_) : way.front();
}

// --- Events ------------------------------------------------------------------------------------------------------

bool Input::send(const Ref<DisplayObject>& to, std::string_view type, bool bubbles, const Ref<DisplayObject>& related,
                 int delta, Point movement) {
    auto event = make<MouseEvent>(std::string(type), bubbles);
    event->stageX = position_.x;
    event->stageY = position_.y;
    const Point local = to->fromStage(position_);
    event->localX = local.x;
    event->localY = local.y;
    event->movementX = movement.x;
    event->movementY = movement.y;
    event->delta = delta;
    event->relatedObject = related;
    event->buttonDown = state_->down;
    event->ctrlKey = modifiers.ctrl;
    event->shiftKey = modifiers.shift;
    event->altKey = modifiers.alt;
    const bool wanted = to->dispatchEvent(event);
    // Built-in behaviour comes after the listeners and is skipped when `dispatchEvent` returns
    // false.
    if (wanted) to->defaultAction(*event);
    return wanted;
}

// Sends the events for leaving before those for entering. From button A to button B in the same
// panel, A gets "rollOut" and B "rollOver", while the panel gets neither, since it is in both
// ways.
void Input::hover(const Ref<DisplayObject>& target) {
    Way next = wayUp(target), old = state_->hovered;
    const Ref<DisplayObject> from = old.empty() ? Ref<DisplayObject>() : old.front();
    const Ref<DisplayObject> to = next.empty() ? Ref<DisplayObject>() : next.front();
    // The ways are compared too, because the same object may have got other ancestors.
    if (from == to && next == old) return;
    // Stored before any event goes out, so that a handler that causes another `refresh` doesn't
    // get the same events again.
    state_->hovered = next;

    if (from && from != to) send(from, "mouseOut", true, to);
    for (auto& object : old)
        if (!has(next, object)) send(object, "rollOut", false, to);
    for (auto& object : next)
        if (!has(old, object)) send(object, "rollOver", false, from);
    if (to && from != to) send(to, "mouseOver", true, from);
}

void Input::refresh() {
    // In touch-only mode nothing is hovered unless the pointer is down, as a lifted finger points
    // nowhere.
    const bool over = state_->inside && !stage_.pointerLocked && (!stage_.touchOnly || state_->down);
    hover(over ? hit(position_) : Ref<DisplayObject>());
}

// --- Pointer -----------------------------------------------------------------------------------------------------

void Input::move(Point to, Point movement) {
    pointerMove(to, movement);
    if (state_->touching) sendTouch("touchMove", 0, to);
}

void Input::pointerMove(Point to, Point movement) {
    state_->inside = true;
    // A movement that the caller reports takes precedence. Otherwise it is the difference: from
    // (10, 10) to (13, 14) gives (3, 4).
    if (movement == Point{} && position_ != Point{-1, -1}) movement = to - position_;
    position_ = to;
    // Must come before `refresh`, so that the hit test finds the dragged object at its new place.
    followDrag();
    refresh();
    auto target = this->target();
    send(target, "mouseMove", true, {}, 0, movement);
    // The pressed object also learns of moves outside it, so that a text selection continues outside its field.
    if (state_->down && !state_->pressed.empty() && state_->pressed.front() != target)
        state_->pressed.front()->defaultAction(*make<MouseEvent>("mouseMove"));
}

void Input::leave() {
    if (state_->down) return; // while the button is down, drags continue outside the window
    state_->inside = false;
    refresh();
}

void Input::press(MouseButton button) {
    if (button == MouseButton::left) {
        // Decided at the press and remembered, so that "touchEnd" follows "touchBegin" even if the
        // pointer gets locked in between.
        state_->touching = !stage_.pointerLocked;
        if (state_->touching) sendTouch("touchBegin", 0, position_);
        pointerPress();
    } else if (button == MouseButton::right) {
        state_->rightPressed = wayUp(target());
        send(target(), "rightMouseDown");
    }
}

void Input::release(MouseButton button) {
    if (button == MouseButton::left) {
        if (std::exchange(state_->touching, false)) sendTouch("touchEnd", 0, position_);
        pointerRelease();
    } else if (button == MouseButton::right) {
        auto under = target();
        send(under, "rightMouseUp");
        if (!state_->rightPressed.empty() && state_->rightPressed.front() == under) send(under, "rightClick");
        state_->rightPressed.clear();
    }
}

void Input::pointerPress() {
    // Must come before any change of state: `down` stays false, and so the matching release is
    // ignored too.
    if (isStray(position_)) return;
    state_->lastClick.reset();
    // Asks who acts before the handlers run, since they may replace the object.
    if (!stage_.pointerLocked) state_->lastClick = {position_, whoActs(position_)};
    // Must be set before `refresh`, which in touch-only mode hovers nothing while the pointer is
    // up.
    state_->down = true;
    refresh();
    auto under = target();
    state_->pressed = wayUp(under);
    state_->pressedAt = position_;
    state_->scrolled = false;
    setFocus(under);
    send(under, "mouseDown");
}

void Input::pointerRelease() {
    if (!state_->down) return; // the press was ignored as part of a double click (`isStray`)
    // The click's target is chosen before "mouseUp" handlers can hide it. If the press itself has removed the pressed
    // object, its closest ancestor still on the stage takes its place.
    auto under = target();
    const Way below = wayUp(under);
    Ref<DisplayObject> clicked;
    // Only the first pressed object that is still on the stage is considered. If that is the hit
    // object itself, it must be exactly under the pointer; if it is an ancestor, it only has to
    // contain the target. So when a press makes a button swap its label, the button still gets the
    // click.
    for (auto& object : state_->pressed) {
        if (!object->stage()) continue;
        if (object == under || (object != state_->pressed.front() && has(below, object))) clicked = object;
        break;
    }
    const Ref<DisplayObject> pressed = state_->pressed.empty() ? Ref<DisplayObject>() : state_->pressed.front();
    const bool onGround = state_->pressed.empty() && under.get() == &stage_;
    // Cleared before the events, so that handlers already see the button as released.
    state_->down = false;
    state_->pressed.clear();

    send(under, "mouseUp");
    // The counterpart of the extra "mouseMove" in `pointerMove`: the pressed object learns of a
    // release outside it, but its listeners don't.
    if (pressed && pressed != under) pressed->defaultAction(*make<MouseEvent>("mouseUp"));
    if (onGround) clicked = under;
    if (state_->scrolled) clicked = {};
    if (clicked) {
        const int64_t now = Clock::runtimeMs();
        const bool second =
            clicked->doubleClick && state_->clicked == clicked && now - state_->clickedAt <= DOUBLE_CLICK_MS;
        // A double click uses up the memory, so a third quick click starts a new pair and doesn't
        // make a second double click.
        state_->clicked = second ? Ref<DisplayObject>() : clicked;
        state_->clickedAt = now;
        send(clicked, "click");
        if (second) send(clicked, "doubleClick");
    }
    if (state_->scrolled || !isNear(position_, state_->pressedAt)) state_->lastClick.reset();
    else if (state_->lastClick) state_->lastClick->doneAt = state_->frameAt = Clock::runtimeMs();
    refresh();
}

void Input::pressScrolls() {
    // Small shifts are ignored, so that a trembling finger on something scrollable still clicks.
    if (!isNear(position_, state_->pressedAt)) state_->scrolled = true;
}

// Recognises the second press of a double click whose first click has brought something else under
// the pointer, for example by closing a window. An object that is gone, or was cleared by
// `replaced`, gives null here and so differs from whoever acts now.
bool Input::isStray(Point at) const {
    const auto& last = state_->lastClick;
    if (!last || stage_.pointerLocked || !isNear(at, last->at)) return false;
    return Clock::runtimeMs() - last->doneAt <= DOUBLE_CLICK_MS && last->on.lock() != whoActs(at);
}

// Time beyond 100 ms in one frame isn't held against the player, who couldn't see the result of
// his click yet. A frame of 350 ms moves `doneAt` 250 ms later; one of 80 ms changes nothing. As a
// release also sets `frameAt`, only time after the click is counted.
void Input::beginFrame() {
    constexpr int64_t longest = 100;
    const int64_t now = Clock::runtimeMs(), passed = now - std::exchange(state_->frameAt, now);
    if (state_->lastClick) state_->lastClick->doneAt += std::max<int64_t>(passed - longest, 0);
}

void Input::replaced(const Sprite& holder) {
    const Ref<Stage> on = holder.stage();
    if (!on || !on->input().state_->lastClick) return;
    WeakRef<DisplayObject>& last = on->input().state_->lastClick->on;
    // Clears only the object and keeps the click, which is what makes `isStray` drop a quick
    // second press at that place.
    if (const Ref<DisplayObject> clicked = last.lock(); clicked && holder.contains(*clicked)) last = {};
}

void Input::wheel(int delta) { send(target(), "mouseWheel", true, {}, delta); }

// --- Fingers -----------------------------------------------------------------------------------------------------

void Input::sendTouch(std::string_view type, int pointId, Point at) {
    // Tests the finger's own position, as `target()` knows only that of the pointer.
    auto under = hit(at);
    if (!under) under = Ref<DisplayObject>(&stage_);
    auto event = make<TouchEvent>(std::string(type), pointId);
    const Point local = under->fromStage(at);
    event->stageX = at.x;
    event->stageY = at.y;
    event->localX = local.x;
    event->localY = local.y;
    // The mouse sends its touches with id 0, so they are always primary.
    event->primary = pointId == 0 || state_->finger == pointId;
    under->dispatchEvent(event);
}

void Input::touchBegin(int pointId, Point at) {
    // Chosen before the event is sent, so that it is already marked as primary. Further fingers
    // send touch events only.
    if (!state_->finger && !state_->down && !stage_.pointerLocked) state_->finger = pointId;
    sendTouch("touchBegin", pointId, at);
    if (state_->finger != pointId) return;
    // Brings the position and the hovered objects to the finger before the press uses them.
    pointerMove(at, {});
    pointerPress();
}

void Input::touchMove(int pointId, Point to) {
    if (state_->finger == pointId) pointerMove(to, {});
    sendTouch("touchMove", pointId, to);
}

void Input::touchEnd(int pointId, Point at) {
    // Sent while `finger` is still set, or the event would lose its primary mark.
    sendTouch("touchEnd", pointId, at);
    if (state_->finger != pointId) return;
    state_->finger.reset();
    position_ = at;
    pointerRelease();
    // Works only after the release, because `leave` does nothing while the pointer is down.
    leave();
}

// --- Dragging ----------------------------------------------------------------------------------------------------

void Input::drag(Sprite& object, const std::optional<Rect>& inParent, bool centred) {
    auto parent = object.parent();
    if (!parent) return;
    state_->dragged = Ref(&object);
    state_->dragArea = inParent;
    // With the object at (50, 40) and the pointer at (60, 45) in its parent, the grab is (-10,
    // -5). When the pointer goes to (70, 45), the object goes to (60, 40).
    state_->grab = centred ? Point{} : Point{object.x(), object.y()} - parent->fromStage(position_);
    if (centred) followDrag();
}

void Input::followDrag() {
    auto object = state_->dragged;
    if (!object || !object->parent()) return;
    Point to = object->parent()->fromStage(position_) + state_->grab;
    if (auto& area = state_->dragArea)
        to = {std::clamp(to.x, area->x, std::max(area->x, area->right())),
              std::clamp(to.y, area->y, std::max(area->y, area->bottom()))};
    object->setPosition(to.x, to.y);
}

void Input::drop(Sprite& object) {
    if (state_->dragged.get() == &object) state_->dragged = {};
}

// The object hears of the lost focus through its default action alone; no event reaches listeners.
// Pressed objects need no care here, as `pointerRelease` skips those that have left the stage.
void Input::forget(DisplayObject& object) {
    if (state_->focus.get() == &object) {
        state_->focus = {};
        state_->composing = false;
        object.defaultAction(*make<FocusEvent>("focusOut"));
    }
    if (state_->dragged.get() == &object) state_->dragged = {};
}

// --- Focus and keys ----------------------------------------------------------------------------------------------

Ref<DisplayObject> Input::focus() const { return state_->focus; }

void Input::setFocus(const Ref<DisplayObject>& wanted) {
    // Null stands for the stage, because a reference to it here would keep it alive.
    const Ref<DisplayObject> object = wanted.get() == &stage_ ? Ref<DisplayObject>() : wanted;
    const Ref<DisplayObject> old = state_->focus;
    if (old == object) return;
    // Set before the events, so that handlers see the new focus.
    state_->focus = object;
    state_->composing = false; // a change of focus discards the input method's unfinished text
    auto tell = [](const Ref<DisplayObject>& to, std::string type, const Ref<DisplayObject>& related) {
        auto event = make<FocusEvent>(std::move(type), related);
        if (to->dispatchEvent(event)) to->defaultAction(*event);
    };
    if (old) tell(old, "focusOut", object);
    // A "focusOut" handler may have moved the focus elsewhere; then `object` must not be told that
    // it has it.
    if (object && state_->focus == object) tell(object, "focusIn", old);
}

bool Input::keyDown(int code, bool repeated) {
    if (state_->composing && code != Keys::BACK) return true; // the input method handles the key
    state_->held.insert(code);
    const bool wanted = sendKey("keyDown", code, repeated);
    // A listener that refuses the key also keeps the focus where it is.
    if (wanted && code == Keys::TAB) focusNextField();
    return wanted;
}
bool Input::keyUp(int code) {
    const bool held = state_->held.erase(code) > 0;
    // During composition, a release is swallowed if its press was never sent. A key that went down
    // before the composition still gets its "keyUp", so it doesn't seem stuck.
    return (state_->composing && !held) || sendKey("keyUp", code, false);
}

bool Input::sendKey(std::string_view type, int code, bool repeated) {
    auto to = state_->focus ? state_->focus : Ref<DisplayObject>(&stage_);
    auto event = make<KeyboardEvent>(std::string(type), code);
    event->repeated = repeated;
    event->ctrlKey = modifiers.ctrl;
    event->shiftKey = modifiers.shift;
    event->altKey = modifiers.alt;
    const bool wanted = to->dispatchEvent(event);
    if (wanted) to->defaultAction(*event);
    return wanted;
}

/// Moves the focus from a text field to its next sibling field; with Shift, to the previous one.
void Input::focusNextField() {
    const Ref<Sprite> holder = textInput() ? state_->focus->parent() : Ref<Sprite>();
    if (!holder) return;
    Way fields = holder->children();
    std::erase_if(fields, [](const Ref<DisplayObject>& child) {
        const auto* input = dynamic_cast<TextInput*>(child.get());
        return !input || !input->takesText() || !child->visible();
    });
    // Reversing the list lets the same search serve both directions. With fields A, B, C and Shift
    // on A, the order is C, B, A; A is now last, so the focus wraps round to C.
    if (modifiers.shift) std::ranges::reverse(fields);
    const auto here = std::ranges::find(fields, state_->focus);
    if (here == fields.end()) return;
    setFocus(here + 1 == fields.end() ? fields.front() : *(here + 1));
}

TextInput* Input::textInput() const {
    auto* input = dynamic_cast<TextInput*>(state_->focus.get());
    return input && input->takesText() ? input : nullptr;
}

void Input::text(std::string_view typed) {
    // Keeps the field alive while it handles the text, since `input` is a bare pointer and a
    // handler may move the focus.
    const Ref<DisplayObject> kept = state_->focus;
    state_->composing = false;
    if (auto* input = textInput()) input->typeText(typed);
}

void Input::compose(std::string_view text, int caret) {
    const Ref<DisplayObject> kept = state_->focus;
    auto* input = textInput();
    // Needs a field as well as text; otherwise `keyDown` would hold back keys that no field is
    // composing with. An empty text ends the composition.
    state_->composing = input && !text.empty();
    if (input) input->composeText(text, caret);
}

Cursor Input::cursor() const {
    if (state_->hovered.empty()) return Cursor::arrow;
    // Goes from the innermost object outwards, so the closest one that wants a special cursor
    // decides.
    for (auto& object : state_->hovered)
        if (Cursor cursor = object->cursorAt(object->fromStage(position_)); cursor != Cursor::arrow) return cursor;
    return Cursor::arrow;
}
