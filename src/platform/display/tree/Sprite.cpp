/*
 * Keeps an ordered list of children, along with an optional drawing created on first use. Adding
 * and removing can run listeners that change the tree again, so both check the child's holder
 * afterwards. Dragging is passed to the stage's input and does nothing off the stage.
 */
#include "platform/display/tree/Sprite.h"

#include "platform/display/input/Input.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"

#include <algorithm>

Sprite::Sprite() = default;
Sprite::~Sprite() = default;

void Sprite::add(const Ref<DisplayObject>& child) { addAt(child, count()); }

void Sprite::addAt(const Ref<DisplayObject>& child, int index) {
    if (!child || child->kind() == DisplayKind::stage) return;
    // contains() is also true for the sprite itself, so this refuses both itself and its
    // ancestors, which would form a loop.
    if (auto box = child.as<Sprite>(); box && box->contains(*this)) return;

    const bool here = child->holder().get() == this;
    if (here) std::erase(children_, child);
    else child->leaveHolder();
    if (!here && child->holder()) return; // a listener has meanwhile added it elsewhere
    // A child that was already here has been erased by now, so the index counts without it: add()
    // on the first of three passes 3, clamped to 2.
    children_.insert(children_.begin() + std::clamp(index, 0, count()), child);
    if (here) child->placeChanged();
    else adopt(*child);
}

void Sprite::remove(const Ref<DisplayObject>& child) {
    if (child) remove(*child);
}

void Sprite::remove(DisplayObject& child) {
    if (child.holder().get() != this) return;
    // Keeps the child alive even if the list held the last reference.
    Ref<DisplayObject> kept(&child);
    release(child);
    // If the child is held here again after release(), its entry must stay.
    if (child.holder().get() != this) std::erase(children_, kept);
}

void Sprite::removeAll() {
    for (auto& child : children()) remove(*child);
}

Ref<DisplayObject> Sprite::at(int index) const {
    return index >= 0 && index < count() ? children_[static_cast<size_t>(index)] : Ref<DisplayObject>();
}

int Sprite::indexOf(const DisplayObject& child) const {
    auto found = std::find_if(children_.begin(), children_.end(), [&](auto& c) { return c.get() == &child; });
    return found == children_.end() ? -1 : static_cast<int>(found - children_.begin());
}

bool Sprite::contains(const DisplayObject& object) const {
    for (auto o = Ref(const_cast<DisplayObject*>(&object)); o; o = o->holder())
        if (o.get() == this) return true;
    return false;
}

Ref<DisplayObject> Sprite::find(std::string_view path) const {
    const size_t dot = path.find('.');
    const std::string_view first = path.substr(0, dot);
    // Only the first child of that name is searched: "list.item0" fails if a second "list" holds
    // the item.
    auto found = std::find_if(children_.begin(), children_.end(), [&](auto& c) { return c->name == first; });
    if (found == children_.end()) return {};
    if (dot == std::string_view::npos) return *found;
    auto box = found->as<Sprite>();
    return box ? box->find(path.substr(dot + 1)) : Ref<DisplayObject>();
}

Graphics& Sprite::graphics() {
    if (!graphics_) graphics_ = std::make_unique<Graphics>([this] { sizeChanged(); });
    return *graphics_;
}

void Sprite::drag(const std::optional<Rect>& inParent, bool centred) {
    if (auto on = stage()) on->input().drag(*this, inParent, centred);
}
void Sprite::drop() {
    if (auto on = stage()) on->input().drop(*this);
}

Rect Sprite::ownBounds() const { return graphics_ ? graphics_->bounds() : Rect{}; }
bool Sprite::ownHit(Point own) const { return graphics_ && graphics_->hit(own); }
void Sprite::paint(Painter& painter) {
    if (graphics_) graphics_->paint(painter);
}
