/*
 * Draws display objects into bitmaps through the GPU, and decodes image data in a separate job.
 * `draw` paints just the part that meets the bitmap into a target, reads the pixels back, and then
 * adds, blends or copies them in. `decode` passes its result from the job to the callback through
 * shared `Pixels`.
 */
#include "platform/display/paint/Draw.h"

#include "platform/core/ByteArray.h"
#include "platform/display/paint/Painter.h"
#include "platform/display/tree/DisplayObject.h"
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/gpu/Target.h"
#include "platform/loop/EventLoop.h"

namespace {
void addPixels(Bitmap& into, const Bitmap& from, int left, int top) {
    auto sum = [](uint32_t a, uint32_t b, int shift) {
        // 200 + 100 stops at 255 instead of spilling over into the next channel.
        return std::min((a >> shift & 0xFF) + (b >> shift & 0xFF), 255u) << shift;
    };
    for (int y = 0; y < from.height(); ++y)
        for (int x = 0; x < from.width(); ++x) {
            const uint32_t a = toPremultiplied(into.pixel(left + x, top + y)), b = toPremultiplied(from.pixel(x, y));
            // Skipping empty pixels spares those of the bitmap a lossy conversion to premultiplied
            // and back.
            if (b)
                into.setPixel(left + x, top + y,
                              fromPremultiplied(sum(a, b, 24) | sum(a, b, 16) | sum(a, b, 8) | sum(a, b, 0)));
        }
}
} // namespace

void draw(Bitmap& into, DisplayObject& object, Point offset, Blend blend) {
    const Matrix place{1, 0, 0, 1, offset.x, offset.y};
    const Rect area = object.drawnArea(place).common(into.bounds());
    if (area.empty()) return;

    GpuDevice& gpu = GpuDevice::instance();
    auto target = make<Target>(static_cast<int>(area.width), static_cast<int>(area.height));
    {
        // This block ends the painter and the redirection before the pixels are read.
        Quads::Into quads(gpu.quads(), target);
        target->clear();
        Painter painter(gpu.quads());
        painter.forScreen = false;
        // An object at 40 in an area that starts at 30 lands at 10 in the target.
        painter.showAt(object, Matrix{1, 0, 0, 1, -area.x, -area.y} * place);
    }
    Bitmap drawn(target->width(), target->height());
    gpu.read(*target, drawn);
    if (blend == Blend::add) addPixels(into, drawn, static_cast<int>(area.x), static_cast<int>(area.y));
    else into.copy(drawn, drawn.bounds(), {area.x, area.y}, blend == Blend::normal);
}

void decode(const Ref<ByteArray>& bytes, Function<void(Ref<Bitmap>)> done) {
    auto pixels = std::make_shared<Pixels>();
    const auto view = bytes ? bytes->view() : std::span<const uint8_t>();
    // The job gets its own copy, so it doesn't depend on `bytes` after this returns.
    std::vector<uint8_t> copy(view.begin(), view.end());
    runAside([pixels, copy = std::move(copy)] { *pixels = decodePixels(copy); },
             [pixels, done] { done(pixels->argb.empty() ? Ref<Bitmap>() : make<Bitmap>(std::move(*pixels))); });
}
