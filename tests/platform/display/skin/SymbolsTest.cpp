/*
 * Describes skins in short texts, bundles them with a style and checks the clips and bitmaps that
 * the shared Symbols instance makes of them. A test loads its bundle, asks for a symbol by name
 * and compares where its parts are, how they look and what they do from frame to frame. Symbols
 * can be used as soon as load returns, while the answer to its callback comes with a later turn of
 * the loop. The last tests feed it faulty and boundless skins, which must not harm the rest.
 */
#include "platform/display/skin/Symbols.h"
#include "platform/display/tree/TextField.h"
#include "platform/gpu/Bitmap.h"
#include "platform/loop/EventLoop.h"

#include <gmock/gmock.h>

using namespace std::string_literals;
using testing::ElementsAre;

namespace {

constexpr std::string_view style = R"(
colour ink 101010
colour grey 808080
colour main ff8000
size small 10
size body 20 leading=4
text ink body
kind input inset=6
)";

struct Skins : testing::Test {
    /// Loads a bundle of skins: name and text.
    void load(std::string_view key, std::vector<std::pair<std::string, std::string>> skins) {
        SymbolMap symbols{{"style", make<ByteArray>(style)}};
        // A skin named "style" takes the place of the default one put in above, which the last
        // test makes use of.
        for (auto& [name, text] : skins) symbols[name] = make<ByteArray>(std::string_view(text));
        Symbols::instance().load(key, Bundle::write(symbols), [](bool) {});
    }
    Ref<Clip> make1(std::string text) {
        // Loading again under the same key replaces the earlier "it", so a test can go through
        // many skins in a loop.
        load("test", {{"it", "symbol it " + text}});
        return Symbols::instance().clip("it");
    }
    /// "name@x,y wxh" of each named child, inside ones in brackets.
    static std::string places(const Sprite& sprite) {
        std::string all;
        for (auto& child : sprite.children()) {
            if (child->name.empty()) continue;
            if (!all.empty()) all += ' ';
            // The cast drops fractions, so 2.9 would show as 2.
            auto number = [](double d) { return std::to_string(static_cast<int>(d)); };
            all += child->name + "@" + number(child->x()) + "," + number(child->y()) + " " + number(child->width()) +
                   "x" + number(child->height());
            // Goes into sprites at any depth, but adds brackets only where there are named
            // children. Those of a box on its own would just be noise in the expected strings.
            if (auto inside = child.as<Sprite>())
                if (std::string names = places(*inside); !names.empty()) all += "(" + names + ")";
        }
        return all;
    }
};

} // namespace

TEST_F(Skins, PartsAreLaidOutInRowsColumnsAndAtCoordinates) {
    // In the grid, a1 is at 1 + 20 + 3 = 24 and a2, on the next line, at 1 + 10 + 5 = 16. The
    // column at "c,-10" is 3 * 10 + 2 * 4 + 2 * 1 = 40 high, so it starts at 90 - 10 - 40 = 40 and
    // its first box, after the padding, at 41.
    struct Case {
        std::string skin, places;
    };
    // A star takes the room that is left. In the second case the padding leaves 90 of 100; two
    // boxes take 30 and three gaps 30, so b and the stretching gap get 15 each. Negative
    // coordinates count from the far edge: 100 - 10 - 4 = 86. Parts of an unnamed row are children
    // of the clip itself, so their places are in its coordinates, while those of the named row
    // "all" are relative to that row.
    for (auto& [skin, expected] : std::vector<Case>{
             {"100x50\n  a box 10x5\n  b box @-4,-6 10x5\n  c box @c,c 20x10\n  d box @10,20 *x*",
              "a@0,0 10x5 b@86,39 10x5 c@40,20 20x10 d@10,20 90x30"},
             {"100x50\n  - row pad=5 gap=10\n    a box 20x10\n    b box *x*\n    - gap *x\n    c box 10x20",
              "a@5,20 20x10 b@35,5 15x40 c@85,15 10x20"},
             {"100x90\n  - column pad=5,10 gap=2\n    a box 20x10\n    b box *x*\n    c box @0,0 5x5", // out of the row
              "a@5,10 20x10 b@5,22 90x58 c@0,0 5x5"},
             {"100x90\n  - column @c,-10 gap=4 pad=1\n    a0..2 box 20x10",
              "a0@40,41 20x10 a1@40,55 20x10 a2@40,69 20x10"},
             {"100x90\n  a1..0 box 2x2\n  b0..0 box 3x3", "a1@0,0 2x2 a0@0,0 2x2 b0@0,0 3x3"},
             {"100x90\n  - grid n=2 gap=3,5 @1,1\n    a0..2 box 20x10", "a0@1,1 20x10 a1@24,1 20x10 a2@1,16 20x10"},
             {"100x90\n  all row @2,2 gap=3\n    a box 20x10\n    b box 10x20",
              "all@2,2 33x20(a@0,5 20x10 b@23,0 10x20)"},
             {"100x90\n  - box @10,10 50x50 fill=ink\n    a box @5,5 10x10", "a@15,15 10x10"},
             {"100x90\n  t text @10,0 *x* \"ab\"\n  u text \"一二\"", "t@10,35 90x24 u@0,2 40x24"},
         })
        EXPECT_EQ(places(*make1(skin)), expected) << skin;
}

TEST_F(Skins, PiecesAreLaidOutAnewAtTheSizeAskedFor) {
    // The skin "wide" takes over the parts of "frame" and adds its own. In the part c, n=3
    // overrides the default of 2, which makes $last 2 and gives three items, while $name becomes
    // "c".
    load("test",
         {{"frame", "symbol frame 40x30 frames=2\n"
                    "  left box 5x*\n  right box @-0,0 5x*\n  title text @5,0 center \"$text\" if=text"},
          {"wide", "symbol wide from=frame 60x n=2\n  item0..$last box 4x4\n  $name box 1x1 if=loud unless=quiet"},
          {"it", "symbol it 200x100\n  a frame\n  b frame @0,40 100x50 \"x\"\n  c wide @0,0 n=3 loud"}});
    auto it = Symbols::instance().clip("it");
    EXPECT_EQ(it->child<Clip>("a")->frames(), 2);
    // No text is given to this one, so its title is left out.
    EXPECT_EQ(places(*it->child<Clip>("a")), "left@0,0 5x30 right@35,0 5x30");
    // The part is 100 wide instead of 40, so the right edge moves to 100 - 5. A dot in the name
    // leads to a child of a child.
    EXPECT_EQ(it->child("b.right")->x(), 95);
    EXPECT_EQ(it->child<TextField>("b.title")->text(), "x");
    EXPECT_EQ(places(*it->child<Clip>("c")),
              "left@0,0 5x30 right@55,0 5x30 item0@0,0 4x4 item1@0,0 4x4 item2@0,0 4x4 c@0,0 1x1");
}

TEST_F(Skins, AHiddenPieceKeepsItsParts) {
    load("test", {{"button", "symbol button 40x30\n  label text $words"},
                  {"it", "symbol it 9x9\n  a button hidden small \"x\""}});
    const auto it = Symbols::instance().clip("it");
    EXPECT_FALSE(it->child("a")->visible());
    // The label takes up the words given to the piece. Were "hidden" passed on with them, showing
    // the piece later would leave its label out of sight.
    EXPECT_TRUE(it->child("a.label")->visible());
}

TEST_F(Skins, PartsAppearAndMoveOnTheirFrames) {
    auto it = make1("100x100 frames=4\n"
                    "  a box 10x10 on=2..3\n  b box 10x10\n    at 3 @0,-10 alpha=0.5 20x\n  t text 50x \"x\"");
    auto b = it->child("b"), t = it->child("t");
    EXPECT_FALSE(it->child("a"));
    // Frame 2 lies halfway between b's first state and the one at frame 3, so each value is the
    // mean: y of 0 and -10, alpha of 1 and 0.5, width of 10 and 20.
    it->show(2);
    EXPECT_TRUE(it->child("a"));
    EXPECT_EQ(it->indexOf(it->child("a")), 0) << "below what follows it in the skin";
    EXPECT_EQ(b->y(), -5);
    EXPECT_EQ(b->alpha(), 0.75);
    EXPECT_EQ(b->width(), 15);
    it->show(4);
    EXPECT_FALSE(it->child("a"));
    // The parts that stay are the same objects on each frame, so a reference taken earlier still
    // holds.
    EXPECT_EQ(it->child("b"), b);
    EXPECT_EQ(it->child("t"), t);
    // Going back has to undo the changes as well, not just add those of later frames.
    it->show(1);
    EXPECT_EQ(b->y(), 0);
    EXPECT_EQ(b->alpha(), 1);
}

TEST_F(Skins, TextPartsHaveTheirFormatAndLimits) {
    auto it = make1("400x400\n  a text small grey right \"a\"\n  b area 100x80 center \"一二三四五六\"\n"
                    "  c input @0,200 100x36 max=5 allowed=0-9");
    auto a = it->child<TextField>("a"), b = it->child<TextField>("b"), c = it->child<TextField>("c");
    EXPECT_EQ(a->format().size, 10);
    EXPECT_EQ(a->format().colour, 0x808080u);
    // Without a width of its own the text grows, and it keeps the edge it is aligned to.
    EXPECT_EQ(a->autoSize(), AutoSize::right);
    EXPECT_FALSE(a->editable());
    // Five characters of 20 fit into 100, so the sixth starts a second line, and two lines of 24
    // make 48.
    EXPECT_EQ(b->lines(), 2);
    EXPECT_EQ(b->textHeight(), 48);
    EXPECT_TRUE(c->editable());
    EXPECT_EQ(c->maxChars(), 5);
    EXPECT_EQ(c->height(), 36);
}

TEST_F(Skins, PicturesAreDrawnForEachNameAndState) {
    // Two pixels, red and green.
    constexpr std::string_view hex =
        "89504e470d0a1a0a0000000d49484452000000020000000108020000007b40e8dd0000000f4944415478da63f8cfc0c0f09f010007ff01"
        "ffb80435e00000000049454e44ae426082";
    std::string png;
    // Two hex digits make one byte.
    for (size_t i = 0; i < hex.size(); i += 2)
        png += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    // The text is loaded under both names in the braces, and the place of the name picks the frame
    // of the lamp: Up gives frame 1, Over frame 2. The lamp covers the box below it.
    std::string states = "bitmap b{Up,Over} 4x4\n  - box *x* fill=ink unless=x\n  - lamp *x*";
    std::string frames = "bitmap r{Won,Lost} 4x4 frames=2\n  - box *x* fill=main on=1\n  - box *x* fill=grey on=2";
    load("test", {{"png", png},
                  {"rWon", frames},
                  {"rLost", frames},
                  {"lamp", "symbol lamp 4x4 frames=2\n  - box fill=main on=1\n  - box fill=grey on=2"},
                  {"bUp", states},
                  {"bOver", states},
                  {"it", "symbol it 40x20\n  a png @4,4 20x10\n  b bOver 8x8"}});
    Symbols& symbols = Symbols::instance();
    // Pixels hold alpha in the top byte, then red, green and blue.
    EXPECT_EQ(symbols.bitmap("png")->pixel(1, 0), 0xFF00FF00u);
    EXPECT_EQ(symbols.make("png")->kind(), DisplayKind::picture);
    EXPECT_EQ(symbols.bitmap("bUp")->pixel(2, 2), 0xFFFF8000u);
    EXPECT_EQ(symbols.bitmap("bOver")->pixel(2, 2), 0xFF808080u);

    EXPECT_EQ(symbols.bitmap("rWon")->pixel(2, 2), 0xFFFF8000u);
    EXPECT_EQ(symbols.bitmap("rLost")->pixel(2, 2), 0xFF808080u);

    auto first = symbols.bitmap("bUp");
    first->setPixel(2, 2, 0);
    EXPECT_EQ(symbols.bitmap("bUp")->pixel(2, 2), 0xFFFF8000u) << "each call gives its own";
    // A symbol can be drawn into a bitmap too. The two pixels are stretched over 20x10 from 4,4,
    // so red reaches to x 14 and green from there to 24.
    auto it = symbols.bitmap("it");
    EXPECT_EQ(it->pixel(5, 8), 0xFFFF0000u);
    EXPECT_EQ(it->pixel(22, 8), 0xFF00FF00u);
    EXPECT_EQ(it->pixel(2, 2), 0xFF808080u);
}

TEST_F(Skins, LoadsAndUnloads) {
    Symbols& symbols = Symbols::instance();
    std::vector<bool> answers;
    symbols.load("bad", make<ByteArray>(std::string_view("no bundle")), [&](bool whole) { answers.push_back(whole); });
    // An empty bundle is whole, unlike one that can't be read.
    symbols.load("empty", Bundle::write({}), [&](bool whole) { answers.push_back(whole); });
    EXPECT_TRUE(answers.empty()) << "not inside the call";
    // Turns the loop until it has nothing left to do; the answers come in the order of the loads.
    while (EventLoop::current().turn()) {}
    EXPECT_THAT(answers, ElementsAre(false, true));

    load("one", {{"film", "symbol film 10x10 frames=3 play\n  a box"}, {"data", "raw"}});
    auto film = symbols.clip("film");
    EXPECT_NE(film, symbols.clip("film"));
    EXPECT_TRUE(film->playing());
    EXPECT_EQ(symbols.bytes("data")->toString(), "raw");
    // Bytes that are no skin can be had as they are but make no display object.
    EXPECT_FALSE(symbols.make("data"));
    EXPECT_FALSE(symbols.make("absent"));
    EXPECT_FALSE(symbols.bitmap("absent"));
    EXPECT_THAT(missingChildren("film", {"a", "b"}), ElementsAre("b"));

    symbols.unload("one");
    // Unloading stops the clips already made but leaves them their parts.
    EXPECT_FALSE(film->playing());
    EXPECT_TRUE(film->child("a"));
    EXPECT_FALSE(symbols.has("film"));
}

TEST_F(Skins, FaultsLeaveTheRestStanding) {
    // Part a names an unknown skin, c contains itself, d has an unknown colour and e has
    // coordinates that are no numbers. None of this may cost the sound part b, and d still
    // appears.
    load("test",
         {{"it", "symbol it 100x100\n  a nothing 10x10\n  b box 10x10\n  c self\n  d box fill=pink\n  e box @a,b 2x2"},
          {"self", "symbol self 10x10\n  - self"},
          {"broken", "symbol broken 10x10\n     a box"}});
    auto it = Symbols::instance().clip("it");
    EXPECT_TRUE(it->child("b"));
    EXPECT_TRUE(it->child("d"));
    EXPECT_FALSE(Symbols::instance().clip("broken"));
}

TEST_F(Skins, SkinsThatNeedTooMuchMemoryAreRefused) {
    std::string deep = "symbol it 9x9";
    // Each row is indented two spaces more than the last, which nests 199 of them.
    for (int i = 1; i < 200; ++i) deep += "\n" + std::string(2 * i, ' ') + "- row";
    // Each skin grows in another way. The first has a thousand copies of itself in each copy, the
    // next two lengthen their text or words five to seven times per level, then comes a huge count
    // of tiny pieces, and last mere depth.
    for (const std::string& skin : {
             "symbol it 9x9\n  a0..999 it"s,                                    // 1000 in each of 1000 ...
             "symbol it 9x9\n  a it \"$text$text$text$text$text$text$text.\""s, // as letters
             "symbol it 9x9\n  a it $words $words $words $words $words b c"s,
             "symbol it 9x1e9\n  a repeat 9x99999999999 of=dot"s,
             deep,
         }) {
        load("test", {{"it", skin}, {"dot", "symbol dot 1x0.001"}});
        Ref<Clip> it = Symbols::instance().clip("it");
        // No clip at all and a clip without parts both count as refused.
        EXPECT_TRUE(!it || it->count() == 0) << skin.substr(0, 60);
    }
    load("test", {{"it", "bitmap it 99999999999999999999x5\n  - box"}, {"style", "no style"}});
    // A size beyond reason gives an empty bitmap, not a null one. The missing style must do no
    // harm either.
    EXPECT_TRUE(Symbols::instance().bitmap("it")->empty());
}
