#pragma once
#include "platform/gpu/GpuResource.h"

#include <cstdint>

class Texture;

/// A picture that can be drawn into. A loss empties it: whoever keeps drawings in one compares `drawn()`.
class Target : public GpuResource {
public:
    Target(int width, int height, bool depth = false, int samples = 0);

    int width() const { return width_; }
    int height() const { return height_; }
    /// Another size; a smaller one keeps the storage. The content is undefined afterwards.
    void resize(int width, int height);

    /// Everything to one colour (premultiplied) and the depth to far, whatever the clip.
    void clear(uint32_t argb = 0);
    /// False when nothing was drawn since it was made, resized or lost.
    bool drawn() const { return drawn_; }

    /// What was drawn, for quads and meshes. Always the same object.
    const Ref<Texture>& texture();

protected:
    void free() override;
    void forget() override;

private:
    friend class GpuDevice;
    void bind();    // for drawing
    void resolve(); // many samples to one

    int width_, height_;
    int storedWidth_ = 0, storedHeight_ = 0;
    bool depth_;
    int samples_;
    bool window_ = false;
    bool drawn_ = false, unresolved_ = false;
    Ref<Texture> texture_;
    uint32_t frame_ = 0, colour_ = 0, depthBuffer_ = 0, plainFrame_ = 0;
};
