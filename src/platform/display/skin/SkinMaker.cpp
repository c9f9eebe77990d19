/*
 * Turns a tree of laid-out parts into live display objects. clip() calls object() for each child,
 * which calls clip() again for a nested clip, so a child is complete before its parent receives
 * it. The parts are only read, so one layout can serve many instances. `picture` must be set
 * before a tree with pictures is built, while `made` may stay empty.
 */
#include "platform/display/skin/SkinMaker.h"

#include "platform/core/Numbers.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/Shape.h"
#include "platform/display/tree/TextField.h"
#include "platform/gpu/Bitmap.h"

#include <cmath>
#include <numbers>

namespace {

void drawBox(Graphics& graphics, const SkinPart& part) {
    Rect whole{0, 0, part.place.width, part.place.height};
    if (part.fill || !part.edge) {
        graphics.fill(part.fill ? part.fill->rgb : 0, part.fill ? part.fill->alpha : 0);
        graphics.roundRect(whole, 2 * part.corner);
        graphics.endFill();
    }
    if (!part.edge) return;
    // A border is a filled box with a hole, so that it stays inside the part and on whole pixels.
    graphics.fill(part.edge->rgb, part.edge->alpha);
    graphics.roundRect(whole, 2 * part.corner);
    // The radius of the hole shrinks with the border: corner 6 and thick 2 leave 4, passed doubled
    // as 8. A border at least as thick as the corner gets a hole with square corners.
    graphics.roundRect(whole.grown(-part.thick), 2 * std::max(0.0, part.corner - part.thick));
    graphics.endFill();
}

/// Draws a path that is written as text, in a square of 24 by 24: "M x y" moves to a point and "L x y" draws a line to
/// it, "H x" and "V y" draw horizontal and vertical lines, "Q controlX controlY x y" a curve, "O x y radius" a circle,
/// and "Z" a line back to the last "M".
class PathDrawing {
public:
    PathDrawing(Graphics& graphics, const SkinPart& part)
        : graphics_(graphics),
          part_(part),
          scaleX_(part.place.width / 24),
          scaleY_(part.place.height / 24),
          turn_(part.turn * std::numbers::pi / 180) {}

    void draw() {
        if (part_.edge) graphics_.line(part_.thick, part_.edge->rgb, part_.edge->alpha);
        if (part_.fill) graphics_.fill(part_.fill->rgb, part_.fill->alpha);
        rest_ = part_.text;
        while (char step = next()) take(step);
        graphics_.endFill();
        graphics_.line(0);
    }

private:
    char next() {
        size_t at = rest_.find_first_of("MLHVQOZ");
        if (at == rest_.npos) return 0;
        char step = rest_[at];
        rest_.remove_prefix(at + 1);
        return step;
    }
    double number() {
        // A minus sign can only begin a number, so "3-4" reads as 3 and then -4. The search runs
        // past letters, so each step must be written with all its numbers. At the end of the text
        // the result is 0.
        size_t from = std::min(rest_.find_first_of("-.0123456789"), rest_.size());
        size_t to = std::min(rest_.find_first_not_of(".0123456789", from + 1), rest_.size());
        double result = from < to ? toNumber(rest_.substr(from, to - from)) : 0;
        rest_.remove_prefix(to);
        return result;
    }
    Point point() {
        double x = number();
        return {x, number()};
    }
    // Turns about the centre 12,12 first and scales afterwards. With a turn of 90 in a place of 48
    // by 24, the point 12,0 becomes 24,12 and then 48,12.
    Point placed(Point p) const {
        double x = p.x - 12, y = p.y - 12, c = std::cos(turn_), s = std::sin(turn_);
        return {(12 + x * c - y * s) * scaleX_, (12 + x * s + y * c) * scaleY_};
    }
    void take(char step) {
        if (step == 'O') {
            // Read in a statement of its own, because the order in which arguments are evaluated
            // is unspecified and the radius must be taken from the text after the centre.
            Point centre = placed(point());
            graphics_.circle(centre, number() * std::min(scaleX_, scaleY_));
        } else if (step == 'Q') {
            Point control = placed(point());
            graphics_.curveTo(control, placed(at_ = point()));
        } else if (step == 'M') {
            graphics_.moveTo(placed(start_ = at_ = point()));
        } else {
            // at_ stays in the units of the text, not turned or scaled, so that H and V can change
            // one coordinate alone even in a turned path.
            if (step == 'L') at_ = point();
            else if (step == 'H') at_.x = number();
            else if (step == 'V') at_.y = number();
            else at_ = start_;
            graphics_.lineTo(placed(at_));
        }
    }

    Graphics& graphics_;
    const SkinPart& part_;
    double scaleX_, scaleY_, turn_;
    std::string_view rest_;
    Point at_, start_;
};

Ref<DisplayObject> drawing(const SkinPart& part) {
    auto shape = make<Shape>();
    if (part.kind == SkinPart::Kind::box) drawBox(shape->graphics(), part);
    else PathDrawing(shape->graphics(), part).draw();
    return shape;
}

AutoSize sideOf(TextAlign align) {
    return align == TextAlign::centre ? AutoSize::centre : align == TextAlign::right ? AutoSize::right : AutoSize::left;
}

} // namespace

Ref<DisplayObject> SkinMaker::text(const SkinPart& part) const {
    auto field = make<TextField>("", part.format);
    field->setWidth(part.place.width);
    field->setHeight(part.place.height);
    field->setMultiline(part.wrap);
    field->setWordWrap(part.wrap);
    if (part.editable) {
        field->setEditable(true);
        field->setSelectable(true);
        field->setPassword(part.password);
        field->setMaxChars(part.maxChars);
        field->setAllowed(part.allowed);
        field->setInset(part.inset);
        field->setCorner(part.corner);
        if (part.fill) field->setGround(part.fill->rgb);
        if (part.edge) field->setBorder(part.edge->rgb);
    } else if (part.selectable) {
        field->setSelectable(true);
    }
    if (part.grows) field->setAutoSize(part.wrap ? AutoSize::left : sideOf(part.format.align));
    field->setText(part.text);
    // Only a named text reacts to the pointer; object() can still switch that off for a part with
    // `through`.
    field->pointer = !part.name.empty();
    return field;
}

Ref<DisplayObject> SkinMaker::object(const SkinPart& part) const {
    Ref<DisplayObject> made;
    switch (part.kind) {
    case SkinPart::Kind::clip: made = clip(part); break;
    case SkinPart::Kind::text: made = text(part); break;
    case SkinPart::Kind::picture: {
        auto bitmap = picture(part.text);
        made = make<Picture>(bitmap);
        // Without a bitmap that has content, the object is still made and gets its name and
        // position, but no size.
        if (bitmap && !bitmap->empty()) made->setWidth(part.place.width), made->setHeight(part.place.height);
        break;
    }
    default: made = drawing(part);
    }
    made->name = part.name;
    made->setPosition(part.place.x, part.place.y);
    // A path is turned while it is drawn, so only clips are turned here. The origin moves to the
    // bottom left corner of the place: with y 50 and height 100, to 150. After a quarter turn
    // anticlockwise the clip then runs upwards from there, into its place.
    if (part.kind == SkinPart::Kind::clip && part.turn != 0) {
        made->setRotation(part.turn);
        made->setY(part.place.bottom());
    }
    if (part.alpha != 1) made->setAlpha(part.alpha);
    if (part.hidden) made->setVisible(false);
    if (part.through) made->pointer = false;
    return made;
}

Ref<Clip> SkinMaker::clip(const SkinPart& part) const {
    auto result = make<Clip>(part.frames);
    for (const SkinPart& child : part.inner) {
        Ref<DisplayObject> made = object(child);
        if (part.frames == 1) {
            result->add(made);
            continue;
        }
        auto keys = child.keys;
        // The keys are scaled relative to the object as made, which may already be stretched: if
        // its scaleX is 2, a key with 0.5 becomes 1. This works on a copy, as the part must stay
        // unchanged for the next instance.
        for (Clip::Key& key : keys) key.scaleX *= made->scaleX(), key.scaleY *= made->scaleY();
        result->place(made, child.firstFrame, child.lastFrame, std::move(keys));
    }
    // Here `made` is the member function, not the object in the loop. It gets the clip with all
    // its children placed, but before the starting frame is shown and play begins.
    if (part.frames > 1 && made) made(result);
    if (part.frame > 1) result->show(part.frame);
    if (part.play) result->play();
    return result;
}
