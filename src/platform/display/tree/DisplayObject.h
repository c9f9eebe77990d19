#pragma once
#include "platform/core/Geometry.h"
#include "platform/display/tree/Filter.h"
#include "platform/gpu/Quads.h" // Blend
#include "platform/loop/EventDispatcher.h"

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

class PaintLayer;
class Painter;
class Sprite;
class Stage;

enum class DisplayKind { shape, picture, text, button, sprite, clip, stage };
enum class Cursor { arrow, hand, text };

/// A node of the display tree. Sizes follow from the contents and are always up to date. Objects that haven't changed
/// are neither measured nor drawn again.
class DisplayObject : public EventDispatcher {
public:
    DisplayObject();
    ~DisplayObject() override;

    virtual DisplayKind kind() const = 0;
    bool isContainer() const { return kind() >= DisplayKind::sprite; }
    /// Whether it can be the target of pointer events: everything except shapes and pictures.
    bool isInteractive() const { return kind() >= DisplayKind::text; }

    std::string name; // instance name in the skin; case matters

    // --- Place in the parent: pixels and degrees; a negative scale mirrors ---------------------------------------
    double x() const { return x_; }
    double y() const { return y_; }
    double scaleX() const { return scaleX_; }
    double scaleY() const { return scaleY_; }
    double rotation() const { return rotation_; }
    double rotationX() const { return rotationX_; } // 180 mirrors top to bottom
    double rotationY() const { return rotationY_; } // 180 mirrors left to right
    virtual void setX(double x);
    virtual void setY(double y);
    void setPosition(double x, double y) { setX(x), setY(y); }
    virtual void setScaleX(double scale);
    virtual void setScaleY(double scale);
    void setScale(double scale) { setScaleX(scale), setScaleY(scale); }
    void setRotation(double degrees);
    void setRotationX(double degrees);
    void setRotationY(double degrees);

    // --- Size: the extent in the parent of everything inside, hidden children too, filters not -------------------
    // Setting width or height changes the scale. Views may override both to return constants, used for centring them.
    virtual double width() const;
    virtual double height() const;
    virtual void setWidth(double width);
    virtual void setHeight(double height);
    Rect content() const; // the extent of everything inside, in own coordinates
    Rect bounds(const DisplayObject& space) const;

    /// Whether it or a visible descendant has geometry at a point.
    bool covers(Point own) const;

    // --- Coordinates ---------------------------------------------------------------------------------------------
    Matrix matrix() const;      // from own coordinates to the parent's
    Matrix stageMatrix() const; // from own coordinates to the stage's
    Point toStage(Point own) const;
    Point fromStage(Point stage) const;
    Point pointerPosition() const; // the pointer in own coordinates; 0,0 off the stage

    // --- Look ----------------------------------------------------------------------------------------------------
    double alpha() const { return alpha_; }
    bool visible() const { return visible_; }
    Blend blend() const { return blend_; }
    const std::vector<Filter>& filters() const { return filters_; }
    /// The object whose shapes or letters limit where this one shows. The mask itself isn't drawn.
    Ref<DisplayObject> mask() const { return mask_; }
    /// The only part of the content that shows; null: all. Its top left corner appears at the object's `x` and `y`.
    const std::optional<Rect>& viewport() const { return viewport_; }
    bool cached() const { return cached_; } // a hint to keep this object and its descendants as one picture
    virtual void setAlpha(double alpha);
    virtual void setVisible(bool on);
    void setBlend(Blend blend);
    void setFilters(std::vector<Filter> filters);
    void setMask(const Ref<DisplayObject>& mask);
    void setViewport(const std::optional<Rect>& part);
    void setCached(bool on);

    // --- Pointer -------------------------------------------------------------------------------------------------
    bool pointer = true; // false: its own drawing ignores the pointer, but its children don't
    bool handCursor = false;
    bool doubleClick = false; // whether the second of two quick clicks also sends "doubleClick"

    // --- Tree ----------------------------------------------------------------------------------------------------
    Ref<Sprite> parent() const; // null if there is none
    Ref<Stage> stage() const;   // null if the object isn't on a stage
    void leaveParent();         // does nothing without a parent
    Ref<EventDispatcher> eventParent() const override;
    void addEventListener(std::string_view type, EventHandler handler, bool capture = false, int priority = 0) override;

    /// The area that it covers when drawn with this transform, including filters.
    Rect drawnArea(const Matrix& place) const;

    // --- For derived classes to override; in own coordinates -----------------------------------------------------
    /// The bounds of its own drawing, without `parts()`.
    virtual Rect ownBounds() const { return {}; }
    /// The area that its own drawing really covers. Letters may reach beyond `ownBounds`.
    virtual Rect ownInk() const { return ownBounds(); }
    virtual bool ownHit(Point own) const { return ownBounds().contains(own); }
    virtual void paint(Painter&) {}
    /// The objects drawn above its own drawing: a sprite's children, a button's current picture, a field's icons.
    virtual std::span<const Ref<DisplayObject>> parts() const { return {}; }
    /// The area to which drawing and hit tests are limited; null: no limit.
    virtual std::optional<Rect> clip() const { return viewport_; }
    virtual Cursor cursorAt(Point) const { return handCursor ? Cursor::hand : Cursor::arrow; }
    /// Called for each event sent to this object, after the listeners, unless one of them prevented the default action.
    /// The pressed object also gets "mouseMove" and "mouseUp", wherever the pointer is.
    virtual void defaultAction(Event&) {}
    /// Called once per stage frame, before "enterFrame", while the object is on the stage. Needs `setFramed(true)`.
    virtual void advance() {}

protected:
    void setFramed(bool on);
    void sizeChanged(); // to be called when its own drawing has changed in size
    void lookChanged(); // to be called when its own drawing has changed, but not in size
    void lookChanged(const Rect& area);
    /// Makes an object a part of this one: it leaves its old parent, and joins the stage if this object is on one. The
    /// caller must add it to `parts()` before this call, and remove it from there after `release`.
    void adopt(DisplayObject& part);
    void release(DisplayObject& part);
    /// Called before "addedToStage" and "removedFromStage" are sent to this object.
    virtual void onStage(Stage&) {}
    virtual void offStage(Stage&) {}

private:
    friend class Sprite;
    friend class Stage;
    friend class Input;
    friend class Painter;
    friend class StagePainter;
    friend class FrameListeners;
    friend struct HitSearch;

    Ref<DisplayObject> holder() const { return holder_.lock(); }
    void leaveHolder();
    std::vector<Ref<DisplayObject>> withAllBelow(); // itself and its descendants, in drawing order
    void arrive();
    bool depart(); // returns false if a listener has already removed it

    void moved(); // called when its matrix has changed
    void placeChanged();
    bool needsPainting() const {
        return placeChanged_ || changed_ || changedBelow_ || !changedPart_.empty() || !left_.empty();
    }
    void forgetSize();         // forgets its own size and those of its ancestors
    void noteChange();         // marks all ancestors for repainting
    const Rect& reach() const; // the area that can show or be hit, in own coordinates, without its own filters
    Rect placed() const;       // the area of `reach()` in the parent's coordinates, with filters
    double filterMargin() const;
    bool showsAt(Point own) const;                       // whether neither clip nor mask hides this point
    Matrix matrixFrom(const DisplayObject& other) const; // from the other object's coordinates to its own

    double x_ = 0, y_ = 0, scaleX_ = 1, scaleY_ = 1, rotation_ = 0, rotationX_ = 0, rotationY_ = 0, alpha_ = 1;
    bool visible_ = true, cached_ = false, framed_ = false, listedForFrames_ = false;
    Blend blend_ = Blend::normal;
    WeakRef<DisplayObject> holder_;
    std::vector<Filter> filters_;
    Ref<DisplayObject> mask_;
    WeakRef<DisplayObject> masked_; // the object that uses this one as its mask
    std::optional<Rect> viewport_;

    bool arrived_ = false; // whether it was told that it is on the stage
    // True while it and its descendants get "removedFromStage". Objects added to it meanwhile get no "addedToStage".
    bool leaving_ = false;
    mutable bool sizeKnown_ = false, reachKnown_ = false;
    mutable Rect content_, reach_;

    // What has changed since the last painting. `placeChanged_`: the place, alpha or visibility; `changed_`: the whole
    // drawing; `changedBelow_`: a descendant; `changedPart_`: only this area of the object's own drawing.
    bool placeChanged_ = true, changed_ = true, changedBelow_ = false;
    Rect changedPart_;
    Rect shown_; // the area that it covered when last painted, in the parent's coordinates
    Rect left_;  // the area covered by parts that were removed since the last painting
    std::unique_ptr<PaintLayer> layer_;
};
