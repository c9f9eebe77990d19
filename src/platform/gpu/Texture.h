#pragma once
#include "platform/core/ByteArray.h"
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/GpuResource.h"

/// Premultiplied 0xAARRGGBB pixels of someone else, as Cairo draws them; `stride` in pixels.
struct PixelView {
    const uint32_t* argb = nullptr;
    int width = 0, height = 0, stride = 0;
};

/// How a texture is sampled.
struct Sampling {
    bool mipmaps = false;
    bool repeat = false;
    bool smooth = true;
    bool premultiplied = true; // off: colours as in the picture, for the 3D engine's own blending
};

/// A picture that quads and meshes show. Keeps its source, so it comes back after a loss; an update keeps the same
/// object, so quads that were copied earlier stay right. (0, 0) is the picture's top left.
class Texture : public GpuResource {
public:
    /// Transparent: a page that takes pictures by `update`.
    Texture(int width, int height, Sampling sampling = {});
    explicit Texture(const Bitmap& bitmap, Sampling sampling = {});
    /// PNG or JPEG. Broken bytes give an empty texture.
    explicit Texture(const Ref<ByteArray>& picture, Sampling sampling = {});

    int width() const { return width_; }
    int height() const { return height_; }
    bool empty() const { return width_ == 0; }

    /// New pixels for a part; what lies outside is cut off.
    void update(const Bitmap& bitmap, int x = 0, int y = 0);
    void update(const PixelView& pixels, int x = 0, int y = 0);
    void clear(int x, int y, int width, int height);

protected:
    void free() override;
    void forget() override;

private:
    friend class GpuDevice;
    friend class Quads;
    friend class Target;
    struct OfTarget {};
    explicit Texture(OfTarget);
    template <class T, class... A> friend Ref<T> make(A&&... args);

    uint32_t name(); // uploads what is new
    void unpack();   // from packed bytes to pixels that can be changed
    void touch(int x, int y, int width, int height);

    int width_ = 0, height_ = 0;
    Sampling sampling_;
    Ref<ByteArray> packed_;
    std::vector<uint32_t> argb_;
    int dirtyLeft_ = 0, dirtyTop_ = 0, dirtyRight_ = 0, dirtyBottom_ = 0;
    uint32_t name_ = 0;
    // What a target draws is stored bottom row first, and may fill only a part of its storage.
    bool ofTarget_ = false;
    int storedWidth_ = 0, storedHeight_ = 0;
};
