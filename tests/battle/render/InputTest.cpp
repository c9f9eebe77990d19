// Fingers on the screen, as the logic worker hears of them.
#include "battle/render/model/QMRenderPlayer.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "tests/battle/render/PlayedBattle.h"

using namespace qm;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

/// The stage is 1000 wide: fingers below 500 hold the stick.
struct Fingers : PlayedBattle {
    // Each test starts inside a running battle; the first next() in a test takes away what was
    // left to send before its own input.
    Fingers() { begin(); }
};

} // namespace

TEST_F(Fingers, TheStickHoldsTheKeysOfItsDirection) {
    next();
    // The offsets are measured from where the finger went down, and the rows build on each other,
    // so their order matters. Directions count clockwise from 0 for up. (20, -40) leans 27 degrees
    // but still counts as straight up, and (10, -20) is so close to the start that no direction is
    // left.
    const struct {
        double x, y;
        // Only changes are sent, "+" for pressed and "-" for released: going from up to up and
        // right adds 68 and leaves 87 held, then plain right releases 87.
        std::vector<std::string> keys;
        int32_t direction;
    } ways[] = {
        {20, -40, {"87+"}, 0},         {30, -30, {"68+"}, 1}, {60, 0, {"87-"}, 2},
        {40, 40, {"83+"}, 3},          {0, 50, {"68-"}, 4},   {-40, 40, {"65+"}, 5},
        {-40, -40, {"83-", "87+"}, 7}, {-60, 10, {"87-"}, 6}, {10, -20, {"65-"}, -1},
    };
    down(1, 200, 300);
    for (const auto& way : ways) {
        SCOPED_TRACE(testing::Message() << way.x << " " << way.y);
        move(1, 200 + way.x, 300 + way.y);
        EXPECT_EQ(next().keys, way.keys);
        EXPECT_EQ(info().curDirection, way.direction);
    }
    // Pressed and released within one step: both events must be sent, in this order, though the
    // finger is already gone when the step is made.
    move(1, 200, 200);
    up(1, 200, 200);
    EXPECT_THAT(next().keys, ElementsAre("87+", "87-"));
    // A lifted finger has a value of its own, different from the -1 of a finger resting near its
    // starting point.
    EXPECT_EQ(info().curDirection, QMBattleInfoManager::LEFT_NO_TOUCHED);
}

TEST_F(Fingers, ATapFiresOnceAndADoubleTapAsLongAsItLasts) {
    next();
    down(1, 700, 200);
    // Short enough for a tap; further down 300 is too long.
    clock.advance(100);
    move(1, 710, 205); // trembles
    up(1, 710, 205);
    clock.advance(30);
    EXPECT_THAT(next().keys, ElementsAre("1+", "1-"));

    // Comes soon after the tap, so it counts as the second half of a double tap: the key goes down
    // at once and stays down until the finger is lifted.
    down(1, 700, 200);
    EXPECT_THAT(next().keys, ElementsAre("1+"));
    move(1, 800, 200);
    const Heard turned = next();
    EXPECT_THAT(turned.keys, IsEmpty());
    EXPECT_THAT(turned.looks, ElementsAre(Pair(5, 0))) << "a shooter turns, too";
    up(1, 800, 200);
    EXPECT_THAT(next().keys, ElementsAre("1-"));

    // Long enough that the next touch is not taken as another double tap, which would fire at
    // once.
    clock.advance(400);
    down(1, 700, 200);
    clock.advance(300);
    up(1, 700, 200);
    EXPECT_THAT(next().keys, IsEmpty()) << "rested too long for a tap";
}

TEST_F(Fingers, TurnsAreSmoothedFromStepToStep) {
    next();
    down(1, 600, 200);
    move(1, 640, 200);
    // 5 percent of 40 is 2; in the other tests a first move of 100 gives 5.
    EXPECT_THAT(next().looks, ElementsAre(Pair(2, 0))) << "the first move counts little";
    move(1, 690, 200);
    EXPECT_THAT(next().looks, ElementsAre(Pair(30, 0))); // 0.6 * 50 + 0.4 * 2
    move(1, 700, 205);
    // The older share is the previous step's own move and not its smoothed result: 0.6 * 10 + 0.4
    // * 50 = 26. The 5 downwards is dropped.
    EXPECT_THAT(next().looks, ElementsAre(Pair(26, 0))) << "nearly level is level";
    move(1, 710, 215);
    // The dropped 5 is not made up for later: downwards it is 0.6 * 10 + 0.4 * 0 = 6, sideways 0.6
    // * 10 + 0.4 * 10 = 10.
    EXPECT_THAT(next().looks, ElementsAre(Pair(10, 6)));
    // With no move the turning stops at once and does not fade out with the older share.
    EXPECT_THAT(next().looks, ElementsAre(Pair(0, 0)));
}

TEST_F(Fingers, OnlyTheFirstFingerOfEachHalfCounts) {
    next();
    // Finger 3 lands in the same half as finger 1, which already holds the stick, so its move
    // below must do nothing.
    down(1, 200, 300), down(2, 700, 300), down(3, 250, 300);
    move(3, 250, 200);
    EXPECT_THAT(next().keys, IsEmpty());
    move(1, 200, 200), move(2, 800, 300);
    const Heard heard = next();
    EXPECT_THAT(heard.keys, ElementsAre("87+"));
    EXPECT_THAT(heard.looks, ElementsAre(Pair(5, 0)));
}

TEST_F(Fingers, ButtonsSendTheirKeysUnlessSomethingIsOpen) {
    next();
    QMBattleIOManager& io = *render().ioManager;
    auto press = [&](const char* key) { io.handleInput(key, true), io.handleInput(key, false); };
    press("ml"), press("mr"), press("82");
    EXPECT_THAT(next().keys, ElementsAre("1+", "1-", "2+", "2-", "82+", "82-"));

    io.chatOpen();
    press("ml"), press("82");
    // With the chat open a new press of 82 is held back, but its release still passes, so a key
    // held when the panel opened does not stay down in the logic worker.
    EXPECT_THAT(next().keys, ElementsAre("1+", "1-", "82-"));
    io.handleInput("27", true);
    EXPECT_FALSE(render().uiManager->isShowEsc()) << "closed the chat only";

    // The first 27 was used up by the chat, so it takes a second one to open the menu.
    io.handleInput("27", true);
    EXPECT_TRUE(render().uiManager->isShowEsc());
    press("82");
    down(1, 200, 300), move(1, 200, 200);
    const Heard blocked = next();
    EXPECT_THAT(blocked.keys, ElementsAre("82-"));
    EXPECT_THAT(blocked.looks, IsEmpty());
    // Closes the menu again, so that the next check sees the rename view alone.
    io.handleInput("27", true);

    io.showRenameView(true);
    press("82");
    // Stricter than the chat and the menu: here not even the release is sent.
    EXPECT_THAT(next().keys, IsEmpty());
}

TEST_F(Fingers, PacksAreChosenByLivingHumansOnly) {
    QMBattleIOManager& io = *render().ioManager;
    auto chosen = [&] {
        io.handleInput("66", true); // opens the choice
        io.handleInput("51", true);
        pass();
        int32_t pack = 0;
        while (const Ref<LogicCmdBundle> sent = bundle()) {
            // Each step is answered with its frame; otherwise the limit on steps sent ahead would
            // soon hold back the bundle with the choice.
            frame(sent->sync);
            for (const Ref<LogicCtrlCmd>& cmd : sent->ctrlCmds.items())
                if (const auto data = cmd->data.as<ChgWpPackData>()) pack = data->packIndex;
        }
        return pack;
    };
    EXPECT_EQ(chosen(), 0) << "dead";
    // The conditions are changed one at a time, and the one case that succeeds sits between the
    // refusals, so each refusal has a single cause.
    info().localPlayer->hp = 100;
    info().localPlayer->characterType = 1;
    EXPECT_EQ(chosen(), 3);
    info().localPlayer->characterType = 2;
    EXPECT_EQ(chosen(), 0) << "infected";
    info().localPlayer->characterType = 1;
    info().battleType = QMBattleInfoManager::BATTLE_CHALLENGE;
    EXPECT_EQ(chosen(), 0) << "the stage has chosen the weapons";
}

TEST_F(Fingers, TheBackKeyEndsNothing) {
    // A result of false means that a listener prevented the key's default action; the ordinary key
    // below shows the contrast.
    EXPECT_FALSE(stage->input().keyDown(Keys::BACK)) << "prevented";
    EXPECT_TRUE(stage->input().keyDown(65));
}

// --- A mouse -----------------------------------------------------------------------------------------------------

namespace {
struct Mouse : PlayedBattle {
    Mouse() {
        QMBattleIOManager::s().hasKeys = true;
        // Turns are scaled by (setting + 10) / (initial setting + 10). With 50 on both sides the
        // factor is 1, so the tests can compare turns directly with mouse moves.
        settings->xAxis = settings->yAxis = 50;
        // A copy, so that a test can change settings while the initial values stay as the
        // reference.
        model<ToolProxy>()->initData = settings->clone();
        model<ToolProxy>()->initData->xAxis = model<ToolProxy>()->initData->yAxis = 50;
        begin();
        next();
    }
    // Reports a movement while the position stays the same, as a locked pointer does.
    void by(double dx, double dy) { stage->input().move(stage->input().position(), {dx, dy}); }
    bool isLocked() {
        // A step has to run first, because the lock is brought in line with the open panels during
        // a step.
        next();
        return stage->pointerLocked;
    }
};
} // namespace

TEST_F(Mouse, TurnsTheViewByAsMuchAsItMoves) {
    by(3, 1), by(4, 0);
    EXPECT_THAT(next().looks, ElementsAre(Pair(7, 1))) << "neither small moves nor slants are lost";
    EXPECT_THAT(next().looks, ElementsAre(Pair(0, 0)));

    // Compares running totals after every step, so nothing may be lost, held over to a later step
    // or smoothed: after 150 and two pauses, -6 must bring the total to 144 at once.
    int moved = 0, turned = 0;
    for (const int dx : {150, 0, 0, -6, 0, 1, 0, 1, 300, -300, -2, 0, 1}) { // flicks, pauses, corrections
        by(dx, 0);
        moved += dx;
        for (const auto& [x, y] : next().looks) turned += x;
        EXPECT_EQ(turned, moved) << "after " << dx;
    }

    // The factor becomes 120 / 60 = 2 for x only, so a move of (10, 10) turns by (20, 10).
    settings->xAxis = 110; // (110 + 10) / (50 + 10)
    next();
    by(10, 10);
    EXPECT_THAT(next().looks, ElementsAre(Pair(20, 10)));
}

TEST_F(Mouse, IsDistinguishedFromFingers) {
    by(3, 1);
    EXPECT_TRUE(next().byMouse);
    down(1, 700, 200);
    move(1, 800, 200), move(1, 900, 200);
    EXPECT_FALSE(next().byMouse);
    // Lifting the finger first matters: the mouse move after it must count as the mouse's again.
    up(1, 900, 200);
    by(3, 1);
    EXPECT_TRUE(next().byMouse);
}

TEST_F(Mouse, IsReleasedWhileAPanelIsOpen) {
    QMBattleIOManager& io = *render().ioManager;
    auto press = [&](const char* key) { io.handleInput(key, true), io.handleInput(key, false); };
    // Each case has to undo itself completely, because all of them run in the same battle and the
    // next one starts from a locked pointer.
    const struct {
        const char* what;
        std::function<void()> open, close;
    } cases[] = {
        {"the escape menu", [&] { press("27"); }, [&] { press("27"); }},
        {"the chat", [&] { io.chatOpen(); }, [&] { io.chatClose(); }},
        {"packs", [&] { io.setPackageOpen(true); }, [&] { io.packageClose(); }},
        {"another name", [&] { io.showRenameView(true); }, [&] { io.showRenameView(false); }},
        {"another life", [&] { render().uiManager->showRebornTip(); }, [&] { render().uiManager->disposeRebornTip(); }},
    };
    EXPECT_TRUE(isLocked());
    for (const auto& one : cases) {
        one.open();
        EXPECT_FALSE(isLocked()) << one.what;
        EXPECT_TRUE(stage->cursorVisible) << one.what;
        one.close();
        EXPECT_TRUE(isLocked()) << "after " << one.what;
    }

    stage->dispatchEvent("deactivate");
    EXPECT_FALSE(isLocked());
    stage->input().move({500, 200});
    // This click only takes the pointer back, so neither its press nor its release may reach the
    // logic worker.
    stage->input().press(), stage->input().release();
    EXPECT_THAT(next().keys, IsEmpty()) << "the click that comes back is no shot";
    EXPECT_TRUE(isLocked());

    render().battleQuit();
    // Checked without a further step: quitting itself must free the pointer.
    EXPECT_FALSE(stage->pointerLocked);
}
