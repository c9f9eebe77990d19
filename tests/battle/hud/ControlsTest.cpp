// Fingers on the HUD's controls, as the logic worker hears of them.
#include "battle/render/hud/KillInformationListView3D2.h"
#include "battle/render/hud/OverlayUIItem.h"
#include "battle/render/hud/PlayerListView3D2.h"
#include "battle/render/hud/SimpleTouch.h"
#include "battle/render/hud/TacticsMapView3D2.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Sprite2D.h"
#include "tests/battle/render/PlayedBattle.h"

namespace qm {
namespace {

/// A stage of half the design's size: 960 by 540 for 1920 by 1080.
struct Controls : PlayedBattle {
    // The key codes set here come back in the expected lists, with "+" for a key that goes down
    // and "-" for one that goes up. The codes 1 to 4 in those lists are not set here.
    Controls() {
        stage->resize(960, 540);
        settings->reloadBullets = key("82"), settings->defuseBomb = key("69"), settings->jump = key("32");
        settings->squat = key("17"), settings->discardWeapon = key("71"), settings->skill = key("70");
        hud().start(stage);
    }
    void enter(int32_t battleType = 0) {
        begin(BattleInitData::INIT_BATTLE, battleType);
        render().onResize();
        hud().resize(); // there is no GPU: nobody tells it
        next();
    }
    static OverlayUIManager& hud() { return OverlayUIManager::instance(); }

    using Keys = std::vector<std::string>;
    /// Through these points of the design.
    Keys swipe(std::vector<Point> way, int64_t ms = 100) {
        // Points are written in the design's units, but a touch arrives in pixels of the stage,
        // which is half as large, hence the halving. The way must hold at least one point.
        down(1, way.front().x / 2, way.front().y / 2);
        clock.advance(ms);
        // The clock stands still during the moves, so `ms` is the time before the first of them.
        // The first point is sent again as a move; for a tap it is the only one and covers no
        // distance.
        for (const Point& to : way) move(1, to.x / 2, to.y / 2);
        up(1, way.back().x / 2, way.back().y / 2);
        return next().keys;
    }
    Keys tap(Point at, int64_t ms = 100) { return swipe({at}, ms); }
    /// In the small steps that a screen reports.
    static std::vector<Point> slowly(Point from, double dx, double dy) {
        std::vector<Point> way;
        // Both ends are included, which makes 21 points: 100 down becomes steps of 5.
        for (int i = 0; i <= 20; ++i) way.push_back(from + Point{dx * i / 20, dy * i / 20});
        return way;
    }
};

constexpr Point RELOAD{370, 990}, POSE{1830, 540}, WEAPON{1365, 1000}, SPECIAL{1260, 820};

TEST_F(Controls, AShortTouchReloads) {
    enter();
    EXPECT_EQ(tap(RELOAD, 300), Keys{"82+"});
    EXPECT_EQ(tap(RELOAD, 800), Keys{});
}

TEST_F(Controls, InABombBattleTheSameButtonDefuses) {
    enter(QMBattleInfoManager::BATTLE_BOMB);
    // The defusing key goes down with the finger and up with it. Reloading can only be told at the
    // end, when the touch proves short: 300 ms adds "82+", 3000 ms does not.
    EXPECT_EQ(tap(RELOAD, 300), (Keys{"69+", "69-", "82+"}));
    EXPECT_EQ(tap(RELOAD, 3000), (Keys{"69+", "69-"}));
}

TEST_F(Controls, ASwipeHoldsJumpOrSquatAndATapStaysDown) {
    enter();
    // Going up by 80 holds jump. Coming back is itself a way of 80 downwards, so it lets go of
    // jump and holds squat, although the finger is only where it began. Lifting it ends the squat.
    EXPECT_EQ(swipe({POSE, POSE + Point{0, -80}, POSE}), (Keys{"32+", "32-", "17+", "17-"}));
    EXPECT_EQ(swipe(slowly(POSE, 0, 100)), (Keys{"17+", "17-"}));
    EXPECT_EQ(swipe({POSE, POSE + Point{0, 40}}), Keys{"17+"}) << "too short for a swipe: a tap";
    // The same tap means down or up depending on the state of the renderer, which the test has to
    // set itself since no logic worker answers "17+".
    render().isSquat = true;
    EXPECT_EQ(tap(POSE), Keys{"17-"});
    EXPECT_EQ(tap(POSE + Point{0, -150}), Keys{}) << "on an arrow";
}

TEST_F(Controls, TheStripChangesTheWeaponOrDropsIt) {
    enter();
    // One touch changes the weapon once: the first row goes on far to the left after "3+" and
    // still gives no "4+". A touch that first went upwards is spent, and does not count as a tap
    // when it returns to its start.
    const struct {
        const char* what;
        std::vector<Point> way;
        Keys keys;
    } touches[] = {
        {"to the right, and on", {WEAPON, WEAPON + Point{80, 0}, WEAPON + Point{-200, 0}}, {"3+"}},
        {"to the left", {WEAPON, WEAPON + Point{-80, 0}}, {"4+"}},
        {"slowly", slowly(WEAPON, -100, 20), {"4+"}},
        {"upwards first", {WEAPON, WEAPON + Point{10, -80}, WEAPON}, {}},
        {"a tap on the middle", {WEAPON}, {"71+"}},
        {"a tap beside it", {WEAPON + Point{-250, 0}}, {}},
    };
    for (const auto& touch : touches) EXPECT_EQ(swipe(touch.way), touch.keys) << touch.what;
}

TEST_F(Controls, AButtonSoonAfterAShotLetsGoOfTheTrigger) {
    enter();
    // No `next()` stands between the two touches, so the list below holds the keys of both. The
    // trigger's "1-" comes only after the button's "2+", and before the finger leaves the button.
    down(1, 600, 250), up(1, 600, 250);
    EXPECT_EQ(tap(SPECIAL), (Keys{"1+", "2+", "1-", "2-"}));
}

TEST_F(Controls, TheSpecialActionLastsAsLongAsTheFinger) {
    enter();
    down(1, SPECIAL.x / 2, SPECIAL.y / 2);
    EXPECT_EQ(next().keys, Keys{"2+"});
    // The finger slides off the button to the middle of the screen. That gives no key, and the
    // release out there still reaches the button where the touch began.
    move(1, 600, 100);
    EXPECT_EQ(next().keys, Keys{});
    up(1, 600, 100);
    EXPECT_EQ(next().keys, Keys{"2-"});
}

TEST_F(Controls, ButtonsAtTheTopOpenAndClose) {
    enter();
    constexpr Point map{1670, 70}, list{1500, 70};
    // Both start hidden, so the first round of taps opens them and the second closes them.
    hud().tacticsMap()->hide();
    hud().playerList()->hide();
    for (const bool isOpen : {true, false}) {
        tap(map);
        tap(list);
        EXPECT_EQ(hud().tacticsMap()->isShow(), isOpen);
        EXPECT_EQ(hud().playerList()->isShow(), isOpen);
    }
}

TEST_F(Controls, TheInfectedHaveNoWeapons) {
    enter(QMBattleInfoManager::BATTLE_EVIL);
    // With 2 the reload button is dead, and a touch on the weapon strip counts as one on the open
    // screen. Changing to 1 brings the controls back within the same battle.
    hud().changeTo(2);
    EXPECT_EQ(tap(RELOAD), Keys{});
    EXPECT_EQ(tap(WEAPON), (Keys{"1+", "1-"})) << "a shot";
    hud().changeTo(1);
    // Takes away what has gathered so far, so that the last list holds the reload alone.
    next();
    clock.advance(1000);
    EXPECT_EQ(tap(RELOAD), Keys{"82+"});
}

TEST_F(Controls, OtherItemsMoveAsideAtTheFirstTouch) {
    QMBattleIOManager::s().hasKeys = true;
    enter();
    // Distance of the kill list from the upper right corner, in the design's units. Zero in both
    // means that it sits in the corner.
    const auto covered = [] {
        const Ref<Sprite2D> kills = hud().killInformationList()->displayObjectContainer();
        return Point{OverlayConstants::s().VIEW_X - kills->x, kills->y};
    };
    EXPECT_EQ(covered(), Point{});
    stage->input().move({500, 250});
    stage->input().press(), stage->input().release();
    EXPECT_EQ(covered(), Point{}) << "a mouse";
    down(1, 500, 250);
    EXPECT_EQ(covered(), (Point{180, 155}));
}

/// The control that a touch began on hears of its end, even when the input device has lost the touch.
TEST_F(Controls, ALostTouchEndsWhenTheNextBegins) {
    enter();
    auto touch = make<SimpleTouch>(settings);
    touch->ID = 1;
    touch->phase = "began";
    touch->globalX = SPECIAL.x / 2, touch->globalY = SPECIAL.y / 2;
    hud().hitTestRight(*touch);
    EXPECT_TRUE(touch->isDown);
    // The touch was given in pixels of the stage and is turned into the design's units when a
    // control takes it: 630 becomes 1260. The one in the middle, which no control takes, keeps its
    // 750.
    EXPECT_EQ(touch->globalX, SPECIAL.x);

    // The same object plays a second finger, so `isDown` is cleared by hand. No "ended" was sent
    // for finger 1; the arrival of finger 2 alone has to bring the "2-".
    touch->ID = 2;
    touch->isDown = false;
    touch->globalX = 750, touch->globalY = 200;
    hud().hitTestRight(*touch);
    EXPECT_FALSE(touch->isDown) << "in the middle";
    EXPECT_EQ(touch->globalX, 750);
    EXPECT_EQ(next().keys, (Keys{"2+", "2-"}));
}

} // namespace
} // namespace qm
