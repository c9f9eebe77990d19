/*
 * Plays the first challenge stage through the real screens: login, list of stages, battle, result
 * and back to the list. The server runs on its own thread and the battle logic on another, so each
 * step waits for a sign on the screen or for a state of the render thread before the next one. The
 * end of the battle is asked of the server directly instead of being fought out.
 */
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/QMRenderThread.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "hub/QMGameEngine.h"
#include "mvc/base/ModelAccess.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/manager/room/RoomProxy.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Worker.h"
#include "startup/StartUp.h"
#include "platform/services/Settings.h"
#include "tests/startup/ServerThread.h"
#include "zgamenet/ZNetManager.h"

#include <cstdlib>
#include <gtest/gtest.h>

namespace qm {
namespace {

/// From the list of stages into one, and back with its medal. SHOTS names a folder for the pictures.
struct ChallengeRoad : testing::Test, ModelAccess {
    ChallengeRoad() { Settings::set("lobby", "mobile"); }
    // The logic thread ends here, while the server and the stage still exist, as members are
    // destroyed after this body.
    ~ChallengeRoad() override { QMThreadProxy::terminateLogicThread(); }

    static QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }
    template <class Condition>
    void await(const std::string& what, Condition condition) {
        // Up to 2400 pauses of 50 ms, about two minutes. The pauses go through the driver, so the
        // client keeps running meanwhile.
        for (int i = 0; i < 2400 && !condition(); ++i) driver.pause(50);
        ASSERT_TRUE(condition()) << what;
    }
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) driver.shot(std::string(folder) + "/" + name + ".png");
    }

    ServerThread server;
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage};
};

TEST_F(ChallengeRoad, LeadsIntoAStageAndOpensTheNextOne) {
    // The worker's entry point must be in place before the start, which may already make workers.
    Worker::setStart([] { StartUp::beginInBackground(); });
    StartUp::begin(stage);
    driver.wait("btnLogin", 120'000);
    driver.type("txtName", "ada");
    driver.type("txtPassWord", "secret");
    driver.click("btnLogin");
    driver.wait("freeModel", 60'000);
    ApplicationFacade::getInstance().sendNotification(ApplicationConstants::SHOW_CHALLENGE_VIEW);
    driver.wait("stage1.btnEnter");
    // Stage 2 can't be clicked yet. Its button is awaited again at the end, once stage 1 is won.
    EXPECT_THROW(driver.click("stage2.btnEnter"), UiError) << "the first one comes first";
    driver.pause(300);
    driver.click("stage1.btnEnter");
    await("the stage", [] { return render().inBattle && render().battleInfoManager->localPlayer->hp > 0; });
    shot("stage");

    // Read before the battle ends, so the reward shows as a difference.
    const double gold = QMGameEngine::s().chaPlayer->gold;
    ZNetManager::instance().notifyServer("ChallengeEnd"); // as when all enemies are dead
    driver.wait("btnCancel", 60'000);
    driver.pause(6000); // the new record stands over it for a while
    shot("stage-result");
    EXPECT_GT(QMGameEngine::s().chaPlayer->gold, gold);
    EXPECT_FALSE(roomProxy()->room);
    driver.click("btnCancel");
    driver.wait("stage2.btnEnter");
    shot("stages");
}

} // namespace
} // namespace qm
