#pragma once
#include "platform/core/ByteArray.h"
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/GpuResource.h"

class Target;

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
    int lastMipmap = 1000;     // how often the smallest mipmap is halved
};

/// A picture that quads and meshes show. Keeps its source, so it comes back after a loss; an update keeps the same
/// object, so quads that were copied earlier stay right. (0, 0) is the picture's top left.
class Texture : public GpuResource {
public:
    /// Transparent: a page that takes pictures by `update`.
    Texture(int width, int height, Sampling sampling = {});
    explicit Texture(const Bitmap& bitmap, Sampling sampling = {});
    /// PNG or JPEG. Missing or broken bytes give an empty texture. It is unpacked on another thread: only a draw that
    /// comes before that waits.
    explicit Texture(const Ref<ByteArray>& picture, Sampling sampling = {});
    ~Texture() override { release(); }

    int width() const { return width_; }
    int height() const { return height_; }
    bool empty();

    /// New pixels for a part; what lies outside is cut off. Collected quads are drawn with the new ones: whoever gives
    /// a place of the page to another picture within a frame calls `Quads::flush` before.
    void update(const Bitmap& bitmap, int x = 0, int y = 0);
    void update(const PixelView& premultiplied, int x = 0, int y = 0);
    void clear(int x, int y, int width, int height);

    /// Whether it repeats beyond its edges from the next draw on; else its outermost pixels go on.
    void setRepeat(bool on);
    /// Whether it is only seen enlarged, from the next draw on: then nobody looks for smaller copies of it.
    void setEnlarged(bool on);

    void upload() { name(); } // now instead of at the first draw
    /// Once it is unpacked, a few textures a turn of the loop, so that no picture waits for many at once.
    void uploadSoon();

    /// What a target draws; made by it alone, and empty once it is gone.
    explicit Texture(Target& target);

protected:
    void free() override;
    void forget() override;

private:
    friend class GpuDevice;
    friend class Quads;
    friend class Target;
    struct Area {
        int left = 0, top = 0, right = 0, bottom = 0;
        bool empty() const { return left >= right || top >= bottom; }
    };
    uint32_t name(); // the GPU's copy, with everything new in it
    void create();
    void setParameters();
    void send(const Area& area);
    struct Unpacking;
    struct Uploads;
    void unpackAside();
    void takePixels(); // of the packed picture
    template <class Row>
    void write(int x, int y, int width, int height, Row row);

    int width_ = 0, height_ = 0;
    Sampling sampling_;
    // While the picture is as it came, its pixels are kept for the upload only.
    std::shared_ptr<const std::vector<uint8_t>> packed_;
    std::shared_ptr<Unpacking> unpacking_;
    std::vector<uint32_t> argb_;
    Area changed_;
    uint32_t name_ = 0;
    bool parametersChanged_ = false;
    bool enlarged_ = false;
    Target* target_ = nullptr;
    // Targets keep their lowest row first, and may fill only a part of their storage.
    bool ofTarget_ = false;
    float usedWidth_ = 1, usedHeight_ = 1;
};
