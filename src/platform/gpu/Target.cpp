/*
 * Keeps a picture on the GPU as a framebuffer over a texture, with a depth buffer and a
 * multisampled second framebuffer if asked for. GPU objects are made late: sizes are settled
 * first, and `prepare` calls `create` when something wants to draw or read. Drawing goes through
 * `bind`, which marks the picture as drawn and, if multisampled, as unresolved; reading goes
 * through `resolve`, which copies the samples into the plain texture once. Size and used share are
 * mirrored into the `Texture` that quads see.
 */
#include "platform/gpu/Target.h"

#include "platform/core/Numbers.h"
#include "platform/gpu/Gl.h"
#include "platform/gpu/Texture.h"

#include <algorithm>

Target::Target(int width, int height, bool depth, int samples)
    : depth_(depth), samples_(samples > 1 ? samples : 0), texture_(make<Texture>(*this)) {
    resize(width, height);
}

// Others may hold the texture longer than the target lives; with the pointer cleared its `name()`
// gives 0.
Target::~Target() {
    release();
    texture_->target_ = nullptr;
}

Ref<Target> Target::ofWindow(int width, int height) {
    Ref<Target> target = make<Target>(width, height);
    // Keeps `prepare` from making anything, so `frame_` stays 0, which is the window's own
    // framebuffer.
    target->window_ = true;
    return target;
}

void Target::resize(int width, int height) {
    if (width == width_ && height == height_) return;
    if (width < 1 || height < 1 || width > Bitmap::MAX_SIDE || height > Bitmap::MAX_SIDE)
        throw ArgumentError("no target of " + toText(width) + " by " + toText(height) + " pixels");
    // Storage only grows, each side for itself: 800 by 600 asked to become 400 by 900 is stored as
    // 800 by 900.
    if (width > storedWidth_ || height > storedHeight_) {
        release();
        storedWidth_ = std::max(width, storedWidth_);
        storedHeight_ = std::max(height, storedHeight_);
    }
    width_ = texture_->width_ = width;
    height_ = texture_->height_ = height;
    // The share of the storage in use, 0.5 for 400 of 800 pixels.
    texture_->usedWidth_ = static_cast<float>(width) / static_cast<float>(storedWidth_);
    texture_->usedHeight_ = static_cast<float>(height) / static_cast<float>(storedHeight_);
    drawn_ = false;
    // `wipe` clears only the part in use, so a larger size may uncover old pixels; forgetting the
    // colour makes the next wipe a real one.
    wiped_.reset();
}

void Target::create() {
    hold();
    glGenTextures(1, &colour_);
    glBindTexture(GL_TEXTURE_2D, colour_);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, storedWidth_, storedHeight_, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    glGenFramebuffers(1, &frame_);
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, colour_, 0);

    GLint most = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    // Asking for 8 where the GPU has at most 4 gives 4; 0 stays 0 and skips the second
    // framebuffer.
    int samples = std::min(samples_, most);
    if (samples > 1) {
        glGenRenderbuffers(1, &sampledColour_);
        glBindRenderbuffer(GL_RENDERBUFFER, sampledColour_);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, storedWidth_, storedHeight_);
        glGenFramebuffers(1, &sampledFrame_);
        glBindFramebuffer(GL_FRAMEBUFFER, sampledFrame_);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, sampledColour_);
    }
    if (depth_) {
        glGenRenderbuffers(1, &depthBuffer_);
        glBindRenderbuffer(GL_RENDERBUFFER, depthBuffer_);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, std::max(samples, 0), GL_DEPTH24_STENCIL8, storedWidth_,
                                         storedHeight_);
        // Goes to the framebuffer bound last, the multisampled one if there is one, since that is
        // drawn into; its sample count must match the colour's.
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depthBuffer_);
    }
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) {
        release();
        throw Error("the GPU can't draw into a picture of that size");
    }
    // New storage has undefined content. `frame_` is already set, so the `bind` inside doesn't
    // come back here; it does set `drawn_`, which is therefore reset afterwards.
    wipe(0);
    drawn_ = false;
}

void Target::prepare() {
    if (!window_ && !frame_) create();
}

// Whoever binds counts as drawing: the known wipe colour is dropped and the samples need resolving
// again.
void Target::bind() {
    prepare();
    glBindFramebuffer(GL_FRAMEBUFFER, sampledFrame_ ? sampledFrame_ : frame_);
    glViewport(0, 0, width_, height_);
    drawn_ = true;
    wiped_.reset();
    unresolved_ = sampledFrame_ != 0;
}

void Target::bindForReading() {
    flushQuads();
    prepare();
    resolve();
    // Comes after `resolve`, which leaves the multisampled framebuffer bound for reading.
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
}

// Making or resolving changes the bound framebuffer, so fetch this name before binding the target
// to draw into.
uint32_t Target::colour() {
    if (window_) throw ArgumentError("the window's picture can't be a texture");
    prepare();
    resolve();
    return colour_;
}

void Target::resolve() {
    if (!unresolved_) return;
    unresolved_ = false;
    // A blit is cut by the scissor too, and would leave old pixels outside it.
    glDisable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, sampledFrame_);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frame_);
    glBlitFramebuffer(0, 0, width_, height_, 0, 0, width_, height_, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void Target::clear(uint32_t argb) {
    // Quads collected earlier belong under the clear; drawn later they would lie on top of it.
    flushQuads();
    wipe(argb);
}

void Target::wipe(uint32_t argb) {
    // Has to be asked before `bind`, which resets `wiped_`. Even when the clear is skipped the
    // target ends up bound and counts as drawn.
    bool done = !window_ && wiped_ == argb; // a window forgets
    bind();
    wiped_ = argb;
    if (done) return;
    auto part = [&](int shift) { return static_cast<float>(argb >> shift & 0xFF) / 255.0f; };
    bool whole = width_ == storedWidth_ && height_ == storedHeight_;
    if (window_ || whole) glDisable(GL_SCISSOR_TEST);
    else setScissor({0, 0, double(width_), double(height_)}, height_); // the rest costs time and is not seen
    // `glClear` obeys the write masks, so what earlier drawing switched off must be on again.
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glDepthMask(GL_TRUE);
    glStencilMask(0xFF);
    glClearColor(part(16), part(8), part(0), part(24));
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Target::free() {
    // GL ignores the name 0 when deleting, so parts that were not made need no check.
    for (uint32_t* frame : {&frame_, &sampledFrame_}) glDeleteFramebuffers(1, frame);
    for (uint32_t* buffer : {&sampledColour_, &depthBuffer_}) glDeleteRenderbuffers(1, buffer);
    glDeleteTextures(1, &colour_);
}

// Sizes stay, so the next `prepare` makes the same storage again, while `drawn()` tells that the
// content is gone.
void Target::forget() {
    frame_ = colour_ = depthBuffer_ = sampledFrame_ = sampledColour_ = 0;
    drawn_ = unresolved_ = false;
    wiped_.reset();
}
