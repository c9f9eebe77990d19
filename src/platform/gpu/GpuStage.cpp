/*
 * Holds one GpuContext and shows its front picture as the lowest layer. requestContext posts
 * create, which makes the context if there is none and dispatches contextCreated, or error when
 * that throws. A loss reported by the device drops the context and asks for another. For painting,
 * cover copies a picture that fits the target exactly, and compose adds it as a quad that may be
 * moved or stretched.
 */
#include "platform/gpu/GpuStage.h"

#include "platform/core/Log.h"
#include "platform/core/PerWorker.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/gpu/Quads.h"
#include "platform/gpu/Target.h"
#include "platform/gpu/Texture.h"
#include "platform/loop/EventLoop.h"

GpuStage& GpuStage::instance() { return perWorker<GpuStage>(); }

GpuStage::GpuStage() { GpuDevice::instance().lost.add(bind(this, &GpuStage::onLost)); }

void GpuStage::requestContext(std::string_view profile) {
    Log::debug("a GPU context is asked for: " + std::string(profile));
    if (asked_) return;
    asked_ = true;
    EventLoop::current().post(bind(this, &GpuStage::create));
}

void GpuStage::create() {
    // Cleared before the events, so that their handlers may ask again.
    asked_ = false;
    try {
        if (!context_) context_ = make<GpuContext>(nextDriver());
    } catch (const Error& e) {
        Log::error(e.what());
        dispatchEvent(ERROR);
        return;
    }
    dispatchEvent(CONTEXT_CREATED);
}

std::string GpuStage::nextDriver() {
    // Asked for even when a scripted text replaces it, so a missing driver still throws.
    std::string driver = "OpenGL " + GpuDevice::instance().renderer();
    if (scripted_.empty()) return driver;
    driver = scripted_.front();
    scripted_.erase(scripted_.begin());
    return driver;
}

void GpuStage::onLost() {
    if (!context_) return;
    context_ = {};
    requestContext("as before");
}

Rect GpuStage::area() const {
    if (!visible || !context_ || !context_->front_) return {};
    const Target& picture = *context_->front_;
    return {x, y, width > 0 ? width : picture.width(), height > 0 ? height : picture.height()};
}

bool GpuStage::cover(Target& target) {
    const Rect whole{0, 0, double(target.width()), double(target.height())};
    // Without a context the area is empty and differs from a target that has a size, so context_
    // is not reached while it is null.
    if (area() != whole || context_->front_->width() != target.width() || context_->front_->height() != target.height())
        return false;
    GpuDevice::instance().copy(*context_->front_, target);
    return true;
}

void GpuStage::compose(Quads& quads) {
    if (area().empty()) return;
    // The picture writes over what the target held; blending then goes back to normal for the
    // quads that follow.
    quads.setBlend(Blend::replace);
    quads.add(context_->front_->texture(), Quad::of(area()));
    quads.setBlend(Blend::normal);
}

void GpuStage::scriptDrivers(std::vector<std::string> texts) { scripted_ = std::move(texts); }
