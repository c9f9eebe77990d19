/*
 * Puts the guide pages on a stage and waits until their waiting text has gone and a picture is
 * their first child. A server thread runs beside them, and the fixture derives the address of the
 * pages from the resource host's setting before a guide is made.
 */
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/Stage.h"
#include "platform/services/Settings.h"
#include "startup/PluginGuides.h"
#include "tests/startup/ServerThread.h"

#include <cstdlib>
#include <gtest/gtest.h>

namespace qm {
namespace {

/// What stands in for the game where it can't run, with the pages that the resource server holds.
struct Guides : testing::Test {
    Guides() { Settings::set("loader.resbackup", Settings::text("resource.host").value() + "/mobile/tempResource/"); }
    void shows(const Ref<PluginGuide>& guide, const std::string& name) {
        stage->add(guide);
        driver.gone("txtWait", 60'000);
        EXPECT_TRUE(guide->at(0).as<Picture>());
        // Without SHOTS in the environment no picture is written, and the checks stay the same.
        if (const char* folder = std::getenv("SHOTS")) driver.shot(std::string(folder) + "/" + name + ".png");
    }

    ServerThread server;
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage};
};

TEST_F(Guides, TellHowToGetAnotherRuntime) {
    const auto guide = make<PluginUpdateGuide>();
    // Has to be on the stage before its "pl" can be waited for; shows() then adds the same object
    // again.
    stage->add(guide);
    driver.wait("pl", 60'000);
    shows(guide, "guide-update");
}

TEST_F(Guides, TellHowToSwitchTheHardwareOn) { shows(make<PluginSetGuide>(), "guide-hardware"); }

} // namespace
} // namespace qm
