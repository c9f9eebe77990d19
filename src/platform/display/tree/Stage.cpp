/*
 * Roots a display tree and runs its frames. Each frame handles input, advances the registered
 * objects, steps the tweens and finally sends "enterFrame", so those listeners see the results of
 * the earlier steps. Registered objects are held weakly and leave the list once they are gone, off
 * the stage or no longer framed.
 */
#include "platform/display/tree/Stage.h"

#include "platform/display/input/Input.h"
#include "platform/display/paint/StagePainter.h"
#include "platform/display/tree/FrameListeners.h"
#include "platform/display/tree/Tweens.h"
#include "platform/loop/EventLoop.h"

#include <algorithm>

Stage::Stage(int width, int height) : width_(width), height_(height), input_(std::make_unique<Input>(*this)) {
    arrived_ = true;
}

Stage::~Stage() {
    // Objects that outlive this stage may be added to another one, so they mustn't count as being on a stage.
    for (auto& child : children())
        for (auto& object : child->withAllBelow()) object->arrived_ = false;
}

void Stage::resize(int width, int height) {
    if (width == width_ && height == height_) return;
    width_ = width;
    height_ = height;
    lookChanged();
    // Sent last, so that listeners find the new size.
    dispatchEvent("resize");
}

void Stage::setBackground(uint32_t rgb) {
    if (background_ == rgb) return;
    background_ = rgb;
    lookChanged();
}

Ref<DisplayObject> Stage::focus() const { return input_->focus(); }
void Stage::setFocus(const Ref<DisplayObject>& object) { input_->setFocus(object); }

void Stage::addFramed(DisplayObject& object) {
    // Keeps entries unique, so that an object advances once a frame.
    if (std::none_of(framed_.begin(), framed_.end(), [&](auto& f) { return f.identity() == &object; }))
        framed_.push_back(Ref(&object));
}

void Stage::frame() {
    input_->beginFrame();
    input_->refresh();
    auto still = [](const Ref<DisplayObject>& o) { return o && o->arrived_ && o->framed_; };
    // The copy allows advance() to register objects, which get their turn next frame. Testing each
    // one just before its turn skips those that an earlier one took off the stage.
    for (auto& weak : std::vector(framed_))
        if (auto object = weak.lock(); still(object)) EventLoop::current().guard([&] { object->advance(); });
    std::erase_if(framed_, [&](auto& weak) { return !still(weak.lock()); });

    Tweens::instance().step();
    FrameListeners::instance().send();
}

StagePainter& Stage::painter() {
    if (!painter_) painter_ = make<StagePainter>(*this);
    return *painter_;
}
