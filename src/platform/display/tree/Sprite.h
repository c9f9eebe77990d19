#pragma once
#include "platform/display/tree/DisplayObject.h"

#include <memory>

class Graphics;

/// Children and a drawing of its own below them; a plain container is one too.
class Sprite : public DisplayObject {
public:
    Sprite();
    ~Sprite() override;
    DisplayKind kind() const override { return DisplayKind::sprite; }

    /// On top. Taken from its old parent; one that is already here moves to the top. None, itself or something that
    /// it is in: nothing happens.
    void add(const Ref<DisplayObject>& child);
    void addAt(const Ref<DisplayObject>& child, int index); // held within range
    void remove(const Ref<DisplayObject>& child);           // what is not here: nothing happens
    void remove(DisplayObject& child);
    void removeAll();

    int count() const { return static_cast<int>(children_.size()); }
    Ref<DisplayObject> at(int index) const; // empty past the ends
    int indexOf(const Ref<DisplayObject>& child) const { return child ? indexOf(*child) : -1; }
    int indexOf(const DisplayObject& child) const;
    bool contains(const DisplayObject& object) const; // itself or anything below
    /// The children as they are now, for walks that change them.
    std::vector<Ref<DisplayObject>> children() const { return children_; }

    /// By instance names, "list.item0"; empty when absent or of another class.
    template <class T = DisplayObject>
    Ref<T> child(std::string_view path) const {
        return find(path).template as<T>();
    }

    bool childPointer = true; // off: this one is the target for all that is inside
    bool hostsFile = false;   // searches for children do not enter

    Graphics& graphics();

    /// Follows the pointer with the grab offset kept, or centred on it, until `drop`; within a rectangle of the parent.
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
