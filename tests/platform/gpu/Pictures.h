/*
 * Lets tests compare pictures as text and carry them as PNG. A target is first read back through
 * the device into a bitmap of its own size, so both kinds of picture share one way to text.
 */
#pragma once
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/gpu/Target.h"

#include <stb_image_write.h>

#include <iomanip>
#include <sstream>

/// The bitmap as rows of hexadecimal colours, so that a difference can be read.
inline std::string rows(const Bitmap& bitmap) {
    std::ostringstream out;
    out << std::hex << std::setfill('0');
    for (int y = 0; y < bitmap.height(); ++y)
        for (int x = 0; x < bitmap.width(); ++x)
            out << std::setw(8) << bitmap.pixel(x, y) << (x + 1 < bitmap.width() ? " " : "\n");
    return out.str();
}

inline std::string rows(Target& target) {
    Bitmap bitmap(target.width(), target.height());
    GpuDevice::instance().read(target, bitmap);
    return rows(bitmap);
}

inline Bitmap bitmapOf(int width, std::vector<uint32_t> argb) {
    // The height follows from the count of colours, 6 colours at width 2 making 3 rows, so the
    // width must not be 0.
    return Bitmap(Pixels{width, static_cast<int>(argb.size()) / width, std::move(argb)});
}

/// Takes what the writers of pictures give, into a vector of bytes.
inline void appendTo(void* to, void* data, int size) {
    auto bytes = static_cast<const uint8_t*>(data);
    auto& all = *static_cast<std::vector<uint8_t>*>(to);
    all.insert(all.end(), bytes, bytes + size);
}
inline Ref<ByteArray> pngOf(const Bitmap& bitmap) {
    std::vector<uint8_t> rgba;
    // A colour holds alpha in its top byte, but the writer takes red, green, blue, alpha:
    // 0x80FF0000 becomes FF 00 00 80.
    for (uint32_t argb : bitmap.pixels())
        for (int shift : {16, 8, 0, 24}) rgba.push_back(static_cast<uint8_t>(argb >> shift));
    std::vector<uint8_t> png;
    stbi_write_png_to_func(appendTo, &png, bitmap.width(), bitmap.height(), 4, rgba.data(), bitmap.width() * 4);
    return make<ByteArray>(std::move(png));
}
