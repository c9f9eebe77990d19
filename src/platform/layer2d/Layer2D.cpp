/*
 * Keeps one started layer per worker and draws its tree of nodes on each nextFrame. start only
 * posts the making of the root, so a listener for ROOT_CREATED can still be added right after it.
 * A frame first moves the clock that MovieClip reads, then draws into the context's back picture.
 */
#include "platform/layer2d/Layer2D.h"

#include "platform/core/PerWorker.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/gpu/GpuStage.h"
#include "platform/gpu/Quads.h"
#include "platform/gpu/Target.h"
#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"

namespace {
struct Current {
    Ref<Layer2D> layer;
};
} // namespace

const Ref<Layer2D>& Layer2D::current() { return perWorker<Current>().layer; }

void Layer2D::start() {
    perWorker<Current>().layer = Ref<Layer2D>(this);
    lastFrame_ = Clock::runtimeMs();
    EventLoop::current().post(bind(this, &Layer2D::createRoot));
}

void Layer2D::createRoot() {
    // Starting twice posts this twice; the root that exists stays.
    if (root_) return;
    root_ = make<Sprite2D>();
    dispatchEvent(ROOT_CREATED);
}

void Layer2D::setDesignSize(double width, double height) { design_ = {width, height}; }

void Layer2D::nextFrame() {
    const Ref<GpuContext>& context = GpuStage::instance().context();
    if (!context || !context->backPicture()) return;
    int64_t now = Clock::runtimeMs();
    time_ += static_cast<double>(now - lastFrame_) / 1000;
    lastFrame_ = now;
    // Checked after the clock has moved, so time goes on under a hidden root.
    if (!root_ || !root_->visible) return;

    const Ref<Target>& picture = context->backPicture();
    Point size{double(picture->width()), double(picture->height())};
    // Without a design size one unit is one pixel. A design of 800 x 600 on a picture of 1600 x
    // 900 is scaled by 2 and 1.5.
    Point design = design_.x > 0 && design_.y > 0 ? design_ : size;
    Quads& quads = GpuDevice::instance().quads();
    Quads::Into into(quads, picture);
    Matrix scale{size.x / design.x, 0, 0, size.y / design.y, 0, 0};
    root_->draw(quads, scale * root_->matrix(), root_->alpha);
}
