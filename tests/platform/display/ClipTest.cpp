/*
 * Checks clips that run through frames, buttons that change pictures, and tweens. Nothing here
 * moves by itself: stage->frame() takes a playing clip one frame further and lets the tweens catch
 * up with the clock. The tween tests step that clock by hand, so that positions can be worked out
 * exactly.
 */
#include "platform/display/tree/Clip.h"
#include "platform/display/input/Input.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/StateButton.h"
#include "platform/display/tree/Tween.h"
#include "platform/loop/Clock.h"

#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;

struct ClipTest : testing::Test {
    Ref<Stage> stage = make<Stage>(100, 100);
    Ref<Clip> clip = make<Clip>(4);
    Ref<Sprite> ground = make<Sprite>(), over = make<Sprite>(), label = make<Sprite>();
    ClipTest() {
        // The numbers are the first and last frame of each child: ground stands on frame 1 alone,
        // over on 2 to 4, label on all four.
        clip->place(ground, 1, 1);
        clip->place(over, 2, 4);
        clip->place(label, 1, 4, {{.frame = 1, .x = 0}, {.frame = 3, .x = 20}});
        stage->add(clip);
    }
};

TEST_F(ClipTest, PlaysOneFrameAStageFrameInALoop) {
    std::vector<int> reached;
    for (int frame : {1, 3}) clip->atFrame(frame, [&reached, frame] { reached.push_back(frame); });
    clip->play();
    for (int i = 0; i < 6; ++i) stage->frame();
    EXPECT_EQ(clip->frame(), 3);
    // Six steps from frame 1 go 2, 3, 4, 1, 2, 3; the action on frame 1 runs only when the loop
    // comes back to it.
    EXPECT_THAT(reached, ElementsAre(3, 1, 3));
    clip->leaveParent();
    stage->frame();
    EXPECT_EQ(clip->frame(), 3);
    clip->show(99);
    EXPECT_EQ(clip->frame(), 4);
    stage->add(clip);
    stage->frame();
    // The clip no longer plays, or it would have gone on from 4 to 1.
    EXPECT_EQ(clip->frame(), 4);
}

TEST_F(ClipTest, ChildrenStandOnTheirFramesInOrderAndMoveEvenly) {
    EXPECT_THAT(clip->children(), ElementsAre(ground, label));
    clip->show(2);
    EXPECT_THAT(clip->children(), ElementsAre(over, label));
    // Halfway between x 0 on frame 1 and x 20 on frame 3.
    EXPECT_EQ(label->x(), 10);
    clip->show(1);
    EXPECT_THAT(clip->children(), ElementsAre(ground, label));
}

TEST_F(ClipTest, FramesLeaveAloneWhatCodeHasMovedOrWrapped) {
    label->setX(77);
    clip->show(3);
    // The frame's own x would be 20; a position set by code wins.
    EXPECT_EQ(label->x(), 77);

    auto component = make<Sprite>(); // takes the child's place and holds it
    clip->addAt(component, clip->indexOf(over));
    component->add(over);
    // over has no place on frame 1, but it now belongs to component, so the clip leaves it there
    // and keeps component as well.
    clip->show(1);
    EXPECT_THAT(clip->children(), ElementsAre(ground, component, label));
    EXPECT_EQ(over->parent(), component);
}

TEST(StateButton, ShowsItsPicturesByThePointerAndIsHitByTheHitPicture) {
    auto stage = make<Stage>(100, 100);
    auto picture = [](double width) {
        auto sprite = make<Sprite>();
        sprite->graphics().fill(0);
        sprite->graphics().rect({0, 0, width, 10});
        return sprite;
    };
    auto button = make<StateButton>(picture(10), picture(20), picture(30), picture(50));
    stage->add(button);
    int clicks = 0;
    button->addEventListener("click", [&] { ++clicks; });
    Input& input = stage->input();
    // Each picture has its own width, so the button's width tells which one shows: 10 at rest, 20
    // under the pointer, 30 pressed.
    std::vector<double> widths{button->width()};
    auto after = [&](auto act) {
        act();
        widths.push_back(button->width());
    };
    after([&] { input.move({45, 5}); }); // on the hit picture alone
    after([&] { input.press(); });
    after([&] { input.release(); });
    after([&] { input.move({90, 90}); });
    EXPECT_THAT(widths, ElementsAre(10, 20, 30, 20, 10));
    EXPECT_EQ(clicks, 1);
    // Without a hit picture the button can't be hit, even on the picture it shows.
    button->setHit({});
    input.move({5, 5});
    EXPECT_EQ(button->width(), 10);
}

struct TweenTest : testing::Test {
    StepClock clock;
    Ref<Stage> stage = make<Stage>(100, 100);
    Ref<Sprite> toast = make<Sprite>(); // on no tree
    int done = 0;
    TweenOptions options(double delay = 0) {
        return {.ease = Ease::even, .delay = delay, .done = [this] { ++done; }};
    }
    void pass(int64_t ms) {
        clock.advance(ms);
        stage->frame();
    }
};

TEST_F(TweenTest, StartsFromWhereTheObjectIsAfterTheDelay) {
    Tween::to(toast, 1, {.x = 100}, options(0.5));
    toast->setX(50);
    pass(400);
    EXPECT_EQ(toast->x(), 50);
    pass(600);
    // At 1000 ms half of the run after the delay is over: 50 + (100 - 50) / 2.
    EXPECT_EQ(toast->x(), 75);
    pass(5000);
    EXPECT_EQ(toast->x(), 100);
    EXPECT_EQ(done, 1);
}

TEST_F(TweenTest, ANewOneEndsTheOldOnesUnlessToldOtherwise) {
    Tween::to(toast, 1, {.x = 100}, options());
    Tween::to(toast, 1, {.y = 100}, options());
    pass(1000);
    // The second tween ended the first before it moved x, and the first one's done wasn't called.
    EXPECT_EQ(toast->x(), 0);
    EXPECT_EQ(done, 1);
    Tween::setDefaultOverwrite(Overwrite::none);
    Tween::to(toast, 1, {.x = 100}, options());
    Tween::to(toast, 1, {.alpha = 0}, options());
    pass(1000);
    EXPECT_EQ(toast->x(), 100);
    EXPECT_EQ(done, 3);
}

TEST_F(TweenTest, StoppedSilentlyOrFinishedOnce) {
    Tween::to(toast, 1, {.x = 100}, options());
    pass(500);
    Tween::stop(toast);
    pass(1000);
    EXPECT_EQ(toast->x(), 50);
    EXPECT_EQ(done, 0);
    Tween::to(toast, 1, {.x = 100}, {.done = [this] {
                  ++done;
                  // finish() calls done, which calls finish() again; the tween must already count
                  // as over, or this wouldn't end.
                  Tween::finish(toast);
              }});
    Tween::finish(toast);
    pass(2000);
    EXPECT_EQ(toast->x(), 100);
    EXPECT_EQ(done, 1);
}
} // namespace
