/*
 * Keeps each node's transform, cached sizes and change marks, and links nodes into a tree. Setters
 * store a value and report it through `moved`, `placeChanged`, `sizeChanged` or `lookChanged`.
 * These drop cached sizes up the tree where needed, and `noteChange` marks the ancestors for
 * repainting. `content` and `reach` compute a dropped size again when next asked. `adopt` and
 * `release` link and unlink a part, while `arrive` and `depart` tell its subtree about the stage
 * and allow for listeners that change the tree meanwhile.
 */
#include "platform/display/tree/DisplayObject.h"

#include "platform/display/input/Input.h"
#include "platform/display/paint/PaintLayer.h"
#include "platform/display/tree/FrameListeners.h"
#include "platform/display/tree/Stage.h"

#include <algorithm>
#include <numbers>

namespace {
// NaN and infinity become 0, so that they don't spread through the matrices and sizes computed
// from this value.
double number(double value) { return std::isfinite(value) ? value : 0; }
double radians(double degrees) { return degrees * std::numbers::pi / 180; }

/// Cosine and sine that are exact at right angles.
double cosine(double degrees) {
    // The cosine is even and repeats after 360 degrees, so -450 is treated as 90 and gives exactly
    // 0.
    double d = std::fmod(std::abs(degrees), 360);
    return d == 0 ? 1 : d == 180 ? -1 : d == 90 || d == 270 ? 0 : std::cos(radians(d));
}
double sine(double degrees) { return cosine(degrees - 90); }
} // namespace

DisplayObject::DisplayObject() = default;
DisplayObject::~DisplayObject() = default;

// --- Place -------------------------------------------------------------------------------------------------------

void DisplayObject::setX(double x) {
    if (x_ == x) return;
    x_ = number(x);
    moved();
}
void DisplayObject::setY(double y) {
    if (y_ == y) return;
    y_ = number(y);
    moved();
}
void DisplayObject::setScaleX(double scale) {
    if (scaleX_ == scale) return;
    scaleX_ = number(scale);
    moved();
}
void DisplayObject::setScaleY(double scale) {
    if (scaleY_ == scale) return;
    scaleY_ = number(scale);
    moved();
}
void DisplayObject::setRotation(double degrees) {
    if (rotation_ == degrees) return;
    rotation_ = number(degrees);
    moved();
}
void DisplayObject::setRotationX(double degrees) {
    if (rotationX_ == degrees) return;
    rotationX_ = number(degrees);
    moved();
}
void DisplayObject::setRotationY(double degrees) {
    if (rotationY_ == degrees) return;
    rotationY_ = number(degrees);
    moved();
}

// `rotationX` and `rotationY` only squeeze the other axis by their cosine: a `rotationY` of 60
// halves the width, and 180 mirrors it.
Matrix DisplayObject::matrix() const {
    double sx = scaleX_, sy = scaleY_;
    if (rotationX_ != 0) sy *= cosine(rotationX_);
    if (rotationY_ != 0) sx *= cosine(rotationY_);
    Matrix m{sx, 0, 0, sy, x_, y_};
    if (rotation_ != 0) {
        double c = cosine(rotation_), s = sine(rotation_);
        m = {c * sx, s * sx, -s * sy, c * sy, x_, y_};
    }
    // The shift applies before scale and rotation, so the viewport's corner lands on `x_`, `y_`.
    // With a viewport at (10, 0) and `x_` = 100, the content's point (10, 0) appears at 100.
    if (viewport_) m = m * Matrix{1, 0, 0, 1, -viewport_->x, -viewport_->y};
    return m;
}

// Includes the matrix of the topmost holder. Off the stage, the result is therefore relative to
// whatever surrounds that holder.
Matrix DisplayObject::stageMatrix() const {
    Matrix m = matrix();
    for (auto above = holder(); above; above = above->holder()) m = above->matrix() * m;
    return m;
}

Point DisplayObject::toStage(Point own) const { return stageMatrix() * own; }
Point DisplayObject::fromStage(Point stage) const { return stageMatrix().inverse() * stage; }

Point DisplayObject::pointerPosition() const {
    auto on = stage();
    return on ? fromStage(on->input().position()) : Point{};
}

// --- Size --------------------------------------------------------------------------------------------------------

Rect DisplayObject::content() const {
    if (sizeKnown_) return content_;
    if (auto only = clip()) {
        content_ = *only;
    } else {
        // Hidden parts count here, unlike in `reach`. Asking each part also makes its size known,
        // which `forgetSize` relies on.
        content_ = ownBounds();
        for (auto& part : parts()) content_ = content_.joined(part->matrix() * part->content());
    }
    sizeKnown_ = true;
    return content_;
}

// Parts come with their filter margins, because `placed` adds them. The object's own filters are
// left out, and so is its mask, which `showsAt` checks.
const Rect& DisplayObject::reach() const {
    if (reachKnown_) return reach_;
    reach_ = ownInk();
    for (auto& part : parts())
        if (part->visible_) reach_ = reach_.joined(part->placed());
    if (auto only = clip()) reach_ = reach_.common(*only);
    reachKnown_ = true;
    return reach_;
}

Rect DisplayObject::placed() const {
    // Without this, the filter margin would give an empty object an area.
    if (reach().empty()) return {};
    Rect r = matrix() * reach();
    return filters_.empty() ? r : r.grown(filterMargin());
}

Rect DisplayObject::drawnArea(const Matrix& place) const {
    if (reach().empty()) return {};
    // The margin is added after the transform, so the scale in `place` doesn't enlarge it.
    return (place * reach()).grown(std::ceil(filterMargin())).outward();
}

// Margins add up because each filter works on the result of the one before. A blur of 4 by 6 with
// a distance of -3 adds 6 * 1.5 + 3 + 1 = 13. Colour filters add nothing.
double DisplayObject::filterMargin() const {
    double margin = 0;
    for (const Filter& f : filters_)
        if (f.kind != Filter::Kind::colours) margin += std::max(f.blurX, f.blurY) * 1.5 + std::abs(f.distance) + 1;
    return margin;
}

double DisplayObject::width() const { return (matrix() * content()).width; }
double DisplayObject::height() const { return (matrix() * content()).height; }

void DisplayObject::setWidth(double width) {
    double unscaled = content().width;
    // The qualified call bypasses overrides of `setScaleX`. Content 50 wide set to 100 gets a
    // scale of 2; empty content keeps its scale, as no factor could widen it.
    if (unscaled > 0) DisplayObject::setScaleX(width / unscaled);
}
void DisplayObject::setHeight(double height) {
    double unscaled = content().height;
    if (unscaled > 0) DisplayObject::setScaleY(height / unscaled);
}

Rect DisplayObject::bounds(const DisplayObject& space) const {
    if (&space == this) return content();
    return space.stageMatrix().inverse() * stageMatrix() * content();
}

// Tests the cheap area first, then clip and mask, then its own drawing and its parts. A part
// serving as a mask isn't drawn, so it can't be hit. A part scaled to 0 has no inverse matrix to
// take the point into its coordinates.
bool DisplayObject::covers(Point own) const {
    if (!reach().contains(own) || !showsAt(own)) return false;
    if (ownHit(own)) return true;
    return std::ranges::any_of(parts(), [own](auto& part) {
        const Matrix place = part->matrix();
        return part->visible_ && !part->masked_.alive() && place.invertible() && part->covers(place.inverse() * own);
    });
}

bool DisplayObject::showsAt(Point own) const {
    if (auto only = clip(); only && !only->contains(own)) return false;
    if (!mask_) return true;
    const Matrix toMask = mask_->matrixFrom(*this);
    // A mask squeezed to nothing hides every point.
    return toMask.invertible() && mask_->covers(toMask * own);
}

Matrix DisplayObject::matrixFrom(const DisplayObject& other) const {
    // A mask without a parent is placed as if it were a sibling of the masked object.
    if (!holder_.alive()) return matrix().inverse() * other.matrix();
    return stageMatrix().inverse() * other.stageMatrix();
}

// --- Look --------------------------------------------------------------------------------------------------------

void DisplayObject::setAlpha(double alpha) {
    if (alpha_ == alpha) return;
    alpha_ = number(alpha);
    // Alpha affects neither `content` nor `reach`, so the cached sizes stay.
    placeChanged();
}
void DisplayObject::setVisible(bool on) {
    if (visible_ == on) return;
    visible_ = on;
    // The holder's `reach` skips hidden parts, so its size must be forgotten too.
    moved();
}
void DisplayObject::setBlend(Blend blend) {
    if (blend_ == blend) return;
    blend_ = blend;
    placeChanged();
}
void DisplayObject::setFilters(std::vector<Filter> filters) {
    if (filters_ == filters) return;
    filters_ = std::move(filters);
    // The filter margin is part of the holder's `reach`, and the filters change this object's
    // picture as well.
    moved();
    lookChanged();
}
void DisplayObject::setMask(const Ref<DisplayObject>& mask) {
    if (mask_ == mask) return;
    auto changeRole = [](const Ref<DisplayObject>& object, WeakRef<DisplayObject> of) {
        if (!object) return;
        object->masked_ = std::move(of);
        object->lookChanged();
    };
    // The old mask must lose its role before `mask_` is overwritten. The back reference `masked_`
    // lets a change inside the mask repaint the object that it masks.
    changeRole(mask_, {});
    mask_ = mask;
    changeRole(mask_, Ref(this));
    placeChanged();
}
void DisplayObject::setViewport(const std::optional<Rect>& part) {
    if (viewport_ == part) return;
    viewport_ = part;
    sizeChanged();
}
void DisplayObject::setCached(bool on) {
    if (cached_ == on) return;
    cached_ = on;
    lookChanged();
}

// --- Changes -----------------------------------------------------------------------------------------------------

void DisplayObject::moved() {
    // Its own sizes are in own coordinates and stay valid; only those from the holder upwards
    // depend on its matrix.
    if (auto above = holder()) above->forgetSize();
    placeChanged();
}

void DisplayObject::placeChanged() {
    placeChanged_ = true;
    noteChange();
}

void DisplayObject::sizeChanged() {
    forgetSize();
    lookChanged();
}

void DisplayObject::forgetSize() {
    // A size is known only if the sizes of all descendants that it depends on are known. So the loop can stop at an
    // object without known sizes.
    for (Ref<DisplayObject> o(this); o && (o->sizeKnown_ || o->reachKnown_); o = o->holder())
        o->sizeKnown_ = o->reachKnown_ = false;
}

void DisplayObject::lookChanged() {
    changed_ = true;
    noteChange();
}

void DisplayObject::lookChanged(const Rect& area) {
    changedPart_ = changedPart_.joined(area);
    noteChange();
}

// Stops at a holder that is already marked, since its ancestors were marked along with it. An
// object that uses one of the visited nodes as its mask must be repainted too; testing its
// `placeChanged_` first prevents endless recursion when mask and masked object lie inside each
// other.
void DisplayObject::noteChange() {
    for (Ref<DisplayObject> o(this); o; o = o->holder()) {
        if (auto masked = o->masked_.lock(); masked && !masked->placeChanged_) masked->placeChanged();
        auto above = o->holder();
        if (!above || above->changedBelow_) return;
        above->changedBelow_ = true;
    }
}

// --- Tree --------------------------------------------------------------------------------------------------------

Ref<Sprite> DisplayObject::parent() const { return holder().as<Sprite>(); }

Ref<Stage> DisplayObject::stage() const {
    Ref<DisplayObject> top(const_cast<DisplayObject*>(this));
    while (auto above = top->holder()) top = above;
    return top->kind() == DisplayKind::stage ? top.as<Stage>() : Ref<Stage>();
}

Ref<EventDispatcher> DisplayObject::eventParent() const { return holder(); }

void DisplayObject::leaveParent() {
    if (auto from = parent()) from->remove(*this);
}

void DisplayObject::leaveHolder() {
    // A sprite must also drop the object from its own list of children, so it goes through
    // `remove`.
    if (auto from = parent()) from->remove(*this);
    else if (auto other = holder()) other->release(*this);
}

void DisplayObject::adopt(DisplayObject& part) {
    // A part that is already held here stays on the stage, so putting it in another position sends
    // no stage events.
    if (part.holder().get() != this) part.leaveHolder();
    part.holder_ = Ref(this);
    forgetSize();
    part.placeChanged();
    part.arrive();
}

void DisplayObject::release(DisplayObject& part) {
    if (part.holder().get() != this) return;
    // The holder is still set during `depart`, so listeners can still find the stage. False means
    // that a listener's own removal has already finished the work below.
    if (!part.depart()) return;
    // `shown_` is in this object's coordinates, so it can join `left_` directly. This area must be
    // repainted although the part is gone.
    left_ = left_.joined(part.shown_);
    part.shown_ = {};
    part.holder_ = {};
    forgetSize();
    noteChange();
}

std::vector<Ref<DisplayObject>> DisplayObject::withAllBelow() {
    std::vector<Ref<DisplayObject>> all{Ref(this)};
    for (size_t i = 0; i < all.size(); ++i) {
        // A copy, because the insertion may move the vector's elements. Inserting the parts right
        // behind their object gives drawing order: A with parts B and C, and D inside B, becomes
        // A, B, C and then A, B, D, C.
        const Ref<DisplayObject> object = all[i];
        const auto parts = object->parts();
        all.insert(all.begin() + static_cast<ptrdiff_t>(i) + 1, parts.begin(), parts.end());
    }
    return all;
}

void DisplayObject::arrive() {
    auto on = stage();
    if (!on) return;
    for (auto above = holder(); above; above = above->holder())
        if (above->leaving_) return;
    // The list is a snapshot whose references keep the objects alive while listeners run.
    for (auto& object : withAllBelow()) {
        if (object->arrived_ || object->stage() != on) continue; // a listener has changed the tree meanwhile
        // Set before any listener runs, so that a nested `arrive` doesn't announce the object
        // twice.
        object->arrived_ = true;
        if (object->framed_) on->addFramed(*object);
        object->onStage(*on);
        object->dispatchEvent("addedToStage");
    }
}

bool DisplayObject::depart() {
    auto on = stage();
    if (!on) return true;
    auto isInside = [this](Ref<DisplayObject> object) {
        while (object && object.get() != this) object = object->holder();
        return static_cast<bool>(object);
    };
    leaving_ = true;
    for (auto& object : withAllBelow()) {
        if (!object->arrived_ || !isInside(object)) continue; // a listener may have moved it elsewhere
        // Cleared before the event, so that a nested removal doesn't announce it again.
        object->arrived_ = false;
        on->input().forget(*object);
        object->offStage(*on);
        object->dispatchEvent("removedFromStage");
        // A listener that removed this same object ran a nested `depart`, which reset `leaving_`
        // at its end.
        if (!leaving_) return false;
    }
    leaving_ = false;
    return true;
}

void DisplayObject::setFramed(bool on) {
    if (framed_ == on) return;
    framed_ = on;
    // An object that hasn't arrived yet is added by `arrive`. Switching off only clears the flag
    // here.
    if (auto where = stage(); where && on && arrived_) where->addFramed(*this);
}

void DisplayObject::addEventListener(std::string_view type, EventHandler handler, bool capture, int priority) {
    EventDispatcher::addEventListener(type, std::move(handler), capture, priority);
    // The flag keeps further "enterFrame" listeners from listing the object again.
    if (type == "enterFrame" && !listedForFrames_) {
        listedForFrames_ = true;
        FrameListeners::instance().add(*this);
    }
}
