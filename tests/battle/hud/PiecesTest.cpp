// What the HUD's items are made with: classes, digits, letters, bars.
#include "battle/render/hud/BitmapButton.h"
#include "battle/render/hud/BitmapText.h"
#include "battle/render/hud/LadderProgressBar2.h"
#include "battle/render/hud/SimpleTouch.h"
#include "battle/render/manager/OverlayBitmapTextManager.h"
#include "battle/render/manager/OverlayUIItems.h"
#include "platform/core/Errors.h"
#include "platform/core/Text.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/Sprite2D.h"

#include <gtest/gtest.h>

namespace qm {
namespace {

TEST(HudPieces, EachKindOfBattleHasItsItems) {
    // Columns are the item, the room's kind, the battle's kind and the class expected. Both
    // numbers matter: with the room's kind 3, battle 0 gives the race list and battle 9 another
    // one.
    const struct {
        const char* item;
        int32_t fightType, battleType;
        const char* expected;
    } cases[] = {
        {"Bottom", 0, 0, "Bottom"},
        {"Bottom", 2, 8, "EvilBottom"},
        {"Bottom", 0, 14, "BianyiBottom"},
        {"Bottom", 0, 6, "SurvivalBottom"},
        {"Bottom", 5, 11, "Bottom"},
        {"PlayerList", 2, 8, "LadderPlayerList"}, // the room's kind goes first
        {"PlayerList", 4, 0, "TeamBattlePlayerList"},
        {"PlayerList", 3, 0, "RaceAdversarialPlayerList"},
        {"PlayerList", 3, 9, "GerenPlayerList"},
        {"PlayerList", 5, -4, "ChallengePlayerList"},
        {"AimCross", 0, 3, "AimCross"}, // the scope is an item of its own
        {"Radar", -1, 2, "BombRadar"},
    };
    for (const auto& c : cases) {
        const Ref<IOverlayUIItem> item = OverlayUIItems::make(c.item, c.fightType, c.battleType);
        ASSERT_TRUE(item) << c.item;
        // `typeid` needs the object itself: applied to a reference of a polymorphic type it names
        // the class that was really made, while on the `Ref` it would name the pointer.
        const IOverlayUIItem& made = *item;
        const std::string name = typeid(made).name();
        const std::string expected = std::string(c.expected) + "View3D2";
        // GCC and Clang write a class name after its length, as in "13BottomView3D2". Searching
        // with the length keeps "17EvilBottomView3D2" from passing as a plain Bottom, which a
        // search for the name alone would allow.
        EXPECT_NE(name.find(std::to_string(expected.size()) + expected), std::string::npos) << name;
    }
    for (const std::string_view name : OverlayUIItems::names()) EXPECT_TRUE(OverlayUIItems::make(name, 0, 0)) << name;
}

// An item of its own, to reach the number writing and the quad batch that items share. Each
// picture is 10 by 20 pixels, so the expected rectangles can be worked out by counting characters.
struct Digits : OverlayUIItem {
    explicit Digits(int count) {
        for (int i = 0; i < count; ++i) images.push_back(::make<Image2D>(::make<Texture2D>(::make<Texture>(10, 20))));
    }
    /// Where they lie, and what the operation gives.
    std::pair<Rect, double> write(const std::string& text, Align align) {
        // Emptied first, so the content measured below belongs to this text alone.
        _quadBatch->reset();
        const double width = addImageNumber(100, 0, text, images, align);
        return {_quadBatch->content(), width};
    }
    Images images;
    using Side = Align;
};

TEST(HudPieces, NumbersAreWrittenWithPictures) {
    const auto ten = ::make<Digits>(10), eleven = ::make<Digits>(11);
    using Side = Digits::Side;
    // Two digits are 20 wide. Centred on 100 they begin at 90, to the right they end at 100 and so
    // begin at 80, to the left they begin at 100.
    EXPECT_EQ(ten->write("42", Side::center), std::pair(Rect(90, 0, 20, 20), 20.0));
    EXPECT_EQ(ten->write("42", Side::right), std::pair(Rect(80, 0, 20, 20), 20.0));
    EXPECT_EQ(ten->write("/42", Side::left), std::pair(Rect(100, 0, 20, 20), 20.0)) << "there is no slash";
    // The eleventh picture is the slash, which makes three characters and a width of 30. With ten
    // pictures the slash takes no room at all.
    EXPECT_EQ(eleven->write("/42", Side::left), std::pair(Rect(100, 0, 30, 20), 30.0));
    EXPECT_EQ(ten->write("武", Side::left).second, 0);
}

TEST(HudPieces, TextsAreMeasuredImmediately) {
    // Neither text is handed to the cache, so the width has to be known from `setText` alone,
    // before anything is drawn.
    const auto text = ::make<BitmapText>(), large = ::make<BitmapText>(28);
    text->setText("武器 a");
    large->setText("武器 a");
    EXPECT_GT(text->width(), 30);
    EXPECT_NEAR(large->width(), 2 * text->width(), 0.01);
    EXPECT_NEAR(large->height(), 40, 0.01);
    text->resetText();
    EXPECT_EQ(text->width(), 0);
}

// Consecutive Chinese characters from U+4E00 on, each a single UTF-16 unit. Different numbers give
// different letters, so texts from separate ranges share no place in the cache.
std::string letters(int from, int count) {
    std::string text;
    for (int i = from; i < from + count; ++i) text += fromUtf16(std::u16string(1, static_cast<char16_t>(0x4E00 + i)));
    return text;
}

TEST(HudPieces, LettersInUseStayInTheFullTextCache) {
    OverlayBitmapTextManager& cache = OverlayBitmapTextManager::instance();
    const std::string font = TextFormat().font;
    // Asking takes a place for a letter that has none, and throws when no place can be freed. The
    // coordinates are copied, so they can be compared after the cache has changed.
    auto placeOf = [&](int letter) {
        const auto& location = cache.getCharPointInBitmap(letters(letter, 1), font);
        return std::pair(location.x, location.y);
    };
    const auto kept = ::make<BitmapText>(), other = ::make<BitmapText>();
    kept->setText(letters(0, 100));
    cache.addText(kept);
    cache.addText(other);
    const auto first = placeOf(0);
    // Fifteen texts bring 750 new letters besides the 100 kept ones, more than there are places.
    // Those no longer in use have to give way, and letter 0 must keep its place.
    for (int from = 100; from < 850; from += 50) other->setText(letters(from, 50));
    EXPECT_EQ(placeOf(0), first);
    // A letter that comes into use after the cache has counted those in use must not be replaced, either.
    const auto late = placeOf(700);
    kept->setText(letters(0, 100) + letters(700, 1));
    for (int from = 850; from < 1550; from += 50) other->setText(letters(from, 50));
    EXPECT_EQ(placeOf(0), first);
    EXPECT_EQ(placeOf(700), late);

    // Clears the other text, so that the 800 letters of the kept one alone leave no place to free.
    other->setText("");
    kept->setText(letters(0, 800));
    EXPECT_THROW(placeOf(5000), Error) << "all places are needed";
    // Setting a text without places does not throw as the direct question does: its letters are
    // left out and the width stays 0.
    other->setText(letters(5000, 3));
    EXPECT_EQ(other->width(), 0);
    cache.dispose();
    // After `dispose` the question no longer throws, and gives the origin.
    EXPECT_EQ(placeOf(5000), std::pair(0, 0));
}

TEST(HudPieces, ABarClimbsThroughItsLevels) {
    const auto picture = ::make<Image2D>(::make<Texture2D>(::make<Texture>(10, 10)));
    LadderProgressBar2 bar(picture);
    // Widths and values are paired stops, with straight lines between them. The value 200 lies
    // halfway from 100 to 300, so the width is 81 + (179 - 81) / 2 = 130.
    bar.setProgress(LadderProgressBar2::Mode::width, {0, 81, 179, 295}, {0, 100, 300, 600});
    const struct {
        double value, width, held;
        // The level counts the stops at or below the value given: 50 gives 1, 100 gives 2 and 600
        // gives 4. The value held is cut to the range from 0 to 600, and -5 has level 0.
        int32_t level;
    } cases[] = {{200, 130, 200, 2}, {100, 81, 100, 2},  {50, 40.5, 50, 1},
                 {-5, 0, 0, 0},      {600, 295, 600, 4}, {900, 295, 600, 4}};
    for (const auto& c : cases) {
        bar.setValue(c.value);
        EXPECT_NEAR(picture->width(), c.width, 1e-6) << c.value;
        EXPECT_EQ(bar.value(), c.held);
        EXPECT_EQ(bar.curLevel(), c.level) << c.value;
    }
}

TEST(HudPieces, AButtonTakesTouchesOnlyWhileItWorks) {
    const auto texture = ::make<Texture2D>(::make<Texture>(100, 100));
    EXPECT_THROW(::make<BitmapButton>(Ref<Texture2D>()), ArgumentError);
    const auto button = ::make<BitmapButton>(texture);
    // The touch is made without settings, which is enough here because the button sends no key.
    auto touch = ::make<SimpleTouch>(Ref<ToolConfig>());
    auto looks = [&] { return button->displayObjectContainer()->outline(); };
    touch->phase = "began";
    button->setEnabled(false);
    // A disabled button leaves `isDown` alone, so the touch stays free for others.
    button->onTouch(*touch);
    EXPECT_FALSE(touch->isDown);
    button->setEnabled(true);
    button->onTouch(*touch);
    EXPECT_TRUE(touch->isDown);
    // Pressed, it shrinks to nine tenths: 100 becomes 90, with 5 free on either side.
    EXPECT_NEAR(looks().x, 5, 1e-9) << "smaller, around its middle";
    EXPECT_NEAR(looks().width, 90, 1e-9);
    touch->phase = "ended";
    button->onTouch(*touch);
    EXPECT_EQ(looks(), Rect(0, 0, 100, 100));

    button->setText("一个很长很长的按钮名字");
    // A caption wider than the button would widen the outline, so 100 shows that it was made to
    // fit.
    EXPECT_NEAR(looks().width, 100, 1e-3) << "the caption fits in";
}

} // namespace
} // namespace qm
