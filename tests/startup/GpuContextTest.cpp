/*
 * Starts the program on scripted driver texts and checks the render mode, the constrained flag and
 * whether the game or the guide page comes up. The script goes to GpuStage, the program is made on
 * a stage, and the stepped clock is moved on before the results are read from the singletons. A
 * second suite takes the device away from a running program and checks what is renewed and what
 * stays.
 */
#include "hub/PreLoader.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Stage.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/gpu/GpuStage.h"
#include "platform/loop/Clock.h"
#include "startup/PluginGuides.h"
#include "startup/Quillmere.h"

#include <gtest/gtest.h>

namespace qm {
namespace {

constexpr const char *OPENGL = "OpenGL Mesa", *DIRECTX = "DirectX9Ex (Direct blitting)", *SOFTWARE = "Software",
                     *SWITCHED_OFF = "Software Hw_Disabled=UserDisabled";

/// What the drivers say to the full and to the reduced profile, and what comes of it.
struct Outcome {
    std::vector<std::string> drivers;
    int32_t renderMode, isConstrained;
    bool starts = true;
};

struct GpuContext : testing::TestWithParam<Outcome> {
    StepClock clock;
    Ref<Stage> stage = make<Stage>(1280, 720);
    Ref<Quillmere> program;

    void start(const std::vector<std::string>& drivers) {
        PreLoader::s().PLATFORM = 1;
        GpuStage::instance().scriptDrivers(drivers);
        program = make<Quillmere>(stage);
        clock.advance(100);
    }
    /// How often the models were made: the facade's own are replaced each time.
    static Ref<Proxy> models() { return ApplicationFacade::getInstance().retrieveProxy("RoomProxy"); }
    bool showsGuide() const {
        // Looks at the stage's direct children, so a guide nested deeper would not be found.
        for (const auto& child : stage->children())
            if (child.as<PluginSetGuide>()) return true;
        return false;
    }
};

TEST_P(GpuContext, DecidesHowTheGameIsDrawn) {
    const Outcome& expected = GetParam();
    start(expected.drivers);
    EXPECT_EQ(QMGameEngine::s().renderMode, expected.renderMode);
    EXPECT_EQ(QMGameEngine::s().isConstrained, expected.isConstrained);
    // The context in use must be the one asked for last: for {DIRECTX, OPENGL} that is the OpenGL
    // one.
    EXPECT_EQ(GpuStage::instance().context()->driverText(), expected.drivers.back());
    EXPECT_EQ(static_cast<bool>(models()), expected.starts);
    EXPECT_EQ(showsGuide(), !expected.starts);
}
INSTANTIATE_TEST_SUITE_P(, GpuContext,
                         testing::Values(Outcome{{OPENGL}, 2, 1}, Outcome{{DIRECTX, OPENGL}, 4, 1},
                                         Outcome{{DIRECTX, DIRECTX}, 3, 1}, Outcome{{DIRECTX, SOFTWARE}, 5, 2},
                                         Outcome{{SOFTWARE, OPENGL}, 4, 2}, Outcome{{SOFTWARE, DIRECTX}, 3, 2},
                                         Outcome{{SOFTWARE, SOFTWARE}, 5, 2},
                                         Outcome{{SOFTWARE, SWITCHED_OFF}, 5, 0, false},
                                         Outcome{{DIRECTX, SWITCHED_OFF}, 1, 1, false}));

// A suite of its own, since its test runs once without a parameter; GetParam() must not be called
// in it.
struct LostContext : GpuContext {};

TEST_F(LostContext, RefreshesTheModeAndStartsNothingTwice) {
    start({OPENGL});
    // Reads the flag and clears it, so that finding it set again below can only come from the
    // renewed context.
    EXPECT_TRUE(std::exchange(stage->wantsFullScreen, false));
    const Ref<Proxy> before = models();
    std::string ran;
    Function<void()> second = [&] { ran += "second "; }, third = [&] { ran += "third "; };
    // Removes the second handler while the handlers are being run, and the third is registered
    // twice below. The expected "first third " shows that the removal takes effect at once and
    // that a duplicate runs once.
    QMGameEngine::registerGpuContextInitSucHandler([&] {
        ran += "first ";
        QMGameEngine::removeGpuContextInitSucHandler(second);
    });
    for (const auto& f : {second, third, third}) QMGameEngine::registerGpuContextInitSucHandler(f);

    GpuStage::instance().scriptDrivers({DIRECTX});
    GpuDevice::instance().lose();
    clock.advance(100);
    EXPECT_EQ(ran, "first third ");
    EXPECT_TRUE(stage->wantsFullScreen);
    EXPECT_EQ(QMGameEngine::s().renderMode, 1);
    // The same object as before: a second start would have replaced the proxy.
    EXPECT_EQ(models(), before);
}

} // namespace
} // namespace qm
