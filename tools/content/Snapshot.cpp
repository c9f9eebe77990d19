/*
 * Draws a skin into a bitmap and writes bitmaps to PNG files. The layout of a skin gives the size
 * of the bitmap, and a clip made from the same layout goes into a parent sprite, with the optional
 * boxes and names above it. The frame and the masks have to be set before this tree is drawn,
 * because the bitmap keeps only what the tree shows at that moment.
 */
#include "tools/content/Snapshot.h"

#include "platform/display/paint/Draw.h"
#include "platform/display/skin/SkinMaker.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/TextField.h"
#include "platform/gpu/Bitmap.h"

#include <cairo.h>

namespace {

void frame(Sprite& over, const Rect& place, const std::string& name) {
    over.graphics().line(1, 0xFF4FD8, 0.9);
    // A line is centred on its path, so moving the path in by half the line's width keeps it
    // within the part.
    over.graphics().rect(place.grown(-0.5));
    over.graphics().line(0);
    auto label = make<TextField>(name, TextFormat{.size = 13, .colour = 0xFF9BEA, .bold = true});
    label->setAutoSize(AutoSize::left);
    label->setGround(0x2A1026);
    label->setPosition(place.x, place.y);
    over.add(label);
}

// A nameless child passes on the path of its parent: `b` in a nameless sprite in `a` gets the
// label "a.b". Bounds are measured in `whole`, because `over` is placed at its origin.
void nameAll(Sprite& over, const Sprite& of, const Sprite& whole, const std::string& path) {
    for (auto& child : of.children()) {
        std::string name = child->name.empty() ? path : path.empty() ? child->name : path + "." + child->name;
        if (!child->name.empty()) frame(over, child->bounds(whole), name);
        if (auto inside = child.as<Sprite>()) nameAll(over, *inside, whole, name);
    }
}

/// Cuts each `texture` to the shape of the letters in `txtMask`, as the client does when it shows the skin.
void mask(const Sprite& sprite) {
    auto letters = sprite.child<TextField>("txtMask");
    if (auto texture = sprite.child("texture"); letters && texture) texture->setMask(letters);
    for (auto& child : sprite.children())
        if (auto inside = child.as<Sprite>()) mask(*inside);
}

} // namespace

Ref<Bitmap> snapshot(SkinSources& sources, const std::string& name, const SnapshotOptions& options) {
    // Only this layout wants sample texts; later layouts from the same sources don't.
    sources.samples = true;
    SkinPart part = layOutSkin(sources, name);
    sources.samples = false;
    Rect size = part.place.outward();
    if (size.empty()) return {};

    SkinMaker maker;
    maker.picture = [&](std::string_view picture) { return sources.bitmap(picture); };
    Ref<Clip> skin = maker.clip(part);
    if (options.frame > 1) skin->show(options.frame);
    mask(*skin);
    auto whole = make<Sprite>();
    whole->add(skin);
    if (options.names) {
        auto over = make<Sprite>();
        nameAll(*over, *skin, *whole, "");
        whole->add(over);
    }
    auto bitmap =
        make<Bitmap>(static_cast<int>(size.width), static_cast<int>(size.height), options.ground == 0, options.ground);
    draw(*bitmap, *whole);
    return bitmap;
}

void savePng(const Bitmap& bitmap, const std::filesystem::path& file) {
    // Cairo works directly on this copy, so it must outlive the surface. The format ignores the
    // top byte of a pixel, so the PNG has no transparency.
    std::vector<uint32_t> pixels(bitmap.pixels().begin(), bitmap.pixels().end());
    cairo_surface_t* surface =
        cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels.data()), CAIRO_FORMAT_RGB24,
                                            bitmap.width(), bitmap.height(), bitmap.width() * 4);
    cairo_status_t status = cairo_surface_write_to_png(surface, file.c_str());
    cairo_surface_destroy(surface);
    if (status != CAIRO_STATUS_SUCCESS) throw IoError("can't write " + file.string());
}
