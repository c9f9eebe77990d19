#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/QMRenderThread.h"
#include "battle/render/manager/QMBattleIOManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "mvc/manager/battle/BattleByRoomCommand.h"
#include "mvc/manager/battle/RobotBattle.h"
#include "mvc/manager/train/TrainCommand.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Worker.h"
#include "startup/StartUp.h"
#include "tests/startup/ServerThread.h"

#include <cstdlib>
#include <gmock/gmock.h>

namespace qm {
namespace {

/// From the lobby into battles that need no server, and back. SHOTS names a folder for the pictures.
struct BattleRoad : testing::Test {
    BattleRoad() {
        Worker::setStart([] { StartUp::beginInBackground(); });
        StartUp::begin(stage);
        driver.wait("btnLogin", 120'000);
        driver.type("txtName", "ada");
        driver.type("txtPassWord", "secret");
        driver.click("btnLogin");
        driver.wait("freeModel", 60'000);
    }
    ~BattleRoad() override { QMThreadProxy::terminateLogicThread(); }

    static QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }
    static QMRenderPlayer& self() { return *render().battleInfoManager->localPlayer; }

    template <class Condition>
    void await(const std::string& what, Condition condition) {
        for (int i = 0; i < 2400 && !condition(); ++i) driver.pause(50);
        ASSERT_TRUE(condition()) << what;
    }
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) driver.shot(std::string(folder) + "/" + name + ".png");
    }
    void hold(const std::string& key, int64_t ms) {
        render().ioManager->handleInput(key, true);
        driver.pause(ms);
        render().ioManager->handleInput(key, false);
    }

    ServerThread server;
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage};
};

TEST_F(BattleRoad, LeadsAgainstRobotsAndBack) {
    for (const char* time : {"first", "second"}) { // nothing of the first may be missing in the second
        startRobotBattle();
        driver.pause(100);
        shot(std::string(time) + "-loading");
        await("the battle", [] { return render().inBattle; });
        await("the player's birth", [] { return self().hp > 0; });
        driver.absent("freeModel");
        EXPECT_EQ(render().battleInfoManager->netPlayers.size(), 11);
        driver.pause(1000);
        const Vector3 born{self().x, self().y, self().z};
        shot(std::string(time) + "-born");
        hold("87", 1500);
        EXPECT_GT((Vector3{self().x, self().y, self().z} - born).length(), 50) << "walks";
        shot(std::string(time) + "-walked");

        BattleByRoomCommand::instance().disposeBattle();
        await("the end", [] { return !render().inBattle; });
        driver.wait("freeModel");
        driver.pause(300);
        shot(std::string(time) + "-back");
    }
}

TEST_F(BattleRoad, BringsTheTrainingCourseToTheLogicWorker) {
    TrainCommand::instance().startNewBattle();
    await("the course's map", [] { return render().animationResourceReady; });
    EXPECT_EQ(render().battleInfoManager->battleType, QMBattleInfoManager::BATTLE_TRAIN);
}

} // namespace
} // namespace qm
