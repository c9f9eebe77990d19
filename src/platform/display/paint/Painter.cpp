/*
 * Walks a tree of display objects and turns it into quads for the GPU. `show` and `showAt` set the
 * state for an object, `showObject` settles its blending and mask, and `showContent` lets it paint
 * itself and then goes down to its parts. Cairo drawings become rasters in an atlas, while
 * filters, cached objects and masks that aren't plain rectangles may need a layer, drawn into its
 * own target first. `state_` is saved and put back around each object, and the clip, mask, blend
 * and effect in `quads_` have to follow it.
 */
#include "platform/display/paint/Painter.h"

#include "platform/core/PerWorker.h"
#include "platform/display/paint/Atlas.h"
#include "platform/display/paint/BitmapSlots.h"
#include "platform/display/paint/Cairo.h"
#include "platform/display/paint/PaintLayer.h"
#include "platform/display/paint/PixelFit.h"
#include "platform/display/tree/Shape.h"
#include "platform/display/tree/Sprite.h"
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/Program.h"
#include "platform/gpu/Quads.h"
#include "platform/gpu/Target.h"
#include "platform/gpu/Texture.h"

#include <cairo.h>
#include <numbers>

namespace {
constexpr double longestRaster = 4096; // pixels a side; larger drawings are painted at this size and stretched

Matrix moved(const Matrix& m, double x, double y) { return Matrix{1, 0, 0, 1, x, y} * m; }

bool isUpright(const Matrix& m) { return m.b == 0 && m.c == 0; }
} // namespace

Painter::Painter(Quads& quads) : quads_(quads) {}

Painter::~Painter() {
    // Queued quads may still use single-use pixels, so they are drawn before the members that hold
    // those pixels are destroyed.
    if (!passingRasters_.empty() || !passingLayers_.empty()) quads_.flush();
}

// --- Fills and clipping ------------------------------------------------------------------------------------------

void Painter::fill(const Rect& area, uint32_t rgb, double alpha) {
    // In a mask only the shape counts, so even a fully transparent fill is drawn opaque.
    alpha = state_.solid ? 1 : alpha * state_.alpha;
    if (alpha <= 0) return;
    const Tint tint = Tint::of(rgb, alpha);
    const Rect pixels = state_.matrix * area;
    // An upright fill thinner than a pixel is widened to a whole one, so that it doesn't look
    // faint. The quad is then already in pixels of the target and needs no matrix.
    if (isUpright(state_.matrix) && std::min(pixels.width, pixels.height) < 1)
        return quads_.add({}, Quad::of(PixelFit::widened(pixels)), {}, tint);
    quads_.add({}, Quad::of(area), state_.matrix, tint);
}

// The new area can only narrow the clip in force. The destructor puts the earlier one back, so
// clips must end in the reverse order of their creation.
Painter::Clip::Clip(Painter& painter, const Rect& area) : painter_(painter), before_(painter.state_.clip) {
    const Rect pixels = painter.state_.matrix * area;
    painter.setClip(before_ ? before_->common(pixels) : pixels);
}
Painter::Clip::~Clip() { painter_.setClip(before_); }

// Both copies are needed: `quads_` clips the pixels, while `show` tests `state_.clip` to skip
// objects.
void Painter::setClip(const std::optional<Rect>& pixels) {
    state_.clip = pixels;
    quads_.setClip(pixels);
}

// --- Rasters -----------------------------------------------------------------------------------------------------

void Painter::raster(Raster& raster, const Rect& area, const Drawing& draw, const Rect& even) {
    const Matrix& m = state_.matrix;
    const double longest = std::max(area.width, area.height);
    if (area.empty()) return;
    // A drawing 8192 units long gets a scale of at most 4096 / 8192 = 0.5, however large it is
    // shown.
    const double limit = longestRaster / longest;
    const double scaleX = std::min(std::hypot(m.a, m.b), limit), scaleY = std::min(std::hypot(m.c, m.d), limit);
    if (scaleX * area.width < 0.01 || scaleY * area.height < 0.01) return;

    // With a longest side of 100, a scale that is off by 0.004 moves the far edge by 0.4 pixels
    // and still fits; 0.006 would move it by 0.6 and doesn't.
    auto is = [&](double x, double y) { // whether a raster of this scale is exact enough, to within half a pixel
        return std::abs(x - scaleX) * longest < 0.5 && std::abs(y - scaleY) * longest < 0.5;
    };
    if (raster.slot_ && is(raster.scaleX_, raster.scaleY_)) return showRaster(raster);
    if (!forScreen) return rasterOnce(area, draw);

    // The old raster is stretched while each call wants another scale than the last, and painted
    // anew once two calls in a row agree. From a raster at 1, the wanted scales 1.1, 1.2 and 1.2
    // give two stretched showings and then a new raster. Without a slot there is nothing to
    // stretch, so it is painted at once.
    const bool moving = raster.slot_ && !is(raster.wantedX_, raster.wantedY_);
    if (moving) unsettled.push_back(Ref(object_));
    else drawRaster(raster, area, scaleX, scaleY, draw, even);
    raster.wantedX_ = scaleX;
    raster.wantedY_ = scaleY;
    showRaster(raster);
}

void Painter::rasterOnce(const Rect& area, const Drawing& draw) {
    const Matrix& m = state_.matrix;
    const double limit = longestRaster / std::max(area.width, area.height);
    if (area.empty()) return;
    Raster passing;
    drawRaster(passing, area, std::min(std::hypot(m.a, m.b), limit), std::min(std::hypot(m.c, m.d), limit), draw);
    showRaster(passing);
    passingRasters_.push_back(std::move(passing));
}

void Painter::drawRaster(Raster& raster, const Rect& area, double scaleX, double scaleY, const Drawing& draw,
                         const Rect& even) const {
    const Rect pixels = (Matrix{scaleX, 0, 0, scaleY, 0, 0} * area).outward();
    // The columns and rows cut out here aren't stored; `showRaster` stretches what is left over
    // the gap. The cut is in raster pixels, counted from the raster's corner.
    raster.columns_ = PixelCut::within(even.x * scaleX - pixels.x, even.width * scaleX);
    raster.rows_ = PixelCut::within(even.y * scaleY - pixels.y, even.height * scaleY);
    const int width = std::max(static_cast<int>(pixels.width) - raster.columns_.length, 1),
              height = std::max(static_cast<int>(pixels.height) - raster.rows_.length, 1);
    std::vector<uint32_t> argb(static_cast<size_t>(width) * static_cast<size_t>(height));
    cairo_surface_t* surface = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(argb.data()),
                                                                   CAIRO_FORMAT_ARGB32, width, height, width * 4);
    cairo_t* cairo = cairo_create(surface);
    // `draw` runs once for each pair of a column and a row part, so it has to paint the same thing
    // every time.
    for (const auto& column : raster.columns_.parts(width))
        for (const auto& row : raster.rows_.parts(height)) {
            cairo_save(cairo);
            cairo_new_path(cairo); // because the previous call of `draw` may have left a path
            cairo_rectangle(cairo, column.from, row.from, column.length, row.length);
            cairo_clip(cairo);
            // Moves a part from its place in the full drawing to its place in the smaller raster:
            // one that belongs at 90 and is stored from 12 shifts by -78, besides the raster's own
            // corner.
            cairo_translate(cairo, column.from - column.place - pixels.x, row.from - row.place - pixels.y);
            cairo_scale(cairo, scaleX, scaleY);
            draw(cairo);
            cairo_restore(cairo);
        }
    cairo_destroy(cairo);
    cairo_surface_destroy(surface);

    if (!raster.slot_ || raster.slot_->width != width || raster.slot_->height != height) {
        raster.slot_ = {};
        raster.slot_ = Atlas::instance().place(width, height);
    }
    raster.slot_->texture->update(PixelView{argb.data(), width, height, width}, raster.slot_->x, raster.slot_->y);
    // The origin includes the rounding outward: an area from 0.3 at scale 2 starts at pixel 0, so
    // the origin is 0.
    raster.origin_ = {pixels.x / scaleX, pixels.y / scaleY};
    raster.scaleX_ = scaleX;
    raster.scaleY_ = scaleY;
}

void Painter::showRaster(const Raster& raster) {
    const AtlasSlot& slot = *raster.slot_;
    const Matrix matrix = onWholePixels(raster.origin_);
    const Tint tint = Tint::alpha(state_.solid ? 1 : state_.alpha);
    for (const auto& column : raster.columns_.parts(slot.width))
        for (const auto& row : raster.rows_.parts(slot.height)) {
            // `length` pixels of the slot fill `shown` pixels of the drawing. Dividing by the
            // raster's scale gives the object's units, so the matrix stretches a raster of another
            // scale to the right size.
            const Rect place{raster.origin_.x + column.place / raster.scaleX_,
                             raster.origin_.y + row.place / raster.scaleY_, column.shown / raster.scaleX_,
                             row.shown / raster.scaleY_};
            quads_.add(slot.texture, Quad::of(place, slot.part(column.from, row.from, column.length, row.length)),
                       matrix, tint);
        }
}

Matrix Painter::onWholePixels(Point own) const {
    // Only an upright raster can match the target's pixels. If `own` lands at 10.3, everything
    // moves by -0.3, so that the raster isn't blurred.
    if (!isUpright(state_.matrix)) return state_.matrix;
    const Point p = state_.matrix * own;
    return moved(state_.matrix, std::round(p.x) - p.x, std::round(p.y) - p.y);
}

void Painter::bitmap(Raster& raster, const Ref<Bitmap>& bitmap) {
    const Rect area = bitmap->bounds();
    if (area.empty()) return;
    if (state_.solid) return fill(area, 0);
    const Matrix& m = state_.matrix;
    // Only a change after the first showing makes a bitmap lively. It then takes the path at the
    // end, so a reduced raster isn't shown for a bitmap that has changed.
    if (raster.slot_ && raster.version_ != bitmap->version()) raster.lively_ = true;
    raster.version_ = bitmap->version();
    // A bitmap that doesn't change and is shown at less than half its size is scaled down once by Cairo, which averages
    // all its pixels.
    if (!raster.lively_ && std::min(std::hypot(m.a, m.b), std::hypot(m.c, m.d)) < 0.5) {
        // A slot from `BitmapSlots` isn't this raster's own, so it is dropped before `drawRaster`
        // could write the reduced picture into it.
        if (raster.shared_) raster.drop();
        return this->raster(raster, area, [&](cairo_t* cairo) {
            Cairo::setBitmap(cairo, *bitmap);
            cairo_paint(cairo);
        });
    }
    raster.slot_ = BitmapSlots::instance().of(bitmap);
    raster.shared_ = true;
    raster.origin_ = {};
    raster.scaleX_ = raster.scaleY_ = 1;
    showRaster(raster);
}

// --- Trees -------------------------------------------------------------------------------------------------------

void Painter::show(DisplayObject& object, const Matrix& above, double alpha) {
    if (!object.visible_ || object.masked_.alive()) return;
    alpha *= object.alpha_;
    if (alpha <= 0 && !state_.solid) return;
    const Rect place = above * object.placed();
    // The area counts as one pixel larger on each side, because drawings are moved onto whole pixels.
    if (place.empty() || (state_.clip && !state_.clip->intersects(place.grown(1)))) return;

    const State before = state_;
    state_.matrix = above * object.matrix();
    // The root of the determinant gives one scale for both directions: 2 across and 8 down make 4.
    state_.parentScale = std::sqrt(std::abs(above.determinant()));
    state_.alpha = alpha;
    showObject(object);
    state_ = before;
    // Restoring `state_` doesn't reach the clip in `quads_`, which `showContent` or `applyMask`
    // may have narrowed.
    quads_.setClip(state_.clip);
}

void Painter::showAt(DisplayObject& object, const Matrix& place) {
    const State before = state_;
    state_.matrix = place;
    state_.parentScale = std::sqrt(std::abs(place.determinant()));
    showObject(object);
    state_ = before;
    quads_.setClip(state_.clip);
}

void Painter::showObject(DisplayObject& object) {
    DisplayObject* const before = std::exchange(object_, &object);
    const State outer = state_;
    // Only the outermost adding object switches the blend on, and the same one switches it off;
    // those inside inherit it.
    if (object.blend_ == Blend::add && !outer.adding) {
        state_.adding = true;
        quads_.setBlend(Blend::add);
    }
    // `drawInto` clears `masked`, so when `showApart` calls this method again, the object takes
    // the second branch.
    if (outer.masked && object.mask_) showApart(object);
    else if (outer.solid || !object.mask_ || applyMask(object)) {
        if (needsLayer(object)) showLayer(object);
        else showColoured(object);
    }
    if (state_.masked && !outer.masked) quads_.setMask({});
    if (state_.adding && !outer.adding) quads_.setBlend(Blend::normal);
    object_ = before;
}

void Painter::showColoured(DisplayObject& object) {
    const bool colours = !object.filters_.empty() && !state_.solid;
    if (colours) quads_.setEffect(QuadEffect::colours(object.filters_.front().rows));
    // `needsLayer` sees this and gives a filtered descendant a layer, because a second effect
    // would replace this one.
    state_.coloured = state_.coloured || colours;
    showContent(object);
    if (colours) quads_.setEffect({});
}

void Painter::showContent(DisplayObject& object) {
    // This must be a copy: `show` takes the matrix by reference and still reads it after assigning
    // `state_.matrix`.
    const Matrix matrix = state_.matrix;
    const double alpha = state_.alpha;
    if (auto only = object.clip()) setClip(state_.clip ? state_.clip->common(matrix * *only) : matrix * *only);
    object.paint(*this);
    for (auto& part : object.parts()) show(*part, matrix, alpha);
}

// --- Filters and kept pictures -----------------------------------------------------------------------------------

namespace {
constexpr double longestLayer = 4096;

/// Whether the filters can be applied to each quad as it is drawn, instead of to a finished picture of the object.
bool actsOnQuads(const std::vector<Filter>& filters) {
    if (filters.size() != 1 || filters.front().kind != Filter::Kind::colours) return false;
    // Each row has five values. Red, green and blue may not use alpha or a constant, and alpha
    // must pass unchanged. Then filtering each quad before blending agrees with filtering the
    // blended picture, as long as nothing is clamped.
    const auto& r = filters.front().rows;
    return r[3] == 0 && r[4] == 0 && r[8] == 0 && r[9] == 0 && r[13] == 0 && r[14] == 0 && r[15] == 0 && r[16] == 0 &&
           r[17] == 0 && r[18] == 1 && r[19] == 0;
}

/// Blurs the alpha of a picture in one direction and fills it with the tint's colour.
struct BlurProgram {
    // The weights form a triangle. A reach of 2.5 takes five pixels with the weights 0.5, 1.5,
    // 2.5, 1.5 and 0.5; dividing by their sum, 6.5, keeps the alpha of an even area. Beyond the
    // border, the outermost pixel is repeated.
    Ref<Program> program = Program::forQuads(R"(
vec4 paint(vec2 uv, vec4 tint) {
    vec4 v = values[0]; // direction, reach, strength
    vec2 size = vec2(textureSize(texture0, 0));
    ivec2 at = ivec2(uv * size), low = ivec2(area.xy * size), high = ivec2(area.zw * size);
    ivec2 one = ivec2(v.xy * sign(pixel));
    float sum = 0.0, all = 0.0;
    for (int i = 1 - int(ceil(v.z)); float(i) < v.z; ++i) {
        float weight = v.z - abs(float(i));
        sum += weight * texelFetch(texture0, clamp(at + i * one, low, high), 0).a;
        all += weight;
    }
    return tint * min(sum / all * v.w, 1.0);
}
)");
    // A blur of 4 gives a reach of 3.5. The lower limit of 1 leaves just the middle pixel, so a
    // blur of 0 spreads nothing.
    QuadEffect along(float x, float y, double blur, double strength) const {
        return {program, {x, y, static_cast<float>(std::max(blur * 0.75 + 0.5, 1.0)), static_cast<float>(strength)}};
    }
};

struct ScratchTargets {
    std::vector<Ref<Target>> targets;
};
} // namespace

bool Painter::needsLayer(const DisplayObject& object) const {
    if (state_.solid) return false;
    if (object.cached_ && forScreen) return true;
    return !object.filters_.empty() && (state_.coloured || !actsOnQuads(object.filters_));
}

PaintLayer& Painter::layerOf(DisplayObject& object, bool kept) {
    // Each passing layer is allocated by itself, so the reference stays valid when nested layers
    // make the vector grow.
    if (!kept) return *passingLayers_.emplace_back(std::make_unique<PaintLayer>());
    if (!object.layer_) object.layer_ = std::make_unique<PaintLayer>();
    return *object.layer_;
}

void Painter::drawInto(const Ref<Target>& target, const Rect& area, const std::function<void()>& draw) {
    // The picture is drawn unclipped and at full alpha, because the caller's clip, mask and alpha
    // apply when the picture is shown. `solid` and `parentScale` carry over.
    const State before = state_;
    state_.matrix = moved(state_.matrix, -area.x, -area.y);
    state_.alpha = 1;
    state_.clip = {};
    state_.adding = state_.masked = state_.coloured = false;
    ++depth_;
    {
        Quads::Into into(quads_, target);
        target->clear();
        draw();
    }
    --depth_;
    state_ = before;
}

Ref<Target> Painter::scratch(int number, const Rect& area) const {
    auto& targets = perWorker<ScratchTargets>().targets;
    // Each depth has four targets, so a nested layer can't overwrite one that an outer layer still
    // needs: number 1 at depth 2 is 9. Number 0 holds the content, 1 the first blur pass, and 2
    // and 3 the results between filters.
    const size_t index = static_cast<size_t>(number + 4 * depth_);
    if (index >= targets.size()) targets.resize(index + 1);
    const int width = static_cast<int>(area.width), height = static_cast<int>(area.height);
    if (!targets[index]) targets[index] = make<Target>(width, height);
    else targets[index]->resize(width, height);
    return targets[index];
}

void Painter::showLayer(DisplayObject& object) {
    const double margin = std::ceil(object.filterMargin() * state_.parentScale);
    Rect area = (state_.matrix * object.reach()).outward().grown(margin);
    // If a layer is too large to keep, only its visible part is drawn.
    const bool whole = std::max(area.width, area.height) <= longestLayer;
    // The clip is grown by the margin, because what lies just outside it can still blur or cast a
    // shadow into view.
    if (!whole && state_.clip) area = area.common(state_.clip->grown(margin).outward());
    if (area.empty() || std::max(area.width, area.height) > longestLayer) return;

    // A layer cut to the clip may lack parts that show after a move, so it isn't kept.
    PaintLayer& layer = layerOf(object, forScreen && whole);
    if (!layer.serves(state_.matrix)) {
        layer.area = area;
        drawLayer(object, layer);
    }
    // Alpha comes in only here, so a kept layer needn't be drawn again when the object fades.
    quads_.add(layer.picture->texture(), Quad::of(layer.areaFor(state_.matrix)), {}, Tint::alpha(state_.alpha));
}

void Painter::drawLayer(DisplayObject& object, PaintLayer& layer) {
    const int width = static_cast<int>(layer.area.width), height = static_cast<int>(layer.area.height);
    if (!layer.picture) layer.picture = make<Target>(width, height);
    else layer.picture->resize(width, height);
    layer.place = state_.matrix;
    layer.fresh = true;

    const std::vector<Filter>& filters = object.filters_;
    Ref<Target> from = filters.empty() || state_.solid ? layer.picture : scratch(0, layer.area);
    drawInto(from, layer.area, [&] { showContent(object); });
    if (state_.solid) return;
    for (size_t i = 0; i < filters.size(); ++i) {
        // A filter must not read the target it writes. Three filters lead from scratch 0 to 2,
        // then to 3, then to the layer's picture.
        Ref<Target> to = i + 1 == filters.size() ? layer.picture : scratch(2 + static_cast<int>(i % 2), layer.area);
        applyFilter(filters[i], from, to);
        from = to;
    }
}

void Painter::applyFilter(const Filter& filter, const Ref<Target>& from, const Ref<Target>& to) {
    const Rect all{0, 0, double(from->width()), double(from->height())};
    if (filter.kind == Filter::Kind::colours) {
        Quads::Into into(quads_, to);
        quads_.setBlend(Blend::replace);
        quads_.setEffect(QuadEffect::colours(filter.rows));
        quads_.add(from->texture(), Quad::of(all));
        return;
    }
    const auto& blur = perWorker<BlurProgram>();
    // Blurring across and then down reads two lines of pixels instead of a whole square.
    // `drawLayer` doesn't pass in number 1, so it is free here.
    const Ref<Target> across = scratch(1, all);
    const double scale = state_.parentScale, angle = filter.angle * std::numbers::pi / 180;
    {
        Quads::Into into(quads_, across);
        quads_.setBlend(Blend::replace);
        quads_.setEffect(blur.along(1, 0, filter.blurX * scale, 1));
        quads_.add(from->texture(), Quad::of(all));
    }
    Quads::Into into(quads_, to);
    to->clear();
    // The strength counts only in this pass; in both it would be applied twice.
    quads_.setEffect(blur.along(0, 1, filter.blurY * scale, filter.strength));
    // An angle of 90 and a distance of 4 at scale 2 shift by 0 in x and 8 in y.
    const Rect shifted{std::cos(angle) * filter.distance * scale, std::sin(angle) * filter.distance * scale, all.width,
                       all.height};
    quads_.add(across->texture(), Quad::of(shifted), {}, Tint::of(filter.rgb, filter.alpha));
    quads_.setEffect({});
    // The picture itself goes last, on top of its shadow.
    quads_.add(from->texture(), Quad::of(all));
}

// --- Masks -------------------------------------------------------------------------------------------------------

namespace {
/// The rectangle that an object's shapes form; null if they form anything else.
std::optional<Rect> plainRect(DisplayObject& object) {
    if (object.clip()) return {};
    if (object.kind() == DisplayKind::picture) return object.ownBounds();
    if (object.kind() == DisplayKind::shape) return static_cast<Shape&>(object).graphics().plainRect();
    if (!object.isContainer()) return {};
    auto& sprite = static_cast<Sprite&>(object);
    if (sprite.count() == 0) return sprite.graphics().plainRect();
    // A container passes only with nothing of its own and a single visible child. The child's
    // rectangle is then moved by its matrix, which must be upright to keep it a rectangle.
    if (sprite.count() > 1 || !sprite.ownBounds().empty() || !sprite.at(0)->visible()) return {};
    auto inner = plainRect(*sprite.at(0));
    const Matrix m = sprite.at(0)->matrix();
    return inner && isUpright(m) ? std::optional(m * *inner) : std::nullopt;
}
} // namespace

/// Applies an object's mask. Returns false if nothing of the object can show.
bool Painter::applyMask(DisplayObject& object) {
    DisplayObject& mask = *object.mask_;
    const Matrix toMask = mask.matrixFrom(object);
    if (!toMask.invertible()) return false;
    const Matrix place = state_.matrix * toMask.inverse();

    // A rectangular mask becomes a clip. That needs no picture and leaves `masked` unset, so masks
    // further in can still be applied directly.
    if (auto rect = plainRect(mask); rect && isUpright(place)) {
        const Rect pixels = place * *rect;
        setClip(state_.clip ? state_.clip->common(pixels) : pixels);
        return !state_.clip->empty();
    }
    const Rect area = (place * mask.reach()).outward();
    if (area.empty() || std::max(area.width, area.height) > longestLayer) return false;
    PaintLayer& layer = layerOf(mask, forScreen);
    if (!layer.serves(place)) {
        layer.area = area;
        // `drawLayer` takes the transform and the opaque painting from `state_`, so both are set
        // just for this call.
        const State before = state_;
        state_.matrix = place;
        state_.solid = true;
        drawLayer(mask, layer);
        state_ = before;
    }
    const Rect at = layer.areaFor(place);
    // The matrix takes the unit square to the mask's place: with a width of 200 at x 30, 0 goes to
    // 30 and 1 to 230.
    quads_.setMask({layer.picture->texture(), {at.width, 0, 0, at.height, at.x, at.y}});
    state_.masked = true;
    return true;
}

/// Draws an object that has a mask and lies inside another object with a mask. It is drawn into a picture first,
/// because quads take only one mask.
void Painter::showApart(DisplayObject& object) {
    Rect area = (state_.matrix * object.reach()).outward().grown(std::ceil(object.filterMargin() * state_.parentScale));
    if (state_.clip) area = area.common(state_.clip->outward());
    if (area.empty()) return;
    PaintLayer& layer = layerOf(object, false);
    layer.picture = make<Target>(static_cast<int>(area.width), static_cast<int>(area.height));
    drawInto(layer.picture, area, [&] { showObject(object); });
    // The outer mask and alpha act on this quad, as the picture was drawn without them.
    quads_.add(layer.picture->texture(), Quad::of(area), {}, Tint::alpha(state_.alpha));
}
