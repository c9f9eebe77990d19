#pragma once
#include "platform/gpu/GpuResource.h"

#include <cstdint>
#include <optional>

class Texture;

/// A picture that can be drawn into. A loss empties it: whoever keeps a drawing in one asks `drawn()` first.
class Target : public GpuResource {
public:
    Target(int width, int height, bool depth = false, int samples = 0);
    ~Target() override;

    int width() const { return width_; }
    int height() const { return height_; }
    /// Another size; a smaller one keeps the storage. The content is undefined afterwards, if the size did change.
    void resize(int width, int height);

    /// All of it to one premultiplied colour, and the depth to far, whatever the clip.
    void clear(uint32_t argb = 0);
    /// False when nothing was drawn since it was made, resized or lost.
    bool drawn() const { return drawn_; }

    /// What was drawn, for quads and meshes. Always the same object.
    const Ref<Texture>& texture() const { return texture_; }

protected:
    void free() override;
    void forget() override;

private:
    friend class GpuDevice;
    friend class Quads;
    friend class Texture;
    static Ref<Target> ofWindow(int width, int height);

    void prepare(); // makes what is missing, which binds textures
    void bind();    // for drawing
    void bindForReading();
    uint32_t colour(); // the name of what was drawn
    void create();
    void wipe(uint32_t argb);
    void resolve(); // many samples to one

    int width_ = 0, height_ = 0;
    int storedWidth_ = 0, storedHeight_ = 0;
    bool depth_;
    int samples_;
    bool window_ = false;
    bool drawn_ = false, unresolved_ = false;
    std::optional<uint32_t> wiped_; // while nothing else is on it: the colour
    Ref<Texture> texture_;
    uint32_t frame_ = 0, colour_ = 0, depthBuffer_ = 0;
    uint32_t sampledFrame_ = 0, sampledColour_ = 0; // multisampled: drawn into, then resolved into `frame_`
};
