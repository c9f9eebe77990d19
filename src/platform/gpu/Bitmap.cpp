/*
 * Decodes picture files into ARGB pixels and edits such pixels in memory. `decodePixels` first has
 * `readSize` check the dimensions and `holdsTooMuch` the packed data, and only then lets stb_image
 * unpack the whole picture. The drawing methods of `Bitmap` cut their areas to its bounds, take
 * the pixels from `edit`, which raises the version, and force alpha to 0xFF where transparency is
 * off.
 */
#include "platform/gpu/Bitmap.h"

#include "platform/core/Numbers.h"

#include <stb_image.h>

#include <algorithm>
#include <memory>
#include <zlib.h>

namespace {

/// A few bytes may stand for a large picture of one colour.
constexpr int64_t mostDecodedPixels = 1 << 24;

uint32_t channel(uint32_t argb, int shift) { return argb >> shift & 0xFF; }

/// One colour laid over another, both as they are written.
uint32_t over(uint32_t top, uint32_t below) {
    // `rest` is the part of the lower colour that shows through, and the channels are averaged by
    // these weights. 0x80FF0000 over 0xFF0000FF: 128 * 255 = 32640 and 255 * 127 = 32385 add up to
    // 65025, which gives 0xFF80007F.
    uint32_t alpha = channel(top, 24), rest = channel(below, 24) * (255 - alpha);
    uint32_t sum = alpha * 255 + rest; // in 1/255 of an alpha step
    // Both colours are fully transparent; the division below would be by zero.
    if (sum == 0) return 0;
    uint32_t result = (sum + 127) / 255 << 24;
    for (int shift : {16, 8, 0}) {
        uint32_t colour = channel(top, shift) * alpha * 255 + channel(below, shift) * rest;
        result |= (colour + sum / 2) / sum << shift;
    }
    return result;
}

// Half-open: `to` is excluded, and a span with `from` >= `to` is empty.
struct Span {
    int from, to;
};
/// The whole pixels of a side that lie within [0, limit).
Span within(double start, double length, int limit) {
    // Start -5 and length 20 with a limit of 10 become 0 to 10. A negative length leaves an empty
    // span.
    int64_t from = toInt64(start), to = toInt64(start + length);
    return {static_cast<int>(std::clamp<int64_t>(from, 0, limit)), static_cast<int>(std::clamp<int64_t>(to, 0, limit))};
}

/// The decoder unpacks all that a PNG holds, even for a picture of one pixel. True when that is more than any picture
/// needs.
bool holdsTooMuch(std::span<const uint8_t> png) {
    constexpr uint64_t most = mostDecodedPixels * 9, mostPacked = 1032; // bytes that one packed one can stand for
    // Files below about 146 KB can't reach the limit even at the highest ratio and skip the trial
    // run. The size test comes first, so `png[1]` exists when it is read.
    if (png.size() * mostPacked < most || png[1] != 'P') return false;
    z_stream stream{};
    if (inflateInit(&stream) != Z_OK) return true;
    std::vector<uint8_t> room(1 << 16);
    uint64_t unpacked = 0;
    int state = Z_OK;
    // A chunk is a 4-byte length, a 4-byte type, the data and a 4-byte checksum, hence the 12. The
    // first one follows the 8-byte signature; with 13 bytes of data, the next starts at 8 + 13 +
    // 12 = 33.
    for (size_t at = 8; at + 12 <= png.size() && unpacked <= most && state == Z_OK;) {
        size_t length = size_t{png[at]} << 24 | size_t{png[at + 1]} << 16 | size_t{png[at + 2]} << 8 | png[at + 3];
        // A length that points past the end is cut to what is there.
        length = std::min(length, png.size() - at - 12);
        stream.next_in = const_cast<uint8_t*>(&png[at + 8]);
        // All IDAT chunks together form one zlib stream, so `stream` carries on from chunk to
        // chunk and other chunks feed it nothing.
        stream.avail_in = std::equal(&png[at + 4], &png[at + 8], "IDAT") ? static_cast<uInt>(length) : 0;
        while (stream.avail_in > 0 && unpacked <= most && state == Z_OK) {
            // The output is only counted, so each round overwrites the same room.
            stream.next_out = room.data(), stream.avail_out = static_cast<uInt>(room.size());
            state = inflate(&stream, Z_NO_FLUSH);
            unpacked += room.size() - stream.avail_out;
        }
        at += length + 12;
    }
    inflateEnd(&stream);
    // Damaged data is refused as well.
    return unpacked > most || state == Z_DATA_ERROR;
}

} // namespace

static int sizeOf(std::span<const uint8_t> bytes) {
    return static_cast<int>(std::min<size_t>(bytes.size(), INT32_MAX));
}

Pixels readSize(std::span<const uint8_t> bytes) {
    int width = 0, height = 0, channels = 0;
    if (!stbi_info_from_memory(bytes.data(), sizeOf(bytes), &width, &height, &channels)) return {};
    if (width < 1 || height < 1 || width > Bitmap::MAX_SIDE || height > Bitmap::MAX_SIDE) return {};
    // 4096 by 4096 just passes; 8192 by 8192 doesn't, though each side is allowed.
    if (int64_t{width} * height > mostDecodedPixels) return {};
    return {width, height, {}};
}

Pixels decodePixels(std::span<const uint8_t> bytes) {
    auto [width, height, none] = readSize(bytes);
    if (width == 0 || holdsTooMuch(bytes)) return {};
    int channels = 0;
    std::unique_ptr<stbi_uc, void (*)(void*)> rgba(
        stbi_load_from_memory(bytes.data(), sizeOf(bytes), &width, &height, &channels, 4), stbi_image_free);
    if (!rgba) return {};
    Pixels pixels{width, height, std::vector<uint32_t>(static_cast<size_t>(width) * static_cast<size_t>(height))};
    const stbi_uc* from = rgba.get();
    for (uint32_t& argb : pixels.argb) {
        // stb_image delivers the bytes as R, G, B, A.
        argb = uint32_t(from[3]) << 24 | uint32_t(from[0]) << 16 | uint32_t(from[1]) << 8 | from[2];
        from += 4;
    }
    return pixels;
}

uint32_t toPremultiplied(uint32_t argb) {
    uint32_t alpha = argb >> 24;
    if (alpha == 255) return argb;
    if (alpha == 0) return 0;
    uint32_t result = alpha << 24;
    // Adding 127 rounds to the nearest: 0x80FF0000 becomes 0x80800000. Low alphas lose colour: at
    // alpha 1, a channel of 100 becomes 0 and can't be restored.
    for (int shift : {16, 8, 0}) result |= (channel(argb, shift) * alpha + 127) / 255 << shift;
    return result;
}

uint32_t fromPremultiplied(uint32_t argb) {
    uint32_t alpha = argb >> 24;
    if (alpha == 255) return argb;
    if (alpha == 0) return 0;
    uint32_t result = alpha << 24;
    for (int shift : {16, 8, 0})
        result |= std::min<uint32_t>(255, (channel(argb, shift) * 255 + alpha / 2) / alpha) << shift;
    return result;
}

Bitmap::Bitmap(int width, int height, bool transparent, uint32_t argb) : transparent_(transparent) {
    if (width < 1 || height < 1 || width > MAX_SIDE || height > MAX_SIDE)
        throw ArgumentError("no bitmap of " + toText(width) + " by " + toText(height) + " pixels");
    pixels_ = {width, height, {}};
    pixels_.argb.assign(static_cast<size_t>(width) * static_cast<size_t>(height), argb | solid());
}

Bitmap::Bitmap(Pixels pixels) : pixels_(std::move(pixels)) {}

Ref<Bitmap> Bitmap::clone() const { return make<Bitmap>(*this); }

uint32_t Bitmap::pixel(int x, int y) const {
    if (x < 0 || y < 0 || x >= width() || y >= height()) return 0;
    return pixels_.argb[at(x, y)];
}

void Bitmap::setPixel(int x, int y, uint32_t argb) {
    if (x < 0 || y < 0 || x >= width() || y >= height()) return;
    edit()[at(x, y)] = argb | solid();
}

void Bitmap::fill(const Rect& area, uint32_t argb) {
    Span columns = within(area.x, area.width, width()), rows = within(area.y, area.height, height());
    if (columns.from >= columns.to) return;
    std::span<uint32_t> out = edit();
    for (int y = rows.from; y < rows.to; ++y)
        std::fill_n(&out[at(columns.from, y)], columns.to - columns.from, argb | solid());
}

void Bitmap::replace(uint32_t from, uint32_t to) {
    std::span<uint32_t> out = edit();
    // Compares all 32 bits, alpha included: 0x00FFFFFF doesn't match 0xFFFFFFFF.
    std::replace(out.begin(), out.end(), from, to | solid());
}

void Bitmap::copy(const Bitmap& source, const Rect& from, Point to, bool mergeAlpha) {
    // Copying within one bitmap could read pixels that it has already overwritten, so the source
    // becomes a clone.
    if (&source == this) return copy(*clone(), from, to, mergeAlpha);
    // Cut off at the source first, then at this one.
    Span columns = within(from.x, from.width, source.width()), rows = within(from.y, from.height, source.height());
    // What to add to a source position to get the position here.
    int64_t right = toInt64(to.x) - toInt64(from.x), down = toInt64(to.y) - toInt64(from.y);
    auto fit = [](Span& span, int64_t shift, int limit) {
        // Keeps the source positions that land within [0, limit). Span 0 to 10 with shift -3 and
        // limit 5 becomes 3 to 8, which lands on 0 to 5.
        span.from = static_cast<int>(std::clamp<int64_t>(-shift, span.from, INT32_MAX));
        span.to = static_cast<int>(std::clamp<int64_t>(limit - shift, 0, span.to));
    };
    fit(columns, right, width());
    fit(rows, down, height());
    if (columns.from >= columns.to || rows.from >= rows.to) return;

    // Only now, so that a copy of nothing leaves the version alone.
    std::span<uint32_t> out = edit();
    for (int y = rows.from; y < rows.to; ++y) {
        const uint32_t* in = &source.pixels_.argb[source.at(columns.from, y)];
        uint32_t* pixel = &out[at(columns.from + static_cast<int>(right), y + static_cast<int>(down))];
        for (int x = columns.from; x < columns.to; ++x, ++in, ++pixel)
            *pixel = (mergeAlpha ? over(*in, *pixel) : *in) | solid();
    }
}

std::span<uint32_t> Bitmap::edit() {
    // Counts the call, not the writes: pixels changed later through a span kept from here don't
    // raise the version again.
    ++version_;
    return pixels_.argb;
}
