// What the HUD shows for a while, as the player sees it.
#include "battle/render/hud/AimCrossView3D2.h"
#include "battle/render/hud/BottomView3D2.h"
#include "battle/render/hud/ProgressBarView3D2.h"
#include "HudStage.h"

namespace qm {
namespace {

// Looks for colours in parts of the picture instead of comparing whole pictures, so a test can say
// when something appears and when it goes.
struct HudTimes : HudStage {
    using Colour = bool (*)(int r, int g, int b);
    // The tests compare channels with each other rather than with fixed colours, since items are
    // blended with the ground and smoothed at their edges. They can overlap: 200, 100, 50 is both
    // red and golden.
    static bool green(int r, int g, int b) { return g > r + 40 && g > b + 20; }
    static bool red(int r, int g, int b) { return r > g + 60 && r > b + 60; }
    static bool golden(int r, int g, int b) { return r > b + 80 && g > b + 40; }
    static bool white(int r, int g, int b) { return r > 200 && g > 200 && b > 200; }

    /// How many columns of that part of the design show the colour.
    int columns(const Rect& part, Colour colour) {
        const Bitmap now = picture();
        // From the design's units to pixels: at a height of 720 the factor is 2/3, so a part 300
        // wide has 200 columns. The limits in the tests are in these pixels.
        const double scale = now.height() / double(OverlayConstants::s().VIEW_Y);
        int count = 0;
        for (int x = toInt32(part.x * scale); x < toInt32(part.right() * scale); ++x) {
            bool found = false;
            // One pixel is enough for a column, so the result tells how wide something is and not
            // how high.
            for (int y = toInt32(part.y * scale); y < toInt32(part.bottom() * scale) && !found; ++y) {
                const uint32_t pixel = now.pixel(x, y);
                found = colour(pixel >> 16 & 0xFF, pixel >> 8 & 0xFF, pixel & 0xFF);
            }
            count += found;
        }
        return count;
    }
    void wait(int64_t ms) {
        // Passes the time in steps of at most 100 ms, so the HUD is updated on the way as in a
        // game: 250 becomes 100, 100 and 50.
        for (; ms > 0; ms -= 100) step(std::min<int64_t>(ms, 100));
    }
};

TEST_F(HudTimes, TheCountDownFillsAndEnds) {
    enter();
    ProgressBarView3D2& bar = *hud().progressBar();
    constexpr Rect below{700, 895, 300, 30}, middle{700, 530, 300, 20};
    auto filled = [&](const Rect& place) {
        // A column counts once for each colour found in it, so the sum can exceed the part's
        // width. It serves for comparison and not as an exact length.
        return columns(place, green) + columns(place, red) + columns(place, golden);
    };
    bar.startCountDown(ProgressBarView3D2::REBORN, 10);
    wait(1000);
    const int tenth = filled(below);
    wait(1000);
    const int fifth = filled(below);
    EXPECT_GT(tenth, 10);
    EXPECT_NEAR(fifth, 2 * tenth, 16) << "the bar's end is slanted";
    // Hiding does not stop the countdown. By the next look 3.1 of the 10 seconds have passed, so
    // more is filled than at 2 seconds; the 7 seconds after that carry it past the end, where it
    // hides itself.
    bar.hide();
    wait(1000);
    EXPECT_EQ(filled(below), 0);
    bar.show();
    wait(100);
    EXPECT_GT(filled(below), fifth) << "it has gone on unseen";
    wait(7000);
    EXPECT_FALSE(bar.isShow());

    // Another kind of countdown has its bar in another place, so the part below must stay empty.
    bar.startCountDown(ProgressBarView3D2::BOMB, 3);
    wait(1500);
    EXPECT_GT(filled(middle), 50);
    EXPECT_EQ(filled(below), 0);
}

TEST_F(HudTimes, AHitShowsOnTheCrossForAMoment) {
    enter();
    constexpr Rect middle{900, 480, 120, 120};
    AimCrossView3D2& cross = *hud().aimCross();
    wait(100);
    EXPECT_EQ(columns(middle, green), 0) << "hidden at first";
    cross.setImage();
    cross.show();
    cross.setStatus(1);
    wait(300);
    EXPECT_GT(columns(middle, red), 20);
    // A second hit while the first still shows. Red is there 400 ms after it, which is 700 after
    // the first, and gone at 600.
    cross.setStatus(1);
    wait(400);
    EXPECT_GT(columns(middle, red), 20);
    wait(200);
    EXPECT_EQ(columns(middle, red), 0);
    const int narrow = columns(middle, green);
    cross.setSize(30);
    wait(100);
    EXPECT_GT(columns(middle, green), narrow) << "longer bars";
}

TEST_F(HudTimes, KillsLeaveMarksAndAnIconThatGoes) {
    enter();
    constexpr Rect icon{900, 820, 120, 80}, marks{560, 980, 470, 36};
    hud().updateKillIcon(BottomView3D2::KILL_COUNT, false, 9);
    for (int i = 0; i < 3; ++i) hud().bottom()->addKillCount("Ada", "Bo", "");
    hud().bottom()->addKillCount("Ada", "Ada", ""); // no kill
    // Being killed leaves no mark for Ada either. The count of eleven at the end is made of the 3
    // kills above and the 8 below alone.
    hud().bottom()->addKillCount("Bo", "Ada", "");
    // The icon is still there after 2.5 seconds and gone after 3. The marks have no such end.
    wait(2500);
    EXPECT_GT(columns(icon, white), 10);
    const int three = columns(marks, white);
    EXPECT_GT(three, 20);
    wait(500);
    EXPECT_EQ(columns(icon, white), 0);
    for (int i = 0; i < 8; ++i) hud().bottom()->addKillCount("Ada", "Bo", "");
    wait(100);
    EXPECT_LT(columns(marks, white), three) << "eleven: a mark for ten and one";
}

TEST_F(HudTimes, TheCurrentThrowableIsHighlighted) {
    enter();
    constexpr Rect left{1716, 940, 90, 70}, right{1806, 940, 90, 70};
    // The last number names the current throwable, and the highlight moves with it between the two
    // places. Each place is 90 wide in the design, which is 60 columns here.
    hud().updateAmmoWeapon(801, 803, 0, 803);
    wait(100);
    EXPECT_GT(columns(right, golden), 40);
    EXPECT_LT(columns(left, golden), 30);
    hud().updateAmmoWeapon(801, 803, 0, 801);
    wait(100);
    EXPECT_GT(columns(left, golden), 40);
    EXPECT_LT(columns(right, golden), 30);
    hud().updateAmmoWeapon(801, 0, 0, 0);
    wait(100);
    EXPECT_LT(columns(left, golden) + columns(right, golden), 40) << "it stands alone";
}

TEST_F(HudTimes, ASkillCoolsDownAndIsAButton) {
    settings->skill = key("70");
    enter(QMBattleInfoManager::BATTLE_EVIL);
    constexpr Rect icon{1740, 820, 130, 130};
    hud().changeTo(3);
    hud().addEvilSkill("SpeedUp", 20);
    // A name that is not known must not disturb the skill added before it.
    hud().addEvilSkill("nobody knows it", 1);
    wait(100);
    EXPECT_LT(columns(icon, golden), 12);
    // Golden columns appear only once the cooldown runs: fewer than 12 before, and over 60 of the
    // 86 a second later.
    hud().startCoolDown(1);
    wait(1000);
    EXPECT_GT(columns(icon, golden), 60);

    // Drops the keys gathered so far, so the next list holds this touch alone.
    next();
    // The stage is 1280 by 720 here, so a point of the design is divided by 1.5 and not by 2. The
    // finger is lifted far from the icon, and the skill's key still goes up.
    down(1, 1790 / 1.5, 880 / 1.5);
    EXPECT_EQ(next().keys, std::vector<std::string>{"70+"});
    up(1, 600, 100);
    EXPECT_EQ(next().keys, std::vector<std::string>{"70-"});
    hud().changeTo(1);
    wait(100);
    EXPECT_LT(columns(icon, golden), 12);
}

} // namespace
} // namespace qm
