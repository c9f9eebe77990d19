#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

class Quads;
class Sprite2D;

/// Anything with a place in the layer. Angles in radians, clockwise; a negative scale mirrors.
class Node2D : public Object {
public:
    double x = 0, y = 0;
    double scaleX = 1, scaleY = 1;
    double rotation = 0;
    double alpha = 1;
    bool visible = true;
    bool touchable = true; // the layer takes no touches itself: for whoever routes them

    Ref<Sprite2D> parent() const;
    void removeFromParent();

    /// The outline in the parent, after turning and scaling. Written, it sets the scale that gives it.
    double width() const { return outline().width; }
    double height() const { return outline().height; }
    void setWidth(double width);
    void setHeight(double height);
    Rect outline() const { return matrix() * content(); }

    virtual Matrix matrix() const; // from its own coordinates to the parent's
    virtual Rect content() const = 0;
    virtual void draw(Quads& quads, const Matrix& place, double alpha) const = 0;

private:
    friend class Sprite2D;
    WeakRef<Sprite2D> parent_;
};
