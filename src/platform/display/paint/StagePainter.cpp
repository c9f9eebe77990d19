/*
 * Brings the screen up to date with the display tree and the picture below it. paint first gathers
 * the changed rectangles in region_, by comparing the picture below with the remembered one and by
 * walking the tree with collect, which also resets the objects' change marks. It then draws either
 * straight to the screen or into canvas_, which is kept and copied to the screen. Objects that
 * paintInto leaves unsettled are marked as changed at the start of the next paint.
 */
#include "platform/display/paint/StagePainter.h"

#include "platform/display/paint/Painter.h"
#include "platform/display/paint/PaintLayer.h"
#include "platform/display/tree/Stage.h"
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/gpu/GpuStage.h"
#include "platform/gpu/Target.h"
#include "platform/gpu/Texture.h"

StagePainter::StagePainter(Stage& stage) : stage_(stage) {
    GpuDevice::instance().lost.add(bind(this, &StagePainter::repaint));
}
StagePainter::~StagePainter() = default;

Rect StagePainter::whole() const { return {0, 0, double(stage_.stageWidth()), double(stage_.stageHeight())}; }

bool StagePainter::paint() {
    for (auto& weak : std::exchange(unsettled_, {}))
        if (auto object = weak.lock()) object->lookChanged();
    region_.clear();
    lookBelow();
    all_ = all_ || stage_.changed_; // the stage's own drawing lies behind everything, so everything is repainted
    if (stage_.needsPainting()) collect(stage_, {}, whole(), false);
    if (std::exchange(all_, false)) region_.add(whole(), whole());
    if (region_.empty()) return false;

    GpuDevice& gpu = GpuDevice::instance();
    const double share = region_.pixels() / (whole().width * whole().height);
    // On a stage of 800 by 600, more than 336,000 changed pixels mean drawing directly. The canvas
    // then misses this frame, so its next use has to redraw it whole.
    if (share > 0.7) {
        canvasFresh_ = false;
        paintInto(gpu.screen(), {whole()});
        return true;
    }
    refreshCanvas();
    gpu.copy(*canvas_, *gpu.screen());
    return true;
}

void StagePainter::refreshCanvas() {
    const int width = stage_.stageWidth(), height = stage_.stageHeight();
    if (!canvas_) canvas_ = make<Target>(width, height);
    else canvas_->resize(width, height);
    const bool fresh = canvasFresh_ && canvas_->drawn();
    paintInto(canvas_, fresh ? region_.areas() : std::vector{whole()});
    canvasFresh_ = true;
}

Ref<Bitmap> StagePainter::picture() {
    paint();
    // paint has handled these areas already. With the region empty, a fresh canvas is read as it
    // is, and a stale one is redrawn whole.
    region_.clear();
    refreshCanvas();
    auto bitmap = make<Bitmap>(stage_.stageWidth(), stage_.stageHeight(), false);
    GpuDevice::instance().read(*canvas_, *bitmap);
    return bitmap;
}

void StagePainter::paintInto(const Ref<Target>& target, const std::vector<Rect>& areas) {
    Quads& quads = GpuDevice::instance().quads();
    Quads::Into into(quads, target);
    Painter painter(quads);
    for (const Rect& area : areas) {
        painter.setClip(area);
        // The background is needed where the picture below doesn't cover the whole area.
        if (belowArea_.common(area) != area) {
            quads.setBlend(Blend::replace);
            painter.fill(area, stage_.background());
            quads.setBlend(Blend::normal);
        }
        if (area != whole() || !GpuStage::instance().cover(*target)) GpuStage::instance().compose(quads);
        painter.show(stage_, {});
    }
    unsettled_.insert(unsettled_.end(), painter.unsettled.begin(), painter.unsettled.end());
}

void StagePainter::lookBelow() {
    GpuStage& below = GpuStage::instance();
    if (below.picture() == belowPicture_ && below.area() == belowArea_) return;
    // Both the old and the new area are marked, so that the place a moved picture leaves is
    // repainted too.
    region_.add(belowArea_, whole());
    belowArea_ = below.area();
    belowPicture_ = below.picture();
    region_.add(belowArea_, whole());
}

void StagePainter::collect(DisplayObject& o, const Matrix& above, const Rect& within, bool quiet) {
    // Objects with filters, a mask or a cached picture are repainted as a whole.
    const bool joined = !o.filters_.empty() || o.cached_ || o.mask_;
    const bool all = o.placeChanged_ || o.changed_ || joined;
    // Below an object that is repainted as a whole, the walk goes on quietly: it adds no areas but
    // still resets the marks.
    quiet = quiet || o.masked_.alive();
    // shown_ still holds the last place here; the new one is added further below, once it is
    // known.
    if (all && !quiet) region_.add(above * o.shown_, within);
    o.placeChanged_ = false;
    if (!o.visible_) { // changes inside a hidden object are collected when it shows again
        o.shown_ = {};
        return;
    }
    const Matrix m = above * o.matrix();
    const auto clip = o.clip();
    const Rect inside = clip ? within.common(m * *clip) : within;
    for (auto& part : o.parts())
        if (part->needsPainting()) collect(*part, m, inside, quiet || all);
    if (o.mask_ && !o.mask_->arrived_ && o.mask_->needsPainting()) collect(*o.mask_, {}, {}, true);
    if (!all && !quiet) {
        region_.add(m * o.changedPart_, inside);
        region_.add(m * o.left_, inside);
    }
    o.shown_ = o.placed();
    if (all && !quiet) region_.add(above * o.shown_, within);

    const bool content = o.changed_ || o.changedBelow_ || !o.changedPart_.empty() || !o.left_.empty();
    // A mere move leaves the layer fresh, as placeChanged_ isn't part of content.
    if (o.layer_ && content) o.layer_->fresh = false;
    o.changed_ = o.changedBelow_ = false;
    o.changedPart_ = o.left_ = {};
}
