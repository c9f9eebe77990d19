#pragma once
#include "platform/display/tree/DisplayObject.h"
#include "platform/display/tree/Graphics.h"

/// A vector drawing without children. Never the target of pointer events; its parent is.
class Shape : public DisplayObject {
public:
    Shape();
    DisplayKind kind() const override { return DisplayKind::shape; }
    Graphics& graphics() { return graphics_; }

    Rect ownBounds() const override { return graphics_.bounds(); }
    bool ownHit(Point own) const override { return graphics_.hit(own); }
    void paint(Painter& painter) override { graphics_.paint(painter); }

private:
    Graphics graphics_;
};
