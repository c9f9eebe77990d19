/*
 * Keeps an ordered list of children and the link back from each to its sprite, and draws them
 * under an optional clip and mask. The sprite owns its children, while they only hold a weak
 * reference to it. Adding, removing and disposing change list and link together, and
 * removeFromParent relies on the two agreeing.
 */
#include "platform/layer2d/Sprite2D.h"

#include "platform/gpu/Quads.h"

void Sprite2D::addChildAt(const Ref<Node2D>& child, int index) {
    // Looks for the child among this sprite and all above it, since a loop would make drawing
    // endless. It comes before the removal, so a refused child stays where it was.
    for (Ref<Node2D> above = Ref<Node2D>(this); above; above = above->parent())
        if (above == child) throw ArgumentError("a sprite can't hold itself");
    child->removeFromParent();
    // The index is clamped after the removal and counts without the child: in A, B, C, moving A to
    // 2 gives B, C, A.
    children_.insert(children_.begin() + std::clamp(index, 0, numChildren()), child);
    child->parent_ = Ref<Sprite2D>(this);
}

void Sprite2D::removeChild(const Node2D& child) {
    auto found = std::find_if(children_.begin(), children_.end(), [&](auto& c) { return c.get() == &child; });
    if (found == children_.end()) return;
    // Keeps the node alive until its link is cleared, as the list may have held the last
    // reference.
    Ref<Node2D> removed = *found;
    children_.erase(found);
    removed->parent_ = {};
}

const Ref<Node2D>& Sprite2D::childAt(int index) const {
    if (index < 0 || index >= numChildren()) throw RangeError("child index out of range");
    return children_[static_cast<size_t>(index)];
}

void Sprite2D::dispose() {
    for (const Ref<Node2D>& child : std::exchange(children_, {})) {
        child->parent_ = {};
        if (Ref<Sprite2D> sprite = child.as<Sprite2D>()) sprite->dispose();
    }
}

Rect Sprite2D::content() const {
    if (clipRect) return *clipRect;
    Rect all;
    for (const Ref<Node2D>& child : children_) all = all.joined(child->outline());
    return all;
}

void Sprite2D::draw(Quads& quads, const Matrix& place, double alpha) const {
    std::optional<Rect> clipBefore = quads.clip();
    if (clipRect) {
        Rect clip = place * *clipRect;
        // Clips nest: a child sprite can narrow the clip of those above, not widen it.
        quads.setClip(clipBefore ? clipBefore->common(clip) : clip);
    }
    if (filter.texture) {
        Rect area = content();
        // Maps the mask's unit square onto the area: for 100 x 50 at (10, 20), (1, 1) goes to
        // (110, 70).
        quads.setMask({filter.texture->page(), place * Matrix{area.width, 0, 0, area.height, area.x, area.y}});
    }
    for (const Ref<Node2D>& child : children_)
        if (child->visible) child->draw(quads, place * child->matrix(), alpha * child->alpha);
    if (filter.texture) quads.setMask({});
    if (clipRect) quads.setClip(clipBefore);
}
