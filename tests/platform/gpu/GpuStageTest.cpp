/*
 * Follows the one GpuStage from the request for a context to the picture on the screen. A request
 * is answered on a later turn of the event loop, with an event for success or error. The context
 * draws into a back picture, present makes it the shown one, and compose paints that through Quads
 * at the stage's place and size. Each creation adds its driver's text to a list, so the list also
 * tells how many contexts there were.
 */
#include "platform/gpu/GpuStage.h"

#include "platform/gpu/Quads.h"
#include "platform/gpu/Texture.h"
#include "platform/loop/EventLoop.h"

#include "Pictures.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

class GpuStageTest : public testing::Test {
protected:
    GpuStageTest() {
        stage.addEventListener(GpuStage::CONTEXT_CREATED, [this] { heard.push_back(stage.context()->driverText()); });
    }
    // Paints the stage into a new, transparent target, so whatever the stage does not cover reads
    // as 00000000.
    std::string shown() {
        Ref<Target> target = make<Target>(3, 2);
        Quads::Into into(GpuDevice::instance().quads(), target);
        stage.compose(GpuDevice::instance().quads());
        return rows(*target);
    }
    GpuStage& stage = GpuStage::instance();
    EventLoop& loop = EventLoop::current();
    std::vector<std::string> heard;
};

TEST_F(GpuStageTest, CreatesOnALaterTurn) {
    stage.requestContext("baseline");
    EXPECT_TRUE(heard.empty());
    EXPECT_FALSE(stage.context());
    loop.turn();
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_TRUE(heard[0].starts_with("OpenGL ")) << heard[0];
}

TEST(GpuStageWithoutGpu, ReportsAnError) {
    GTEST_FLAG_SET(death_test_style, "threadsafe"); // in a process of its own, which has no window yet
    auto ask = [](const char* driver) {
        for (const char* name : {"SDL_VIDEODRIVER", "DISPLAY", "WAYLAND_DISPLAY"}) unsetenv(name);
        if (driver) setenv("SDL_VIDEODRIVER", driver, 1);
        EventLoop loop;
        GpuStage& stage = GpuStage::instance();
        // Exit code 7 can come only from this listener, and the last argument of EXPECT_EXIT is
        // matched against what the process wrote to stderr. Without an error the function returns
        // and the test fails.
        stage.addEventListener(GpuStage::ERROR, [] { std::_Exit(7); });
        stage.requestContext("baseline");
        loop.turn();
    };
    EXPECT_EXIT(ask("dummy"), testing::ExitedWithCode(7), "OpenGL");
    EXPECT_EXIT(ask(nullptr), testing::ExitedWithCode(7), "no display");
}

TEST_F(GpuStageTest, ReportsScriptedDriversThroughDisposalAndLoss) {
    stage.scriptDrivers({"Software", "Other", "OpenGL x"});
    stage.requestContext("baseline");
    loop.turn();
    Ref<GpuContext> first = stage.context();
    first->dispose();
    EXPECT_FALSE(stage.context());
    // With the context disposed, a loss must not create another. It would use up "Other" too early
    // and leave a fourth entry in the list.
    GpuDevice::instance().lose(); // nothing was asked for
    loop.turn();
    stage.requestContext("baselineConstrained");
    loop.turn();
    // Disposing the old context again must leave the current one alone. Otherwise the loss would
    // find nothing to replace, and no context would come back without a request.
    first->dispose(); // no longer the stage's
    GpuDevice::instance().lose();
    EXPECT_FALSE(stage.context());
    loop.turn();
    EXPECT_TRUE(stage.context());
    EXPECT_THAT(heard, ElementsAre("Software", "Other", "OpenGL x"));
}

TEST_F(GpuStageTest, ShowsOnlyWhatWasPresented) {
    stage.requestContext("baseline");
    loop.turn();
    Ref<GpuContext> context = stage.context();
    std::string empty = "00000000 00000000 00000000\n00000000 00000000 00000000\n";
    EXPECT_EQ(shown(), empty);
    context->configureBackBuffer(2, 1);
    EXPECT_EQ(shown(), "ff000000 ff000000 00000000\n00000000 00000000 00000000\n");

    context->backPicture()->clear(0xFFFF0000);
    // Configuring the same size again keeps what was drawn: the red appears as soon as it is
    // presented.
    context->configureBackBuffer(2, 1);
    EXPECT_EQ(shown(), "ff000000 ff000000 00000000\n00000000 00000000 00000000\n");
    context->present();
    stage.x = 1;
    stage.y = 1;
    std::string red = "00000000 00000000 00000000\n00000000 ffff0000 ffff0000\n";
    EXPECT_EQ(shown(), red);

    // A larger picture leaves the last one standing until it is presented.
    context->configureBackBuffer(3, 2);
    context->setScissorRectangle(1, 1, 1, 1);
    context->clear();
    EXPECT_EQ(shown(), red);
    // The picture presented last is 2 by 1 pixels and is stretched over the 3 by 2 of the stage,
    // while the new black one still waits for present.
    stage.x = stage.y = 0;
    stage.width = 3;
    stage.height = 2;
    EXPECT_EQ(shown(), "ffff0000 ffff0000 ffff0000\nffff0000 ffff0000 ffff0000\n") << "it fills the new size";
    context->present();
    EXPECT_EQ(shown(), "ff000000 ff000000 ff000000\nff000000 ff000000 ff000000\n");
    stage.visible = false;
    EXPECT_EQ(shown(), empty);
}

TEST_F(GpuStageTest, CoversATargetOfItsSizeAsItWouldBeDrawn) {
    stage.requestContext("baseline");
    loop.turn();
    stage.context()->configureBackBuffer(3, 2);
    Quads& quads = GpuDevice::instance().quads();
    {
        Quads::Into into(quads, stage.context()->backPicture());
        quads.add(make<Texture>(Bitmap(1, 1, false, 0xFFFF0000)), Quad::of({0, 0, 1, 1}));
    }
    stage.context()->present();
    const Ref<Target> target = make<Target>(3, 2), larger = make<Target>(4, 2);
    // Covering works only if the picture fills the target exactly. A target one pixel wider is
    // refused, and so is a stage that has moved by one; when it succeeds, the pixels must equal
    // those that compose paints.
    EXPECT_TRUE(stage.cover(*target));
    EXPECT_EQ(rows(*target), "ffff0000 ff000000 ff000000\nff000000 ff000000 ff000000\n");
    EXPECT_EQ(rows(*target), shown());
    EXPECT_FALSE(stage.cover(*larger));
    stage.x = 1;
    EXPECT_FALSE(stage.cover(*target));
}
