/*
 * Brings pictures from memory to the GPU and keeps enough to do so again after a loss. A packed
 * picture is decoded by `Unpacking`, usually on another thread, its pixels move into `argb_`, and
 * `create` uploads and then drops them, as `packed_` stays the source. The first change by `write`
 * turns this round: `packed_` goes and `argb_` stays. Changes gather in `changed_` until `name()`,
 * the way to the GPU's copy, sends them. A texture made for a target has no pixels and passes
 * `name()` on to it.
 */
#include "platform/gpu/Texture.h"

#include "platform/core/Numbers.h"
#include "platform/core/PerWorker.h"
#include "platform/gpu/Gl.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/gpu/Target.h"
#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"

#include <algorithm>
#include <atomic>
#include <deque>
#include <mutex>

/// Whoever needs the pixels first does the work, and others wait for him.
struct Texture::Unpacking {
    std::shared_ptr<const std::vector<uint8_t>> packed;
    bool premultiplied;
    Pixels pixels = {};
    std::once_flag once = {};
    // Set last, so that `Uploads::turn` can see without waiting whether the pixels are ready.
    std::atomic<bool> done = false;

    void run() {
        // A second caller blocks until the first has finished, so after `run` the pixels are there
        // for both. If `takePixels` was first and has moved them out, a late thread does nothing.
        std::call_once(once, [this] {
            pixels = decodePixels(*packed);
            std::vector<uint32_t>& argb = pixels.argb;
            if (premultiplied) std::transform(argb.begin(), argb.end(), argb.begin(), toPremultiplied);
            done = true;
        });
    }
};

Texture::Texture(int width, int height, Sampling sampling) : width_(width), height_(height), sampling_(sampling) {
    if (width < 1 || height < 1 || width > Bitmap::MAX_SIDE || height > Bitmap::MAX_SIDE)
        throw ArgumentError("no texture of " + toText(width) + " by " + toText(height) + " pixels");
    // Zeros are transparent. The sides are widened before multiplying so that the product can't
    // overflow an `int`.
    argb_.resize(static_cast<size_t>(width) * static_cast<size_t>(height));
}

Texture::Texture(const Bitmap& bitmap, Sampling sampling)
    : width_(bitmap.width()), height_(bitmap.height()), sampling_(sampling), argb_(bitmap.pixels().size()) {
    // Writes into `argb_`, which must have its full size by now.
    update(bitmap);
}

Texture::Texture(const Ref<ByteArray>& picture, Sampling sampling) : sampling_(sampling) {
    const std::span<const uint8_t> bytes = picture ? picture->view() : std::span<const uint8_t>();
    const Pixels size = readSize(bytes);
    width_ = size.width;
    height_ = size.height;
    // Without a readable size there is nothing to unpack, and the texture stays empty.
    if (width_ == 0) return;
    packed_ = std::make_shared<std::vector<uint8_t>>(bytes.begin(), bytes.end()); // the owner may empty or reuse his
    unpackAside();
}

Texture::Texture(Target& target) : target_(&target), ofTarget_(true) {}

void Texture::unpackAside() {
    unpacking_ = std::make_shared<Unpacking>(packed_, sampling_.premultiplied);
    // The work holds its own share of the bytes and not the texture, which may be gone before it
    // ends. Nothing is reported back; `takePixels` fetches the result when it is needed.
    runAside([work = unpacking_] { work->run(); }, [] {});
}

// Waits for an unpacking under way or does it here; with neither pending nor lost pixels it
// changes nothing.
void Texture::takePixels() {
    if (packed_ && argb_.empty() && !unpacking_) // the GPU's copy was lost
        unpacking_ = std::make_shared<Unpacking>(packed_, sampling_.premultiplied);
    const std::shared_ptr<Unpacking> work = std::exchange(unpacking_, nullptr);
    if (!work) return;
    work->run();
    // The decoded size replaces the one read at first; if decoding gave none, the bytes go too, so
    // that they aren't tried again.
    width_ = work->pixels.width;
    height_ = work->pixels.height;
    argb_ = std::move(work->pixels.argb);
    if (width_ == 0) packed_ = nullptr;
}

bool Texture::empty() {
    if (unpacking_) takePixels(); // its size may promise more than there is
    return width_ == 0;
}

/// `row(y, out)` gives the pixels of each row that lies inside.
template <class Row>
void Texture::write(int x, int y, int width, int height, Row row) {
    // The packed bytes no longer match after a change. They are decoded first, if the pixels
    // aren't here, and then dropped, so that `create` keeps `argb_` as the only source.
    if (packed_) {
        takePixels();
        packed_ = {};
    }
    // Sums in 64 bits can't overflow. With x = -3 and width 10 on a texture 5 wide, the area runs
    // from 0 to 5, and `row` gets 3 as its first column and room for 5 pixels.
    int64_t right = int64_t(x) + width, bottom = int64_t(y) + height;
    Area area{std::max(x, 0), std::max(y, 0), static_cast<int>(std::min<int64_t>(right, width_)),
              static_cast<int>(std::min<int64_t>(bottom, height_))};
    if (area.empty() || ofTarget_) return;
    for (int line = area.top; line < area.bottom; ++line) {
        size_t start = static_cast<size_t>(line) * static_cast<size_t>(width_) + static_cast<size_t>(area.left);
        row(line - y, area.left - x, std::span(&argb_[start], static_cast<size_t>(area.right - area.left)));
    }
    // One box around all changes: 10 by 10 pixels in two opposite corners of a 100 by 100 page
    // send the whole page.
    if (changed_.empty()) changed_ = area;
    else
        changed_ = {std::min(changed_.left, area.left), std::min(changed_.top, area.top),
                    std::max(changed_.right, area.right), std::max(changed_.bottom, area.bottom)};
}

void Texture::update(const Bitmap& bitmap, int x, int y) {
    write(x, y, bitmap.width(), bitmap.height(), [&](int line, int from, std::span<uint32_t> out) {
        size_t start = static_cast<size_t>(line) * static_cast<size_t>(bitmap.width()) + static_cast<size_t>(from);
        std::span<const uint32_t> in = bitmap.pixels().subspan(start, out.size());
        // A bitmap's colours are not premultiplied, those of a `PixelView` are; each `update`
        // converts only if the texture keeps the other kind.
        if (sampling_.premultiplied) std::transform(in.begin(), in.end(), out.begin(), toPremultiplied);
        else std::copy(in.begin(), in.end(), out.begin());
    });
}

void Texture::update(const PixelView& pixels, int x, int y) {
    write(x, y, pixels.width, pixels.height, [&](int line, int from, std::span<uint32_t> out) {
        const uint32_t* in = pixels.argb + static_cast<ptrdiff_t>(line) * pixels.stride + from;
        if (sampling_.premultiplied) std::copy_n(in, out.size(), out.begin());
        else std::transform(in, in + out.size(), out.begin(), fromPremultiplied);
    });
}

void Texture::clear(int x, int y, int width, int height) {
    write(x, y, width, height, [](int, int, std::span<uint32_t> out) { std::fill(out.begin(), out.end(), 0); });
}

// --- Ahead of the first draw -------------------------------------------------------------------------------------

struct Texture::Uploads {
    // Weak, so that waiting here keeps no texture alive.
    std::deque<WeakRef<Texture>> waiting;

    void turn() {
        constexpr int64_t longestMs = 5;
        const int64_t end = Clock::runtimeMs() + longestMs;
        // Time is checked between textures, so at least one long upload can exceed the limit.
        // Those still being unpacked are passed over; after an erase the next one slides to `i`,
        // so it doesn't advance.
        for (size_t i = 0; i < waiting.size() && Clock::runtimeMs() < end;) {
            const Ref<Texture> next = waiting[i].lock();
            if (next && next->unpacking_ && !next->unpacking_->done) {
                ++i;
                continue;
            }
            waiting.erase(waiting.begin() + static_cast<ptrdiff_t>(i));
            if (next) next->upload();
        }
        if (!waiting.empty()) EventLoop::current().after(1, [this] { turn(); });
    }
};

void Texture::uploadSoon() {
    if (packed_ && argb_.empty() && !name_ && !unpacking_) unpackAside(); // the GPU's copy was freed
    Uploads& uploads = perWorker<Uploads>();
    uploads.waiting.emplace_back(Ref<Texture>(this));
    // Only the first entry starts the turns; while others wait, a turn is already due.
    if (uploads.waiting.size() == 1) EventLoop::current().post([&uploads] { uploads.turn(); });
}

uint32_t Texture::name() {
    if (ofTarget_) return target_ ? target_->colour() : 0;
    // Also takes the unpacked pixels, so broken bytes show here, before anything is made on the
    // GPU.
    if (empty()) return 0;
    if (!name_) create();
    else if (!changed_.empty() || parametersChanged_) {
        glBindTexture(GL_TEXTURE_2D, name_);
        if (parametersChanged_) setParameters();
        if (!changed_.empty()) send(changed_);
    }
    // Holds after `create` as well, which sent the whole picture.
    changed_ = {};
    return name_;
}

void Texture::setRepeat(bool on) {
    // `|=` keeps an earlier change pending until the parameters are set at the next `name()`.
    parametersChanged_ |= on != sampling_.repeat;
    sampling_.repeat = on;
}

void Texture::setEnlarged(bool on) {
    parametersChanged_ |= on != enlarged_;
    enlarged_ = on;
}

// Acts on the texture bound at the moment, so both callers bind theirs first.
void Texture::setParameters() {
    GLint edge = sampling_.repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
    const GLint near = sampling_.smooth ? GL_LINEAR : GL_NEAREST;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
    // Where the processor draws, blending two of its smaller copies would cost a tenth of a battle's picture.
    const GLint far = GpuDevice::instance().isSoftware() ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR_MIPMAP_LINEAR;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, sampling_.mipmaps && !enlarged_ ? far : near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, sampling_.lastMipmap);
    parametersChanged_ = false;
}

void Texture::create() {
    hold();
    takePixels();
    glGenTextures(1, &name_);
    glBindTexture(GL_TEXTURE_2D, name_);
    // The pixels lie as blue, green, red, alpha.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_R, GL_BLUE);
    // 0xFF112233 lies as 33 22 11 FF, and an upload as RGBA takes 33 for red; swapping the two on
    // sampling puts them right without touching the pixels.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_B, GL_RED);
    setParameters();
    // Only reserves the storage; `send` fills it and makes the mipmaps.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    send({0, 0, width_, height_});
    if (packed_) std::vector<uint32_t>().swap(argb_); // an empty list in its place would keep the memory
}

void Texture::send(const Area& area) {
    // The area's rows lie a full texture width apart in `argb_`: at width 100, left 10 and top 2
    // start at pixel 210. The setting is global, so it goes back to 0 for other uploads.
    glPixelStorei(GL_UNPACK_ROW_LENGTH, width_);
    size_t start = static_cast<size_t>(area.top) * static_cast<size_t>(width_) + static_cast<size_t>(area.left);
    glTexSubImage2D(GL_TEXTURE_2D, 0, area.left, area.top, area.right - area.left, area.bottom - area.top, GL_RGBA,
                    GL_UNSIGNED_BYTE, &argb_[start]);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    if (!sampling_.mipmaps) return;
    glGenerateMipmap(GL_TEXTURE_2D);
    GpuDevice::instance().finishSoftware(); // each smaller copy is drawn as a picture of its own
}

void Texture::free() { glDeleteTextures(1, &name_); }
// With 0 the next `name()` creates the copy anew, from `argb_` or, where that was dropped, from
// the packed bytes.
void Texture::forget() { name_ = 0; }
