/*
 * Exercises the value-driven widgets and the text helpers: sliders, progress bars, truncation,
 * character lookup and bitmap glyphs. The slider tests share a fixture whose skin fixes every
 * pixel position, so that simulated clicks and drags turn into exact values. Reported values are
 * gathered in a vector, which shows both what was told and how often. The remaining tests build
 * their own objects and compare sizes, positions and texts.
 */
#include "platform/display/tree/Picture.h"
#include "platform/gpu/Bitmap.h"
#include "tests/uikit/Kit.h"
#include "uikit/component/BitmapTextField.h"
#include "uikit/component/Progress.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextMask.h"
#include "uikit/utils/TextFieldUtil.h"

namespace qm {
namespace {

struct SliderTest : Kit {
    // The pole runs from y 20 to 320, so its 300 pixels are the base of all the cursor arithmetic
    // in the tests below.
    Ref<SliderV> slider = make<SliderV>(skin("60x340\n  btnUp button @0,0 60x20\n  pole box @0,20 60x300\n"
                                             "  btnDown button @0,320 60x20\n  cursor button @0,20 60x60"));
    Ref<Sprite> bound = box(200, 600);
    std::vector<double> values;

    SliderTest() {
        bound->setX(100);
        stage->add(bound);
        slider->bindObj(bound, [this](double value) { values.push_back(value); });
        stage->add(slider);
    }
    // Looks a part up by its skin name among the slider's direct children and gives an empty
    // reference if no button has it.
    Ref<Button> part(std::string_view name) const {
        for (auto& child : slider->content->children())
            if (auto button = child.as<Button>(); button && button->content->name == name) return button;
        return {};
    }
};

TEST_F(SliderTest, TheCursorIsTheVisibleShare) {
    struct Case {
        double page, total, height;
        bool on;
    };
    // The height is page / total * 300, so 5 of 50 gives 30. One of 1000 would give 0.3 and is
    // raised to 20, and a page that holds everything turns the slider off.
    for (auto& c : {Case{9, 9, 300, false}, {5, 50, 30, true}, {1, 1000, 20, true}, {150, 300, 150, true}}) {
        slider->setRange(c.page, c.total);
        EXPECT_EQ(part("cursor")->height(), c.height);
        EXPECT_EQ(slider->interactiveEnable(), c.on);
        EXPECT_TRUE(part("btnUp")->disable());
        EXPECT_EQ(part("btnDown")->disable(), !c.on);
    }
    // Setting a range moves nothing by hand and so reports no value. A position is reported, after
    // being held to the range 0 to 1.
    EXPECT_THAT(values, IsEmpty());
    slider->setPosition(1e9);
    EXPECT_THAT(values, ElementsAre(1));
    EXPECT_TRUE(part("btnDown")->disable());
    // Unlike setPosition, this moves the slider silently: the count of reported values stays at
    // one.
    slider->showShare(0.5);
    EXPECT_EQ(slider->value(), 0.5);
    EXPECT_EQ(values.size(), 1u);
}

TEST_F(SliderTest, ArrowsTrackAndWheelTakeOneStep) {
    slider->setEnableMouseWheel(true);
    slider->setRange(300, 1500); // a third of what shows is 100 of the 1200 that are hidden
    const auto scrolled = [&] { return std::round(slider->value() * 1200); };
    click(10, 330);
    EXPECT_EQ(scrolled(), 100);
    // The cursor is 300 / 1500 * 300 = 60 high and now covers y 40 to 100, so 300 hits the bare
    // track.
    click(10, 300); // the track below the cursor
    EXPECT_EQ(scrolled(), 200);
    // This point lies on the bound object, not on the slider; the wheel has to work there as well.
    move(150, 100);
    stage->input().wheel(-1);
    EXPECT_EQ(scrolled(), 300);
    stage->input().wheel(1);
    click(10, 10);
    EXPECT_EQ(scrolled(), 100);
    // With 100 of 1200 scrolled the cursor starts at y 40, which leaves y 20 to 40 as track above
    // it.
    click(10, 25); // the track above the cursor
    EXPECT_EQ(scrolled(), 0);
}

TEST_F(SliderTest, TheCursorIsDragged) {
    slider->setRange(1, 2); // 150 of 300 pixels
    Input& hand = stage->input();
    move(10, 50);
    hand.press();
    // The cursor can travel 300 - 150 = 150 pixels, so 75 down is 0.5. The x far off the slider
    // does not end the drag.
    move(300, 125);
    EXPECT_THAT(values, ElementsAre(0.5));
    move(10, -20); // out of the window: as a release
    move(10, 80);
    hand.release();
    EXPECT_EQ(values.size(), 1u);

    // With instant change off the moves are not reported one by one; this whole drag adds a single
    // value.
    slider->setInstantChange(false);
    slider->reset();
    move(10, 50);
    hand.press();
    move(10, 70), move(10, 999), move(10, 550);
    EXPECT_EQ(values.size(), 2u); // the first drag ended outside, told once more as it was
}

TEST_F(SliderTest, TheBoundObjectIsDragged) {
    slider->setRange(300, 600); // one pixel of the content is half a pixel of the cursor
    Input& hand = stage->input();
    move(150, 500);
    hand.press();
    double y = 500;
    // The content follows the mean of up to the last three moves: 10, then (10 + 20) / 2 = 15,
    // then (10 + 20 + 30) / 3 = 20, then (20 + 30 + 40) / 3 = 30.
    for (double by : {-10, -20, -30, -40}) move(150, y += by);
    hand.release();
    ASSERT_EQ(values.size(), 4u);
    double content = 0;
    std::vector<double> steps;
    for (double value : values) {
        // Each value is a share of the 300 hidden pixels; subtracting the place reached before
        // leaves the step of one move.
        steps.push_back(std::round(value * 300 - content));
        content = value * 300;
    }
    EXPECT_THAT(steps, ElementsAre(10, 15, 20, 30));
}

TEST_F(Kit, ProgressBarsShowTheirValueByWidthOrFrame) {
    auto bar = make<Progress>(skin("200x10\n  bar box 100x10"));
    bar->setProgress(Progress::MODE_WIDTH, 0, 158);
    // A value past the maximum fills the bar to its 158 pixels and no further.
    bar->setValue(200);
    EXPECT_EQ(bar->bar->width(), 158);
    bar->setPercent(0.25);
    EXPECT_EQ(bar->bar->width(), 39.5);
    auto frames = skin("200x10 frames=100\n  - box *x*");
    auto film = make<Progress>(frames);
    film->setProgress(Progress::MODE_FRAME);
    // Frames are rounded down and kept within 1 to 100: 35.7 shows frame 35, zero still shows
    // frame 1.
    for (auto [percent, frame] : {std::pair{0.357, 35}, {0.0, 1}, {2.0, 100}}) {
        film->setPercent(percent);
        EXPECT_EQ(frames->frame(), frame);
    }

    auto ladder = make<LadderProgress>(skin("100x10\n  - box *x*"));
    // The first list holds the shares shown, the second the values at which they are reached.
    // Between two bounds the share is interpolated: 200 lies halfway from 100 to 300, so it shows
    // 0.2 + 0.4 / 2 = 0.4.
    ladder->setProgress(Progress::MODE_SCALEX, {0, 0.2, 0.6, 1}, {0, 100, 300, 600});
    struct Case {
        double value, shown;
        int level;
    };
    // A value on an inner bound counts to the level above it, so 100 is already level 2. Past the
    // last bound the level is 4 and the value is held at 600.
    for (auto& c : {Case{200, 0.4, 2}, {100, 0.2, 2}, {0, 0, 0}, {700, 1, 4}}) {
        ladder->setValue(c.value);
        EXPECT_NEAR(ladder->bar->scaleX(), c.shown, 1e-9);
        EXPECT_EQ(ladder->curLevel(), c.level);
    }
    EXPECT_EQ(ladder->value(), 600);
    EXPECT_NEAR(ladder->getBarValue(400), 0.6 + 0.4 * 100 / 300, 1e-9);
    // Both bounds are 0, so interpolating would divide by zero; the bar must come out full
    // instead.
    ladder->setProgress(Progress::MODE_SCALEX, {0, 1}, {0, 0});
    ladder->setValue(0);
    EXPECT_EQ(ladder->bar->scaleX(), 1);

    auto scale = make<ScaleBar>(skin("100x10\n  bar box *x*\n  txtDesc text *x*"));
    scale->setTotal(50);
    // This bar may grow past its full size, 75 / 50 = 1.5, while a negative value is shown as 0.
    scale->setValue(75);
    EXPECT_EQ(scale->content->child("bar")->scaleX(), 1.5);
    scale->setValue(-3);
    EXPECT_EQ(scale->getChildTextFieldInstance("txtDesc")->text(), "0");

    auto column = make<ContainerV>();
    for (int height : {30, 40}) {
        auto child = make<BaseObject>();
        child->add(box(10, height));
        column->addObject(child);
    }
    column->gap = 2;
    column->refresh();
    // The second child starts at the first one's height plus the gap, 30 + 2.
    EXPECT_EQ(column->at(1)->y(), 32);
    column->clear();
    EXPECT_EQ(column->count(), 0);
}

TEST_F(Kit, LongTextsAreTruncatedWithDots) {
    auto field = make<TextField>("", TextFormat{.size = 20});
    field->setWidth(100);
    field->setHeight(24);
    // Answers "whole" when the helper reports that nothing was cut, so an untouched text can be
    // told from a shortened one.
    auto cut = [&](const std::string& text, double width) {
        field->setWidth(width);
        field->setText(text);
        return TextFieldUtil::truncateToFit(field) ? field->text() : "whole";
    };
    EXPECT_EQ(cut("短", 100), "whole");
    EXPECT_EQ(cut("", 100), "whole");
    EXPECT_EQ(cut("很长很长很长很长", 100), "很长很长...");
    EXPECT_EQ(cut("很长", 3), ""); // not even the dots fit
    // Puts the dots in first because the next line measures their width as its argument, before
    // cut changes the field. That tests the narrowest width at which they still fit.
    field->setText("...");
    EXPECT_EQ(cut("很长", field->lineWidth(0)), "...");

    field->setMultiline(true);
    field->setWordWrap(true);
    field->setWidth(100);
    field->setHeight(50);
    field->setText("一二三四五六七八九十一二三四五六");
    EXPECT_TRUE(TextFieldUtil::truncateToFit2(field));
    EXPECT_LE(field->textHeight(), 50);
    EXPECT_THAT(field->text(), testing::EndsWith("..."));

    struct Case {
        const char *text, *result;
        int length;
    };
    // The length counts characters, not UTF-8 bytes: the three-byte 中 and the four-byte emoji each
    // take one place.
    for (auto& c : {Case{"abcdef", "abc", 3}, {"ab中文", "ab中", 3}, {"ab", "ab", 3}, {"a😀b", "a😀", 2}})
        EXPECT_EQ(TextFieldUtil::getTextByLength(c.text, c.length), c.result);
}

TEST_F(Kit, CharactersLinksAndLinesOfATextAreFound) {
    auto field = make<TextField>("", TextFormat{.size = 20});
    stage->add(field);
    field->setPosition(30, 40);
    field->setMarkup("<b>ab</b><a href='event:x'>cd</a>\n&lt;ef");
    field->setWidth(200), field->setHeight(60);

    // Tags do not count as characters, so index 2 of "abcd" is the c that opens the link.
    const auto third = TextFieldUtil::characterField(field, 2);
    EXPECT_EQ(third->text(), "c");
    EXPECT_EQ(third->y(), 40);
    EXPECT_NEAR(third->x(), 30 + TextFieldUtil::measure("ab", {.size = 20, .bold = true}).x, 1);
    EXPECT_EQ(TextFieldUtil::linkAt(field, {third->x() + 3, 50}), "event:x");
    EXPECT_EQ(TextFieldUtil::linkAt(field, {32, 50}), "");
    // The line comes back as markup with its format written out, and the < has to be escaped
    // again.
    EXPECT_EQ(TextFieldUtil::lineMarkup(field, 1),
              "<font face='Microsoft Yahei' size='20' color='#000000'>&lt;ef</font>");

    const auto copy = TextFieldUtil::clone(field);
    EXPECT_EQ(copy->text(), field->text());
    EXPECT_EQ(copy->textWidth(), field->textWidth());
    // The copy is asked in its own coordinates: x + 3 less the field's 30 is x - 27, and 50 less
    // 40 is 10.
    EXPECT_EQ(copy->linkAt({third->x() - 27, 10}), "event:x");

    field->setSelection({1, 3});
    TextFieldUtil::insertAtCaret(field, "中文");
    EXPECT_EQ(field->text(), "a中文d\n<ef");
    // Wide characters weigh two: 1 + 2 + 2 + 1 = 6.
    EXPECT_EQ(TextFieldUtil::weightedLength("a中文d"), 6);
    field->setText("a中文d");
    const double middle = field->y() + field->textHeight() / 2;
    // A new size must move the field so that the vertical middle of its text stays where it was.
    TextFieldUtil::setSize(field, 30);
    EXPECT_EQ(field->y() + field->textHeight() / 2, middle);
    field->setWidth(50);
    TextFieldUtil::shrinkToFit(field);
    EXPECT_LE(field->lineWidth(0), 50);
    EXPECT_GT(field->format().size, 10);
    TextFieldUtil::fitToText(field);
    EXPECT_EQ(field->width(), field->textWidth() + 5);
}

TEST_F(Kit, GlyphsArePlacedBySpacingAndAlignment) {
    auto text = make<BitmapTextField>(skin("200x20\n  - box *x*"));
    // Ten characters on a skin 200 wide make glyphs of 20; with a spacing of -2 each starts 18
    // after the one before.
    text->setContainText("0123456789");
    text->spacing = -2;
    text->setAlign(BitmapTextField::ALIGN_LEFT);
    auto places = [&] {
        std::vector<double> all;
        for (auto& glyph : text->content->children()) all.push_back(glyph->x());
        return all;
    };
    text->setText("12");
    EXPECT_THAT(places(), ElementsAre(0, 18));
    text->setAlign(BitmapTextField::ALIGN_RIGHT);
    // The same text again is not laid out anew, so the alignment just set takes effect only with
    // the next different text.
    text->setText("12");
    EXPECT_EQ(text->content->x(), 0);
    // The x has no glyph but keeps its place, so the 2 stands at 2 * 18 = 36. The width is 3 * 20
    // - 2 * 2 = 56, and right alignment shifts the content by the rest.
    text->setText("1x2");
    EXPECT_THAT(places(), ElementsAre(0, 36));
    EXPECT_EQ(text->content->x(), 200 - 56);

    addSkin("letters", "60x20\n  texture box *x*\n  txtMask text *x*");
    auto mask = make<TextMask>(Symbols::instance().clip("letters"));
    mask->setText("a");
    // Written behind the mask's back, so that a needless second write of "a" would show.
    mask->txtMask->setText("changed");
    mask->setText("a"); // the same: not written again
    EXPECT_EQ(mask->txtMask->text(), "changed");
    EXPECT_EQ(mask->texture->mask(), mask->txtMask);
}

} // namespace
} // namespace qm
