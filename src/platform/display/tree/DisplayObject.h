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

/// Anything with a place in the tree. Sizes are computed from what is inside, at once and at every question; an object
/// that has not changed is neither measured nor drawn again.
class DisplayObject : public EventDispatcher {
public:
    DisplayObject();
    ~DisplayObject() override;

    virtual DisplayKind kind() const = 0;
    bool isContainer() const { return kind() >= DisplayKind::sprite; }
    /// All but shapes and pictures.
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
    // Setting it sets the scale. A view may answer constants instead; whoever centres it uses those.
    virtual double width() const;
    virtual double height() const;
    virtual void setWidth(double width);
    virtual void setHeight(double height);
    Rect content() const; // own coordinates: before the own scale
    Rect bounds(const DisplayObject& space) const;

    /// Whether it has geometry there, itself or below; what is hidden below does not count.
    bool covers(Point own) const;

    // --- Coordinates ---------------------------------------------------------------------------------------------
    Matrix matrix() const;      // own to parent
    Matrix stageMatrix() const; // own to root
    Point toStage(Point own) const;
    Point fromStage(Point stage) const;
    Point pointerPosition() const; // the pointer in own coordinates; 0,0 off the stage

    // --- Look ----------------------------------------------------------------------------------------------------
    double alpha() const { return alpha_; }
    bool visible() const { return visible_; }
    Blend blend() const { return blend_; }
    const std::vector<Filter>& filters() const { return filters_; }
    /// Shows only where the mask has geometry, or letters. The mask itself is not drawn.
    Ref<DisplayObject> mask() const { return mask_; }
    /// Shows that part of the content, with its corner at the object's origin, and measures as it.
    const std::optional<Rect>& viewport() const { return viewport_; }
    bool cached() const { return cached_; } // a hint: draw everything below once
    virtual void setAlpha(double alpha);
    virtual void setVisible(bool on);
    void setBlend(Blend blend);
    void setFilters(std::vector<Filter> filters);
    void setMask(const Ref<DisplayObject>& mask);
    void setViewport(const std::optional<Rect>& part);
    void setCached(bool on);

    // --- Pointer -------------------------------------------------------------------------------------------------
    bool pointer = true; // off: its own drawing lets the pointer through, children still take it
    bool handCursor = false;
    bool doubleClick = false; // two clicks also send "doubleClick"

    // --- Tree ----------------------------------------------------------------------------------------------------
    Ref<Sprite> parent() const; // empty when there is none
    Ref<Stage> stage() const;   // empty when it is not on one
    void leaveParent();         // without one nothing happens
    Ref<EventDispatcher> eventParent() const override;
    void addEventListener(std::string_view type, EventHandler handler, bool capture = false, int priority = 0) override;

    /// The pixels that it covers when it is drawn at a place of its own, filters included.
    Rect drawnArea(const Matrix& place) const;

    // --- What a kind of object says of itself; for painting and input, in own coordinates ------------------------
    /// Of its own drawing, without parts.
    virtual Rect ownBounds() const { return {}; }
    /// How far own drawing reaches; more than `ownBounds` where letters hang over.
    virtual Rect ownInk() const { return ownBounds(); }
    virtual bool ownHit(Point own) const { return ownBounds().contains(own); }
    virtual void paint(Painter&) {}
    /// What it draws above itself: a sprite's children, a button's present picture, a field's icons.
    virtual std::span<const Ref<DisplayObject>> parts() const { return {}; }
    /// Nothing of it shows or is hit outside.
    virtual std::optional<Rect> clip() const { return viewport_; }
    virtual Cursor cursorAt(Point) const { return handCursor ? Cursor::hand : Cursor::arrow; }
    /// After the listeners of an event whose target it is, unless one prevented the default. The pressed object gets
    /// "mouseMove" and "mouseUp" too, wherever the pointer is.
    virtual void defaultAction(Event&) {}
    /// Once a stage frame while on the stage and `setFramed(true)`, before "enterFrame".
    virtual void advance() {}

protected:
    void setFramed(bool on);
    void sizeChanged(); // own drawing has another extent and look
    void lookChanged(); // another look only
    void lookChanged(const Rect& area);
    /// A part moves in: it leaves its old parent, and arrives on the stage if this one is there. The caller keeps it
    /// in `parts()` before this call, and takes it out of there after `release`.
    void adopt(DisplayObject& part);
    void release(DisplayObject& part);
    /// Before "addedToStage" and "removedFromStage" are sent to this object.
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
    std::vector<Ref<DisplayObject>> withAllBelow(); // in drawing order
    void arrive();
    bool depart(); // false when a listener has taken it away already

    void moved(); // another matrix
    void placeChanged();
    bool needsPainting() const {
        return placeChanged_ || changed_ || changedBelow_ || !changedPart_.empty() || !left_.empty();
    }
    void forgetSize();         // up to the root
    void noteChange();         // tells all above that something below is to be painted anew
    const Rect& reach() const; // all that can show or be hit, own coordinates, own filters not counted
    Rect placed() const;       // the same in the parent, with filters
    double filterMargin() const;
    bool showsAt(Point own) const;                       // neither clip nor mask hides it there
    Matrix matrixFrom(const DisplayObject& other) const; // coordinates of the other one to own

    double x_ = 0, y_ = 0, scaleX_ = 1, scaleY_ = 1, rotation_ = 0, rotationX_ = 0, rotationY_ = 0, alpha_ = 1;
    bool visible_ = true, cached_ = false, framed_ = false, listedForFrames_ = false;
    Blend blend_ = Blend::normal;
    WeakRef<DisplayObject> holder_;
    std::vector<Filter> filters_;
    Ref<DisplayObject> mask_;
    WeakRef<DisplayObject> masked_; // whom this one masks
    std::optional<Rect> viewport_;

    bool arrived_ = false; // has been told that it is on the stage
    bool leaving_ = false; // it and all below are being told that they are not: nothing arrives in there
    mutable bool sizeKnown_ = false, reachKnown_ = false;
    mutable Rect content_, reach_;

    // Since the last painting: place, alpha or visibility, all of its look, a part of its own drawing, something below.
    bool placeChanged_ = true, changed_ = true, changedBelow_ = false;
    Rect changedPart_;
    Rect shown_; // where it showed, in the parent
    Rect left_;  // where parts showed that are gone
    std::unique_ptr<PaintLayer> layer_;
};
