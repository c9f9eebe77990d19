#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

#include <cstdint>
#include <span>
#include <vector>

/// A plain picture, 0xAARRGGBB, not premultiplied. May cross threads.
struct Pixels {
    int width = 0, height = 0;
    std::vector<uint32_t> argb;
};
/// Reads PNG or JPEG by their content; empty for anything else. For any thread.
Pixels decodePixels(std::span<const uint8_t> bytes);
/// Width and height alone, which cost next to nothing.
Pixels readSize(std::span<const uint8_t> bytes);

// One pixel from and to the form in which GPU and Cairo keep it.
uint32_t toPremultiplied(uint32_t argb);
uint32_t fromPremultiplied(uint32_t argb);

/// Pixels with alpha that read and compare as they were written (not premultiplied).
class Bitmap : public Object {
public:
    static constexpr int MAX_SIDE = 8192;

    Bitmap() = default; // 0 by 0
    /// Throws `ArgumentError` for a side below 1 or above `MAX_SIDE`. Without transparency every alpha stays 0xFF.
    Bitmap(int width, int height, bool transparent = true, uint32_t argb = 0);
    explicit Bitmap(Pixels pixels);
    Ref<Bitmap> clone() const;

    int width() const { return pixels_.width; }
    int height() const { return pixels_.height; }
    bool empty() const { return pixels_.argb.empty(); }
    bool transparent() const { return transparent_; }
    Rect bounds() const { return {0, 0, double(width()), double(height())}; }

    uint32_t pixel(int x, int y) const; // 0 outside
    void setPixel(int x, int y, uint32_t argb);
    void fill(const Rect& area, uint32_t argb);
    void replace(uint32_t from, uint32_t to);
    /// Copies a part; with `mergeAlpha` it is laid over what is there, else it replaces it.
    void copy(const Bitmap& source, const Rect& from, Point to, bool mergeAlpha = false);

    /// All rows without gaps. `edit` counts as a change.
    std::span<const uint32_t> pixels() const { return pixels_.argb; }
    std::span<uint32_t> edit();
    /// Another number after every change: whoever shows the bitmap takes the new pixels then.
    uint32_t version() const { return version_; }

private:
    uint32_t solid() const { return transparent_ ? 0 : 0xFF000000; }
    size_t at(int x, int y) const {
        return static_cast<size_t>(y) * static_cast<size_t>(width()) + static_cast<size_t>(x);
    }

    Pixels pixels_;
    bool transparent_ = true;
    uint32_t version_ = 0;
};
