/*
 * Drops the alpha byte of each pixel, hands the RGB bytes to stb and collects the JPEG it writes
 * in a string.
 */
#include "tools/content/encodeJpeg.h"

#include "platform/core/Errors.h"

#include <stb_image_write.h>

std::string encodeJpeg(const Pixels& pixels, int quality) {
    std::string rgb, bytes;
    rgb.reserve(pixels.argb.size() * 3);
    // Red, green and blue in that order: 0xFF102030 gives the hexadecimal bytes 10, 20, 30.
    for (uint32_t argb : pixels.argb)
        for (int shift : {16, 8, 0}) rgb += static_cast<char>(argb >> shift & 0xFF);
    auto append = [](void* into, void* data, int length) {
        static_cast<std::string*>(into)->append(static_cast<const char*>(data), static_cast<size_t>(length));
    };
    if (!stbi_write_jpg_to_func(append, &bytes, pixels.width, pixels.height, 3, rgb.data(), quality))
        throw Error("can't write a picture");
    return bytes;
}
