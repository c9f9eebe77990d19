/*
 * Draws a round map and two numbers over the yard, then checks that a lost GPU context can be
 * replaced without a change in the picture. One bitmap is painted with digits, streets and a mark,
 * and an XML list names their rectangles, by which radar() and addNumber() find them. showHud()
 * hangs both in a Layer2D, which RenderSide draws after each 3D frame through its hud hook. After
 * the loss no step is run, only a redraw of the same frame, so the two shots can be compared pixel
 * by pixel.
 */
#include "platform/display/paint/Draw.h"
#include "platform/display/paint/StagePainter.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/gpu/GpuStage.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/Layer2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/TextureAtlas.h"
#include "platform/loop/EventLoop.h"
#include "tools/engine-demo/Demo.h"
#include "tools/engine-demo/RenderSide.h"

namespace demo {

// Expects a square, since half the width serves as the radius in both directions. Pixels are
// judged by their centres: in a square of 12, the corner pixel is 7.8 from the middle and stays
// out, while the one at (5, 0) is 5.5 away and is filled.
static void fillDisc(Bitmap& bitmap, const Rect& area, uint32_t argb) {
    double radius = area.width / 2;
    for (int y = 0; y < area.height; ++y)
        for (int x = 0; x < area.width; ++x)
            if (std::hypot(x + 0.5 - radius, y + 0.5 - radius) < radius)
                bitmap.setPixel(toInt32(area.x) + x, toInt32(area.y) + y, argb);
}

/// Ten digits, a map of streets and a mark.
static Ref<TextureAtlas> drawAtlas() {
    Bitmap page(512, 256);
    std::string pictures;
    // Only notes the rectangle; the pixels have to be painted at the same place separately.
    auto name = [&pictures](const std::string& name, const Rect& place) {
        pictures += "<picture name='" + name + "' x='" + toText(place.x) + "' y='" + toText(place.y) + "' width='" +
                    toText(place.width) + "' height='" + toText(place.height) + "'/>";
    };
    for (int digit = 0; digit < 10; ++digit) {
        Ref<TextField> text = make<TextField>(toText(digit), TextFormat{.size = 36, .colour = 0xFFE060, .bold = true});
        draw(page, *text, {digit * 32.0, 0});
        // Cells are 32 apart but named 26 wide, so digits sit close together in a number and keep
        // 6 pixels between them on the page.
        name("digit" + toText(digit), {digit * 32.0, 0, 26, 48});
    }
    Rect map{0, 64, 160, 160}, mark{200, 64, 12, 12};
    page.fill(map, 0xC0203040);
    // Streets start at 0, 36, 72, 108 and 144. The map begins at y 64 on the page, so only y is
    // shifted.
    for (double street = 0; street < 160; street += 36)
        page.fill({street, 64, 6, 160}, 0xFF80A0B0), page.fill({0, 64 + street, 160, 6}, 0xFF80A0B0);
    // Its middle is at x 80, the map's pivot, and it runs from the top edge inwards.
    page.fill({74, 64, 12, 50}, 0xFFFF4040); // the way north
    fillDisc(page, mark, 0xFF60FF60);
    name("map", map), name("mark", mark);
    return make<TextureAtlas>(make<Texture>(page), Xml::parse("<atlas>" + pictures + "</atlas>"));
}

/// A round window on a map that turns, with marks stamped by one image.
static Ref<Sprite2D> radar(const TextureAtlas& atlas) {
    Ref<Sprite2D> turning = make<Sprite2D>(), window = make<Sprite2D>();
    Ref<Image2D> map = make<Image2D>(atlas.getTexture("map")), mark = make<Image2D>(atlas.getTexture("mark"));
    // Pivots are the middles of the pictures, so the map turns about its centre and each mark lies
    // centred on its point.
    map->pivotX = map->pivotY = 80, mark->pivotX = mark->pivotY = 6;
    Ref<QuadBatch> marks = make<QuadBatch>();
    for (auto [x, y] : {Point{-30, 0}, {20, 35}, {60, -10}}) {
        mark->x = x, mark->y = y;
        marks->addImage(*mark);
    }
    turning->addChild(map), turning->addChild(marks);
    // The middle of the 120 by 120 window. The map reaches at least 80 from there at whatever
    // angle, more than the window's radius of 60, so no gap shows.
    turning->x = turning->y = 60;
    turning->rotation = 0.6;
    window->addChild(turning);
    // Cuts the window to the size of the mask picture below, as the map inside is larger.
    window->clipRect = Rect{0, 0, 120, 120};
    Bitmap round(120, 120);
    fillDisc(round, round.bounds(), 0xFFFFFFFF);
    window->filter = MaskFilter(make<Texture2D>(make<Texture>(round)));
    window->x = window->y = 20;
    return window;
}

// The place is a copy and moves on by each image's width. Only the characters 0 to 9 have a
// picture in the atlas.
static void addNumber(Sprite2D& hud, const TextureAtlas& atlas, const std::string& number, Point place) {
    for (char digit : number) {
        Ref<Image2D> image = make<Image2D>(atlas.getTexture(std::string("digit") + digit));
        image->x = place.x, image->y = place.y;
        place.x += image->width();
        hud.addChild(image);
    }
}

void showHud(const std::string& folder) {
    RenderSide side("yard");
    Ref<Layer2D> layer = make<Layer2D>();
    layer->setDesignSize(RenderSide::WIDTH, RenderSide::HEIGHT);
    layer->start();
    EventLoop::current().turn();
    Ref<TextureAtlas> atlas = drawAtlas();
    layer->root()->addChild(radar(*atlas));
    addNumber(*layer->root(), *atlas, "30", {880, 510}), addNumber(*layer->root(), *atlas, "120", {944, 510});
    // The hook holds its own reference to the layer, so the layer lives as long as the hook does.
    side.hud = [layer] { layer->nextFrame(); };
    Ref<TextField> chat = make<TextField>("The lobby's text lies over all", TextFormat{.size = 22, .colour = 0xFFFFFF});
    chat->setAutoSize(AutoSize::left);
    chat->setPosition(60, 100);
    side.stage()->add(chat);
    side.run(5);
    Ref<Bitmap> before = side.shot(folder + "3-hud.png");

    int created = 0;
    GpuStage::instance().addEventListener(GpuStage::CONTEXT_CREATED, [&created] { ++created; });
    GpuDevice::instance().lose();
    check(!GpuStage::instance().context(), "a loss takes the context");
    // Stops at the first new context, and after 10 turns at the latest, so that a missing one
    // fails the check below instead of hanging.
    for (int i = 0; i < 10 && created == 0; ++i) EventLoop::current().turn(20);
    check(created == 1, "and brings another");
    auto looksAsBefore = [&](const Bitmap& picture) { return std::ranges::equal(before->pixels(), picture.pixels()); };
    // Without this the comparison at the end would prove nothing, as the old picture might simply
    // still be there.
    check(!looksAsBefore(*side.stage()->painter().picture()), "nothing of the frame is left");
    // Decodes the buffer still held from the last step, so neither the scene nor its camera has
    // moved.
    side.redraw();
    Ref<Bitmap> after = side.shot(folder + "4-after-loss.png");
    check(looksAsBefore(*after), "the same frame looks the same after a loss");
}

} // namespace demo
