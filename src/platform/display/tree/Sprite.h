#pragma once
#include "platform/display/tree/DisplayObject.h"

#include <memory>

class Graphics;

/// A container for children, with an optional drawing of its own below them.
class Sprite : public DisplayObject {
public:
    Sprite();
    ~Sprite() override;
    DisplayKind kind() const override { return DisplayKind::sprite; }

    /// Adds a child on top, or moves it there, and removes it from its old parent. Ignores null, itself and its
    /// ancestors.
    void add(const Ref<DisplayObject>& child);
    void addAt(const Ref<DisplayObject>& child, int index); // the index is clamped
    void remove(const Ref<DisplayObject>& child);           // ignores objects that aren't children
    void remove(DisplayObject& child);
    void removeAll();

    int count() const { return static_cast<int>(children_.size()); }
    Ref<DisplayObject> at(int index) const; // null outside the range
    int indexOf(const Ref<DisplayObject>& child) const { return child ? indexOf(*child) : -1; }
    int indexOf(const DisplayObject& child) const;
    bool contains(const DisplayObject& object) const; // whether `object` is this sprite or its descendant
    /// A copy of the list of children, so that loops over it may add and remove some.
    std::vector<Ref<DisplayObject>> children() const { return children_; }

    /// Finds a descendant by instance names, as "list.item0"; null if there is none or it has another class.
    template <class T = DisplayObject>
    Ref<T> child(std::string_view path) const {
        return find(path).template as<T>();
    }

    bool childPointer = true; // false: pointer events of its children go to this sprite
    bool hostsFile = false;   // whether it holds a loaded file, whose contents `SearchUtil` skips

    Graphics& graphics();

    /// Makes the sprite follow the pointer until `drop`. `inParent`: limits of its position, in the parent's
    /// coordinates. `centred`: its origin jumps to the pointer; otherwise the distance between them stays the same.
    void drag(const std::optional<Rect>& inParent = {}, bool centred = false);
    void drop();

    Rect ownBounds() const override;
    bool ownHit(Point own) const override;
    void paint(Painter& painter) override;
    std::span<const Ref<DisplayObject>> parts() const override { return children_; }

private:
    friend class DisplayObject;
    Ref<DisplayObject> find(std::string_view path) const;
    std::vector<Ref<DisplayObject>> children_;
    std::unique_ptr<Graphics> graphics_;
};
