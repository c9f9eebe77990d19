/*
 * Builds small display trees on a stage, reads the finished picture back and compares pixels with
 * colours worked out beforehand or with a second picture. There are two ways to a picture: the
 * stage's painter, which is asked again and again while the tree changes, and draw(), which puts
 * an object into a bitmap in one go. Several tests hold the first against the second, so a fault
 * in what the painter keeps shows as a difference. Two tests make the GPU device lose its state
 * and demand the very same pixels afterwards. The others follow the caret, the focus, shared
 * bitmaps and the decoding of images through the event loop.
 */
#include "platform/core/ByteArray.h"
#include "platform/display/input/Input.h"
#include "platform/display/paint/Draw.h"
#include "platform/display/paint/StagePainter.h"
#include "platform/display/testing/Png.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/Shape.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"

#include <fstream>
#include <gmock/gmock.h>
#include <random>

namespace {
// Width and height of most stages here; the scenes' dots and the quarter measurements of the text
// mask rely on 120.
constexpr int side = 120;

// The rectangle is drawn at the object's own origin and only the position carries area.x and
// area.y. A later setPosition or setX therefore moves the whole box instead of adding to an offset
// in the drawing.
Ref<Sprite> box(Rect area, uint32_t rgb, double alpha = 1) {
    auto sprite = make<Sprite>();
    sprite->graphics().fill(rgb, alpha);
    sprite->graphics().rect({0, 0, area.width, area.height});
    sprite->setPosition(area.x, area.y);
    return sprite;
}
// Unlike box, the centre is part of the drawing and the position stays at 0,0, so a later
// setPosition adds to it.
Ref<Sprite> disc(Point centre, double radius, uint32_t rgb, double alpha = 1) {
    auto sprite = make<Sprite>();
    sprite->graphics().fill(rgb, alpha);
    sprite->graphics().circle(centre, radius);
    return sprite;
}

// Compares the three low bytes one by one and leaves out the top byte, so alpha is not checked.
// The casts to int matter: an unsigned difference below zero would wrap to a huge number. A
// difference equal to the tolerance still passes.
bool near(uint32_t a, uint32_t b, int tolerance) {
    for (int shift : {0, 8, 16})
        if (std::abs(int(a >> shift & 0xFF) - int(b >> shift & 0xFF)) > tolerance) return false;
    return true;
}

struct Dot {
    int x, y;
    uint32_t rgb;
};
// build fills a fresh stage, and the dots are then looked up in stage coordinates. The name also
// becomes a file name when pictures are kept, so it must not contain a slash.
struct Scene {
    const char* name;
    std::function<void(Stage&)> build;
    std::vector<Dot> dots;
};

// On a ground of 0x202020.
const Scene scenes[] = {
    {"alpha multiplies down to the leaves",
     [](Stage& stage) {
         // The leaf ends at 0.5 * 0.5 = 0.25. Outside it, red is 0.5 * 255 + 0.5 * 32 = 143.5, or
         // 0x90. Under the inner box, which lies at 30 to 70 on the stage, red falls to 0.75 *
         // 143.5 = 107.6 (0x6B) and green is 0.25 * 255 + 0.75 * 16 = 75.75 (0x4C).
         auto outer = box({10, 10, 100, 100}, 0xFF0000), inner = box({20, 20, 40, 40}, 0x00FF00);
         outer->setAlpha(0.5);
         inner->setAlpha(0.5);
         outer->add(inner);
         stage.add(outer);
     },
     {{15, 15, 0x901010}, {50, 50, 0x6B4C0C}, {5, 5, 0x202020}}},
    {"what overlaps in one fill cancels",
     [](Stage& stage) {
         auto sheet = make<Shape>();
         sheet->graphics().fill(0xFFFFFF);
         sheet->graphics().rect({0, 0, 100, 100});
         // Same fill as the sheet, so 30,30 is covered twice and becomes a hole that shows the
         // ground.
         sheet->graphics().rect({20, 20, 30, 30});
         stage.add(sheet);
     },
     {{10, 10, 0xFFFFFF}, {30, 30, 0x202020}, {60, 60, 0xFFFFFF}}},
    {"grey takes the colour out, for all below",
     [](Stage& stage) {
         auto outer = make<Sprite>();
         outer->add(box({0, 0, 50, 50}, 0xFF0000));
         outer->add(disc({80, 80}, 20, 0x00FF00));
         std::array<float, 20> grey{};
         // The matrix has rows of five, one for each resulting channel. Giving red, green and blue
         // the same weights makes them equal: full red gives 0.3086 * 255 = 78.7 (0x4F), full
         // green 0.6094 * 255 = 155.4 (0x9B).
         for (size_t row : {0, 5, 10}) grey[row] = 0.3086F, grey[row + 1] = 0.6094F, grey[row + 2] = 0.0820F;
         // The fourth row starts at 15, so 18 is alpha taken from alpha. Left at zero, everything
         // would vanish.
         grey[18] = 1;
         outer->setFilters({Filter::colours(grey)});
         stage.add(outer);
     },
     {{10, 10, 0x4F4F4F}, {80, 80, 0x9B9B9B}}},
    {"a strong narrow glow is an outline",
     [](Stage& stage) {
         auto b = box({40, 40, 40, 40}, 0x0000FF);
         // The box covers 40 to 79, so the dots at 39 and 80 are the first pixels outside it. The
         // strength of 10 lifts the faint blur there to full red, while 36 is already out of
         // reach.
         b->setFilters({Filter::glow(0xFF0000, 1, 2, 2, 10)});
         stage.add(b);
     },
     {{60, 60, 0x0000FF}, {39, 60, 0xFF0000}, {80, 60, 0xFF0000}, {36, 60, 0x202020}}},
    {"a shadow falls to one side",
     [](Stage& stage) {
         auto b = box({40, 40, 40, 40}, 0x0000FF);
         // A distance of 10 at angle 0 moves the shadow to the right, to about 50 to 90. So 85
         // sees only shadow, 35 sees neither, and at 60 the box lies on top.
         b->setFilters({Filter::shadow(10, 0, 0x00FF00, 1, 1, 1, 1)});
         stage.add(b);
     },
     {{85, 60, 0x00FF00}, {35, 60, 0x202020}, {60, 60, 0x0000FF}}},
    {"a mask shows by geometry, be it invisible",
     [](Stage& stage) {
         // The disc is filled with alpha 0, yet must still let the picture through. 25,25 is about
         // 35 from its centre, beyond the radius of 30.
         auto picture = box({0, 0, 100, 100}, 0xFFFF00), mask = disc({50, 50}, 30, 0, 0);
         stage.add(picture);
         stage.add(mask);
         picture->setMask(mask);
     },
     {{50, 50, 0xFFFF00}, {25, 25, 0x202020}, {50, 90, 0x202020}}},
    {"a mask in a mask",
     [](Stage& stage) {
         auto outer = make<Sprite>(), picture = box({0, 0, 100, 100}, 0xFFFF00);
         // The discs reach from 10 to 70 and from 40 to 100, so only what lies between 40 and 70
         // passes both. The dots at 20 and 90 each lie in one disc alone. The second mask is a
         // child of the stage, outside the object it masks.
         auto left = disc({40, 50}, 30, 0), right = disc({70, 50}, 30, 0);
         for (auto& o : {picture, left}) outer->add(o);
         picture->setMask(left);
         stage.add(outer);
         stage.add(right);
         outer->setMask(right);
     },
     {{55, 50, 0xFFFF00}, {20, 50, 0x202020}, {90, 50, 0x202020}}},
    {"a viewport shows its part at the origin",
     [](Stage& stage) {
         auto list = make<Sprite>();
         list->add(box({0, 0, 50, 50}, 0xFF0000));
         list->add(box({0, 50, 50, 50}, 0x00FF00));
         list->setPosition(10, 10);
         // Row 40 of the content lands at the list's own y of 10. The last ten red rows thus show
         // at 10 to 20 and green follows to 40; the part is 30 wide, so x ends at 40 as well.
         list->setViewport(Rect{0, 40, 30, 30});
         stage.add(list);
     },
     {{20, 15, 0xFF0000}, {20, 25, 0x00FF00}, {45, 25, 0x202020}, {20, 45, 0x202020}}},
    {"added light",
     [](Stage& stage) {
         stage.add(box({0, 0, 100, 100}, 0x800000));
         auto light = box({20, 20, 40, 40}, 0x008000);
         light->setBlend(Blend::add);
         stage.add(light);
     },
     {{30, 30, 0x808000}, {80, 80, 0x800000}}},
    {"a picture mirrored and scaled",
     [](Stage& stage) {
         auto bitmap = make<Bitmap>(2, 1);
         bitmap->setPixel(0, 0, 0xFFFF0000);
         bitmap->setPixel(1, 0, 0xFF0000FF);
         auto picture = make<Picture>(bitmap);
         // The negative scale lets the picture run leftwards from x = 90 to 10. Pixel 0, red,
         // takes 50 to 90 and pixel 1, blue, takes 10 to 50; the dots keep well away from the
         // border at 50, where smoothing could mix them.
         picture->setScaleX(-40);
         picture->setScaleY(40);
         picture->setX(90);
         stage.add(picture);
     },
     {{15, 20, 0x0000FF}, {85, 20, 0xFF0000}, {5, 20, 0x202020}}},
};

TEST(Paint, EachSceneHasTheExpectedPixels) {
    std::vector<std::pair<Ref<Stage>, Ref<Bitmap>>> shown;
    for (auto& scene : scenes) {
        SCOPED_TRACE(scene.name);
        auto stage = make<Stage>(side, side);
        stage->setBackground(0x202020);
        scene.build(*stage);
        auto picture = stage->painter().picture();
        for (auto& dot : scene.dots)
            EXPECT_TRUE(near(picture->pixel(dot.x, dot.y), dot.rgb, 6))
                << dot.x << "," << dot.y << " is " << std::hex << picture->pixel(dot.x, dot.y);
        // For looking at the results by eye: with this variable set to an existing folder, each
        // scene is written there as a PNG.
        if (const char* folder = std::getenv("KEEP_PICTURES"))
            savePng(*picture, folder + std::string("/") + scene.name + ".png");
        // The stage is kept along with its picture, because the same tree has to be painted once
        // more after the loss.
        shown.emplace_back(stage, picture);
    }
    // Lost only after all scenes are painted, so that every stage has something to restore. The
    // comparison below is exact, without the tolerance used for the dots.
    GpuDevice::instance().lose();
    for (size_t i = 0; i < shown.size(); ++i) {
        auto again = shown[i].first->painter().picture();
        EXPECT_TRUE(std::ranges::equal(shown[i].second->pixels(), again->pixels()))
            << scenes[i].name << " looks different after a loss";
    }
}

TEST(Paint, ATextMasksByItsLetters) {
    auto stage = make<Stage>(side, side);
    auto texture = box({0, 0, side, side}, 0xFFFFFF);
    auto letters = make<TextField>("中", TextFormat{.size = 80, .bold = true});
    letters->setAutoSize(AutoSize::left);
    stage->add(texture);
    stage->add(letters);
    texture->setMask(letters);
    // Shares of white in the four quarters of the letter: alike left and right, with much ground between the strokes.
    auto picture = stage->painter().picture();
    // Mean of a 40 by 40 square from 0 for black to 1 for white. The texture is plain white, so
    // the low byte alone tells how much the mask lets through.
    auto white = [&](int left, int top) {
        double sum = 0;
        for (int y = top; y < top + 40; ++y)
            for (int x = left; x < left + 40; ++x) sum += picture->pixel(x, y) & 0xFF;
        return sum / (40 * 40 * 255);
    };
    for (int top : {0, 40}) {
        EXPECT_NEAR(white(0, top), white(40, top), 0.1);
        // An empty mask would give 0 and a mask that is ignored would give 1; the two bounds rule
        // out both.
        EXPECT_GT(white(0, top), 0.05);
        EXPECT_LT(white(0, top), 0.6);
    }
    // Right of the letter, where the texture lies but no stroke does: nothing may shine through.
    EXPECT_EQ(white(80, 40), 0);
}

TEST(Paint, TheCaretStaysVisibleWhileSomebodyTypes) {
    // The clock is handed to nobody. Being declared first, it also outlives the stage and the
    // field.
    StepClock clock;
    auto stage = make<Stage>(side, side);
    auto field = make<TextField>("", TextFormat{.size = 20, .colour = 0xFFFFFF});
    field->setEditable(true);
    stage->add(field);
    stage->setFocus(field);
    // Lets the stage run a frame before painting, then searches one row at the height of the caret
    // for anything that is not black.
    const auto isShown = [&] {
        stage->frame();
        const Ref<Bitmap> picture = stage->painter().picture();
        for (int x = 0; x < side; ++x)
            if (picture->pixel(x, 12) != 0xFF000000) return true; // only spaces are typed
        return false;
    };
    // Eight rounds of 300 come to 2400, far more than the 600 after which an idle caret is hidden
    // below. The caret can only show in every round if typing starts its blinking anew.
    for (int i = 0; i < 8; ++i) {
        clock.advance(300);
        stage->input().text(" ");
        EXPECT_TRUE(isShown()) << i;
    }
    clock.advance(600);
    EXPECT_FALSE(isShown()) << "it blinks";
}

TEST(Paint, ASelectionShowsWhileItsFieldHasTheFocus) {
    auto stage = make<Stage>(side, side);
    auto field = make<TextField>("一二", TextFormat{.size = 20, .colour = 0xFFFFFF});
    field->setEditable(true);
    stage->add(field);
    // Selected before there is a focus: the selection must be remembered but not shown, and must
    // appear on setFocus without being set again.
    field->setSelection({0, 2});
    auto ground = [&] { return stage->painter().picture()->pixel(1, 1); }; // above the letters
    EXPECT_EQ(ground(), 0xFF000000);
    stage->setFocus(field);
    EXPECT_NE(ground(), 0xFF000000);
    stage->setFocus({});
    EXPECT_EQ(ground(), 0xFF000000);
}

/// Lines of one unit on a stage that shows less than a pixel for each, wherever they come to lie.
TEST(Paint, ThinLinesKeepAWholePixel) {
    const std::pair<const char*, std::function<void(Graphics&)>> drawings[] = {
        {"plain lines",
         [](Graphics& g) {
             g.fill(0xFFFFFF);
             // The first element names Rect so that the type of the list can be deduced; the
             // others follow it. This side hides the constant of the same name within the loop.
             for (const Rect& side : {Rect{0, 0, 50, 1}, {0, 49, 50, 1}, {0, 0, 1, 50}, {49, 0, 1, 50}}) {
                 g.rect(side);
                 // Starts a new fill after each line. In a single fill the corners, where two
                 // lines overlap, would cancel out.
                 g.fill(0xFFFFFF);
             }
         }},
        {"a frame",
         [](Graphics& g) {
             g.fill(0xFFFFFF);
             g.roundRect({0, 0, 50, 50}, 8);
             // Lies one unit inside the first shape and in the same fill, so the two cancel and
             // leave a ring one unit wide.
             g.roundRect({1, 1, 48, 48}, 6);
         }},
        {"a stroke",
         [](Graphics& g) {
             g.line(1, 0xFFFFFF);
             g.rect({0, 0, 50, 50});
         }},
    };
    for (auto& [name, draw] : drawings)
        for (double scale : {0.4, 0.667, 0.9})
            for (int place = 0; place < 5; ++place) {
                SCOPED_TRACE(testing::Message() << name << " at " << scale << ", " << place);
                auto stage = make<Stage>(side, side);
                auto shape = make<Shape>();
                draw(shape->graphics());
                // Steps of 0.23 put the edges at different fractions of a pixel, from 0 to 0.92.
                shape->setPosition(10 + place * 0.23, 10 + place * 0.23);
                shape->setScaleX(scale);
                shape->setScaleY(scale);
                stage->add(shape);
                auto picture = stage->painter().picture();
                // Row and column through the middle of the 50 units, far from the corners, so each
                // crosses exactly two lines. At 0.4 the drawing runs from 10 to 30 and the middle
                // is 20.
                const int middle = 10 + static_cast<int>(25 * scale);
                int across = 0, down = 0;
                for (int i = 0; i < side; ++i) {
                    // Only nearly full white counts. A line drawn at its true width of 0.4 would
                    // reach about 102 of 255 and be missed, while one widened to two full pixels
                    // would count twice.
                    across += (picture->pixel(i, middle) & 0xFF) > 0xF0;
                    down += (picture->pixel(middle, i) & 0xFF) > 0xF0;
                }
                EXPECT_EQ(across, 2);
                EXPECT_EQ(down, 2);
            }
}

/// The middle of large drawings is stretched; what goes into a bitmap is drawn whole.
TEST(Paint, StretchedMiddlesLookLikeDrawnOnes) {
    const std::function<void(Graphics&)> drawings[] = {
        [](Graphics& g) {
            g.fill(0x804020);
            g.roundRect({0, 0, 330, 210}, 24);
            g.fill(0xFFFFFF);
            g.roundRect({0, 0, 330, 210}, 24);
            // Cancels all but the rim of the white shape before it, leaving a frame of one unit
            // over the brown ground.
            g.roundRect({1, 1, 328, 208}, 22);
        },
        [](Graphics& g) { // can only be stretched downwards, for its top slants
            g.fill(0x00FF00);
            g.moveTo({0, 0});
            for (Point p : {Point{300, 20}, {300, 200}, {0, 200}}) g.lineTo(p);
        },
        [](Graphics& g) {
            g.line(5, 0xFF0000);
            g.rect({10, 10, 300, 180});
            // Sits off centre, within the stroked rectangle, so a stretch through the wrong place
            // would distort it.
            g.circle({50, 150}, 30);
        },
        [](Graphics& g) { // over a ground that only takes the pointer
            g.fill(0, 0);
            g.rect({0, 0, 340, 230});
            // Without this the rectangle below would be filled with the transparent colour as well
            // as stroked.
            g.endFill();
            g.line(2, 0xFFFF00);
            g.rect({30, 150, 150, 40});
        },
    };
    constexpr int width = 360, height = 240;
    for (auto& drawing : drawings)
        for (double scale : {1.0, 0.667}) {
            // Builds a new stage for each of the two pictures, so the painter's work on one cannot
            // help draw() on the other.
            auto build = [&] {
                auto stage = make<Stage>(width, height);
                auto shape = make<Shape>();
                drawing(shape->graphics());
                shape->setScale(scale);
                stage->add(shape);
                return stage;
            };
            auto shown = build()->painter().picture();
            Bitmap whole(width, height, false, 0);
            draw(whole, *build()); // has kept nothing that it could take
            int different = 0;
            // Walks all pixels by one index: at a width of 360, 725 is x = 5, y = 2.
            for (int i = 0; i < width * height; ++i)
                different += !near(shown->pixel(i % width, i / width), whole.pixel(i % width, i / width), 3);
            EXPECT_EQ(different, 0) << &drawing - drawings << " at " << scale;
        }
}

/// Filters, a text as a mask, alpha in alpha and Chinese letters, as the means of blocks: what a glance would tell.
TEST(Paint, FiltersMasksAndTextLookAsBefore) {
    constexpr int width = 240, height = 120, block = 20;
    auto stage = make<Stage>(width, height);
    auto glowing = box({20, 20, 40, 20}, 0x808080), shaded = box({20, 75, 40, 20}, 0xFFFFFF);
    glowing->setFilters({Filter::glow(0xFFFFFF, 1, 8, 8, 2)});
    shaded->setFilters({Filter::shadow(12, 45, 0xFFFFFF, 0.5, 4, 4, 1)});
    // The fill's 0.5 belongs to the outer box alone, but its setAlpha reaches the inner one too.
    // The outer gives 0.25 * 255, about 64; the inner, at half strength over that, about 160. Both
    // numbers stand in the table, and the 112 beside them is a block shared half and half.
    auto outer = box({80, 0, 40, 60}, 0xFFFFFF, 0.5), inner = box({10, 30, 30, 30}, 0xFFFFFF);
    outer->setAlpha(0.5);
    outer->add(inner);
    auto sheet = box({80, 60, 80, 60}, 0xFFFFFF);
    auto letters = make<TextField>("国", TextFormat{.size = 56, .bold = true});
    letters->setAutoSize(AutoSize::left);
    letters->setPosition(90, 60);
    auto text = make<TextField>("房间总数\n自由频道", TextFormat{.size = 24, .colour = 0xFFFFFF, .leading = 16});
    text->setAutoSize(AutoSize::left);
    text->setMultiline(true);
    text->setPosition(130, 10);
    for (const Ref<DisplayObject>& o :
         std::initializer_list<Ref<DisplayObject>>{glowing, shaded, outer, sheet, letters, text})
        stage->add(o);
    sheet->setMask(letters);

    // Twelve blocks across and six down, in the order in which means() collects them. A change of
    // size, block or layout makes the whole table void.
    const std::vector<int> looked = {
        1,  25,  25,  1,  64,  64,  17,  37, 32, 34, 47, 8,  //
        24, 128, 128, 24, 88,  112, 25,  51, 46, 59, 54, 13, //
        1,  25,  25,  1,  112, 160, 13,  30, 30, 52, 34, 10, //
        0,  63,  63,  0,  59,  149, 166, 71, 56, 61, 58, 17, //
        0,  210, 223, 43, 73,  142, 164, 20, 0,  0,  0,  0,  //
        0,  11,  19,  7,  51,  103, 120, 13, 0,  0,  0,  0,  //
    };
    auto means = [&] {
        auto picture = stage->painter().picture();
        std::vector<int> all;
        for (int top = 0; top < height; top += block)
            for (int left = 0; left < width; left += block) {
                int sum = 0;
                for (int i = 0; i < block * block; ++i)
                    sum += static_cast<int>(picture->pixel(left + i % block, top + i / block) & 0xFF);
                // Whole division cuts off the fraction. The shaded box fills 5 of the 20 rows in
                // the fourth line of blocks: 255 * 100 / 400 = 63.75, kept as 63.
                all.push_back(sum / (block * block));
            }
        return all;
    };
    if (const char* folder = std::getenv("KEEP_PICTURES"))
        savePng(*stage->painter().picture(), folder + std::string("/reference.png"));
    // The table allows for 6 either way, but the pictures before and after the loss must agree
    // exactly.
    EXPECT_THAT(means(), testing::Pointwise(testing::Truly([](const auto& pair) {
                                                return std::abs(std::get<0>(pair) - std::get<1>(pair)) <= 6;
                                            }),
                                            looked));
    const std::vector<int> before = means();
    GpuDevice::instance().lose();
    EXPECT_EQ(means(), before);
}

TEST(Paint, OnlyWhatChangedIsDrawnAndTheRestStands) {
    auto stage = make<Stage>(side, side);
    auto still = box({0, 0, 100, 20}, 0xFF0000), moving = box({0, 50, 10, 10}, 0x00FF00);
    stage->add(still);
    stage->add(moving);
    auto& painter = stage->painter();
    EXPECT_TRUE(painter.paint());
    // Nothing has changed since the last call, so there is nothing to paint and the answer is
    // false.
    EXPECT_FALSE(painter.paint());
    for (int step = 1; step <= 5; ++step) {
        moving->setX(step * 8);
        EXPECT_TRUE(painter.paint());
    }
    auto holder = make<Sprite>();
    // The holder is on no stage, so taking the box in removes it from this one. That counts as a
    // change, and its place must turn black.
    holder->add(still);
    EXPECT_TRUE(painter.paint());
    auto picture = painter.picture();
    EXPECT_EQ(picture->pixel(45, 55), 0xFF00FF00);
    // The moving box covered this pixel at step 4, from 32 to 42, and has left it at step 5, from
    // 40 to 50.
    EXPECT_EQ(picture->pixel(35, 55), 0xFF000000);
    EXPECT_EQ(picture->pixel(50, 10), 0xFF000000);
}

/// Drawings lie on whole pixels, so they may reach one further than their measures say.
TEST(Paint, WhatHasGoneLeavesNoPixelBehind) {
    for (double scale : {0.52, 0.9, 1.3})
        for (int place = 0; place < 10; ++place) {
            SCOPED_TRACE(testing::Message() << scale << ", " << place);
            auto stage = make<Stage>(side, side);
            auto panel = make<Sprite>();
            panel->graphics().fill(0xFFFFFF);
            panel->graphics().roundRect({0, 0, 41, 41}, 4);
            panel->setPosition(20 + place * 0.1, 20 + place * 0.1);
            panel->setScale(scale);
            stage->add(panel);
            const Ref<Bitmap> before = stage->painter().picture();
            // Black on black, so it can only be noticed by what it does to the panel's corner. For
            // the length of this block the name hides the function near.
            auto near = box({0, 0, 10, 10}, 0);
            near->setPosition(20 + 41 * scale, 20 + 41 * scale); // at its corner
            stage->add(near);
            // Needed so that the box really enters the picture; added and removed between two
            // paints, it would test nothing.
            stage->painter().paint();
            stage->remove(near);
            const Ref<Bitmap> between = stage->painter().picture();
            stage->remove(panel);
            const Ref<Bitmap> after = stage->painter().picture();
            int lost = 0, left = 0;
            for (int i = 0; i < side * side; ++i) {
                // Counts panel pixels that did not come back when the box was taken away; the next
                // line counts those still there once the panel itself is gone.
                lost += before->pixel(i % side, i / side) != between->pixel(i % side, i / side);
                left += after->pixel(i % side, i / side) != 0xFF000000;
            }
            EXPECT_EQ(lost, 0);
            EXPECT_EQ(left, 0);
        }
}

/// Random changes to a tree; what is painted piece by piece must look like all of it painted at once.
TEST(Paint, ManySmallChangesAddUpToTheWholePicture) {
    auto stage = make<Stage>(side, side);
    // A fixed seed, so that a failing run can be repeated. The remainder is taken by hand because
    // the standard distributions may give other numbers from library to library.
    std::mt19937 random(7);
    auto below = [&random](int end) { return static_cast<int>(random() % static_cast<uint32_t>(end)); };
    // The stage is number 0 and the twelve sprites are 1 to 12. Each new one is hung below any
    // that already exists, so the tree comes out with random depth.
    std::vector<Ref<Sprite>> all{stage};
    for (int i = 0; i < 12; ++i) {
        auto o = i % 3 ? box({0, 0, 30, 20}, random() & 0xFFFFFF, 0.7) : disc({20, 20}, 20, random() & 0xFFFFFF);
        o->setPosition(below(60), below(60));
        all[static_cast<size_t>(below(static_cast<int>(all.size())))]->add(o);
        all.push_back(o);
    }
    const std::vector<std::pair<const char*, std::function<void(Sprite&)>>> changes = {
        {"x", [&](Sprite& o) { o.setX(below(80) - 10); }},
        {"visible", [&](Sprite& o) { o.setVisible(!o.visible()); }},
        {"alpha", [&](Sprite& o) { o.setAlpha(below(3) / 2.0); }},
        {"drawing",
         [&](Sprite& o) {
             o.graphics().fill(random() & 0xFFFFFF);
             o.graphics().rect({double(below(40)), 0, 5, 30});
         }},
        {"parent", [&](Sprite& o) { all[static_cast<size_t>(below(13))]->add(Ref(&o)); }},
        {"glow",
         [&](Sprite& o) {
             o.setFilters(below(2) ? std::vector{Filter::glow(0xFF00, 1, 4, 4)} : std::vector<Filter>());
         }},
        {"viewport", [&](Sprite& o) { o.setViewport(below(2) ? std::optional(Rect{5, 5, 30, 30}) : std::nullopt); }},
        {"mask", [&](Sprite& o) { o.setMask(below(2) && o.count() ? o.at(0) : Ref<DisplayObject>()); }},
        {"cached", [&](Sprite& o) { o.setCached(!o.cached()); }},
        {"mirror", [&](Sprite& o) { o.setScaleX(-o.scaleX()); }},
    };
    std::string history;
    for (int step = 0; step < 400; ++step) {
        auto& [name, change] = changes[static_cast<size_t>(below(static_cast<int>(changes.size())))];
        // From 1 to 12, so the stage itself is never changed, though it can be chosen as a new
        // parent.
        const int which = 1 + below(12);
        change(*all[static_cast<size_t>(which)]);
        history += std::string(" ") + name + std::to_string(which);
        // Compares only at steps 0, 3, 6 and so on, so that the painter also has to take in
        // several changes at once.
        if (step % 3) continue;
        auto shown = stage->painter().picture();
        Bitmap whole(side, side, false, 0);
        draw(whole, *stage);
        int different = 0;
        for (int i = 0; i < side * side; ++i)
            different += !near(shown->pixel(i % side, i / side), whole.pixel(i % side, i / side), 10);
        // Stops at the first failure, since later steps go on with the same tree. The message ends
        // with the last changes, about 100 characters; the size is tested first because a shorter
        // history would make the unsigned subtraction wrap.
        ASSERT_LE(different, 5) << "after step " << step
                                << history.substr(history.size() > 100 ? history.size() - 100 : 0);
    }
}

TEST(Paint, NewPixelsOfASharedBitmapShow) {
    auto stage = make<Stage>(side, side);
    auto bitmap = make<Bitmap>(20, 20, false, 0xFF0000);
    auto first = make<Picture>(bitmap), second = make<Picture>(bitmap);
    second->setX(50);
    stage->add(first);
    stage->add(second);
    stage->painter().paint();
    // The bitmap changes after both pictures were painted with it. Removing the first one next
    // must not keep the second, at 50 to 70, from showing the new blue.
    bitmap->fill({0, 0, 20, 20}, 0xFF0000FF);
    stage->remove(first);
    stage->frame();
    EXPECT_EQ(stage->painter().picture()->pixel(55, 5), 0xFF0000FF);
}

TEST(Paint, DrawsAnObjectIntoABitmapWithItsFilters) {
    auto object = box({500, 500, 20, 20}, 0xFF0000); // its place does not count
    object->setFilters({Filter::glow(0x00FF00, 1, 2, 2, 10)});
    Bitmap bitmap(40, 40, true, 0x00FFFFFF);
    // The box lands at 10 to 30 whatever its own position, so x = 9 is the first column of glow
    // and 2,2 stays untouched.
    draw(bitmap, *object, {10, 10});
    EXPECT_EQ(bitmap.pixel(20, 20), 0xFFFF0000);
    EXPECT_TRUE(near(bitmap.pixel(9, 20), 0x00FF00, 2));
    EXPECT_EQ(bitmap.pixel(2, 2) >> 24, 0u);
    object->setFilters({});
    // Adds blue over the whole bitmap: 0xFF0000 and 0x0000FF make 0xFF00FF where the red box was.
    draw(bitmap, *box({0, 0, 40, 40}, 0x0000FF), {}, Blend::add);
    EXPECT_EQ(bitmap.pixel(20, 20), 0xFFFF00FF);
}

TEST(Paint, DecodingAnswersLaterByContent) {
    Bitmap bitmap(3, 2, true, 0xFF102030);
    const std::string path = testing::TempDir() + "/decode.jpg"; // a PNG all the same
    savePng(bitmap, path);
    std::ifstream file(path, std::ios::binary);
    // Reads the raw bytes without skipping white space, which a PNG may well contain.
    const std::string bytes(std::istreambuf_iterator<char>(file), {});
    std::vector<Ref<Bitmap>> answers;
    // One real image, one text that is none and one empty input. All three must be answered, or
    // the loop below would not end. The callbacks write to a local list, so the test may not
    // return before the last of them.
    for (std::string_view content : {std::string_view(bytes), std::string_view("rubbish"), std::string_view()})
        decode(make<ByteArray>(content), [&answers](Ref<Bitmap> b) { answers.push_back(b); });
    EXPECT_TRUE(answers.empty());
    while (answers.size() < 3) EventLoop::current().turn(100);
    int pictures = 0;
    // An answer may be null. Only the number of good ones is checked, not their place, so the
    // order of the answers is left open.
    for (auto& answer : answers)
        if (answer && answer->pixel(2, 1) == 0xFF102030) ++pictures;
    EXPECT_EQ(pictures, 1);
}
} // namespace
