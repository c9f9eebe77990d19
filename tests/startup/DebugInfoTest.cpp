/*
 * Puts questions to QMDebugInfo directly and then through the console on a stage, with some of the
 * values they report set beforehand so that the answers are known.
 */
#include "hub/QMDebugInfo.h"

#include "battle/protocol/QMThreadProxy.h"
#include "hub/QMGameEngine.h"
#include "loading/Mesh3DLoadThread.h"
#include "platform/display/input/Input.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Clock.h"

#include <gtest/gtest.h>

namespace qm {
namespace {

TEST(DebugInfo, AnswersQuestionsAndLeavesOrdinaryLinesAlone) {
    QMThreadProxy::instance().startRenderThread();
    QMGameEngine::s().lastRtt = 42;
    Mesh3DLoadThread::instance().toBeLoadedMesh3Ds = {"7", "12"};
    // Stands for no answer at all, which differs from the empty answer that "-os" gives.
    constexpr const char* none = "(none)";
    // Ids are read as numbers, so 007 asks for 7, while "x", 0 and two ids at once get no answer.
    // The list given as 7, 12 comes back as 12 7.
    const std::pair<const char*, const char*> cases[] = {
        {"-servertime", "last rtt42"},
        {"-isinbattle", "Is in battle: false"},
        {"-render", none}, // no context yet
        {"-os", ""},
        {"-tobeloadmesh3dall", " 12 7"},
        {"-loadedmesh3dall", ""},
        {"-tobeloadmesh3d 007", "Mesh3D 7 is in tobeloadmesh3d!"},
        {"-loadedmesh3d 7", "Mesh3D 7 is not in loadedmesh3d!"},
        {"-wpasset 007", "Asset 7 is not in render!"},
        {"-wpasset x", none},
        {"-wpasset 0", none},
        {"-wpasset 1 2", none},
        {"-discardedweapon abc", "op: 0"},
        {"-debuginfo", none},
        {"-debuginfo fov 70", " "},
        {"hello -os", none},
        {"-connection", "status: "},
    };
    for (auto [query, answer] : cases) EXPECT_EQ(QMDebugInfo::getDebugInfo(query).value_or(none), answer) << query;
}

TEST(Console, TakesQuestionsOnceItIsOpen) {
    StepClock clock;
    auto stage = make<Stage>(800, 600);
    UiDriver driver(stage, &clock);
    // The second start on the same stage must change nothing: one key press still opens the
    // console and one closes it.
    for (int i = 0; i < 2; ++i) DebugConsole::startOnStage(stage);
    driver.absent("debugConsole");
    constexpr int tilde = 192;
    stage->input().keyDown(tilde);
    driver.absent("debugConsole"); // it was for the tactics map
    stage->input().modifiers.shift = true;
    stage->input().keyDown(tilde);
    stage->input().modifiers.shift = false;
    driver.type("consoleInput", "-servertime");
    driver.key("Enter");
    // Enter empties the input; the answer is looked for among the driver's names.
    driver.expect("consoleInput", "");
    EXPECT_NE(driver.names().find("last rtt"), std::string::npos) << driver.names();
    // Closing works without Shift, which was released above.
    stage->input().keyDown(tilde);
    driver.absent("debugConsole");
}

} // namespace
} // namespace qm
