/*
 * Works out the picture from the time played instead of counting frames, so skipped draws don't
 * slow it down.
 */
#include "platform/layer2d/MovieClip.h"

#include "platform/core/Numbers.h"
#include "platform/layer2d/Layer2D.h"

namespace {
double now() {
    const Ref<Layer2D>& layer = Layer2D::current();
    return layer ? layer->time() : 0;
}
} // namespace

MovieClip::MovieClip(std::vector<Ref<Texture2D>> textures, double fps)
    : Image2D(textures.empty() ? Ref<Texture2D>() : textures.front()),
      textures_(std::move(textures)),
      fps_(fps),
      since_(now()) {}

double MovieClip::shownFor() const { return before_ + (playing_ ? now() - since_ : 0); }

void MovieClip::play() {
    // Moving since_ while playing would lose the time played since then.
    if (playing_) return;
    playing_ = true;
    since_ = now();
}

void MovieClip::stop() {
    before_ = shownFor();
    playing_ = false;
}

const Ref<Texture2D>& MovieClip::texture() const {
    auto frame = toInt64(shownFor() * fps_ + 1e-6); // a frame that is due by the clock's rounding is shown
    // At 10 fps, 0.25 seconds give frame 2, which of two pictures is the first again.
    return textures_[static_cast<size_t>(frame) % textures_.size()];
}
