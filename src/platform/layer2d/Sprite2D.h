#pragma once
#include "platform/layer2d/MaskFilter.h"
#include "platform/layer2d/Node2D.h"

#include <optional>
#include <vector>

/// Holds other nodes and draws them in their order.
class Sprite2D : public Node2D {
public:
    /// A node that stands elsewhere is taken from there.
    void addChild(const Ref<Node2D>& child) { addChildAt(child, numChildren()); }
    void addChildAt(const Ref<Node2D>& child, int index);
    void removeChild(const Node2D& child);
    int numChildren() const { return static_cast<int>(children_.size()); }
    const Ref<Node2D>& childAt(int index) const; // RangeError past the end

    /// Lets go of all children, at any depth.
    void dispose();

    std::optional<Rect> clipRect; // in its own coordinates
    MaskFilter filter;            // stretched over the clip, else over the content

    Rect content() const override; // of the clip, if there is one
    void draw(Quads& quads, const Matrix& place, double alpha) const override;

private:
    std::vector<Ref<Node2D>> children_;
};
