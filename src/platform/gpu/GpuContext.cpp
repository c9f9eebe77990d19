/*
 * Keeps two targets, back_ to draw into and front_ to show, and trades them in present. Until
 * configureBackBuffer has run, clear and present do nothing. Each present also raises the stage's
 * picture number, and dispose works only for the context that the stage holds now.
 */
#include "platform/gpu/GpuContext.h"

#include "platform/core/Errors.h"
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/gpu/GpuStage.h"
#include "platform/gpu/Target.h"

namespace {
constexpr uint32_t BLACK = 0xFF000000;
}

void GpuContext::configureBackBuffer(int width, int height, int antialias) {
    // A window may be pulled together to nothing.
    width = std::clamp(width, 1, Bitmap::MAX_SIDE), height = std::clamp(height, 1, Bitmap::MAX_SIDE);
    if (back_ && antialias == antialias_) {
        if (back_->width() == width && back_->height() == height) return;
        back_->resize(width, height);
    } else {
        back_ = make<Target>(width, height, true, antialias);
        antialias_ = antialias;
    }
    back_->clear(BLACK);
    if (front_) return; // the last picture stands until the next one is presented
    front_ = make<Target>(width, height, true, antialias);
    front_->clear(BLACK);
}

void GpuContext::clear() {
    if (back_) back_->clear(BLACK);
}

void GpuContext::setScissorRectangle(double x, double y, double width, double height) {
    scissor_ = Rect{x, y, width, height};
    if (scissor_->empty()) scissor_.reset();
}

void GpuContext::present() {
    if (!back_) return;
    std::swap(front_, back_);
    ++GpuStage::instance().picture_;
    // The former front picture may still have the size from before the last configureBackBuffer.
    if (back_->width() != front_->width() || back_->height() != front_->height())
        back_->resize(front_->width(), front_->height());
}

void GpuContext::dispose() {
    GpuStage& stage = GpuStage::instance();
    // After a loss the stage may hold a newer context, whose GPU copies an old one must not free.
    if (stage.context_.get() != this) return;
    front_ = back_ = {};
    // This may drop the last reference to this object, so no member is touched afterwards.
    stage.context_ = {};
    GpuDevice::instance().releaseAll();
}
