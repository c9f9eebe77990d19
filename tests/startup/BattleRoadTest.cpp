/*
 * Starts the whole client against a server of its own, logs in through the user interface and
 * enters battles from the lobby. The fixture's constructor ends in the lobby, so each test begins
 * there. Tests act through commands, key input and the UiDriver, then watch the render side's
 * state with await until the change arrives. After disposeBattle they wait for inBattle to fall
 * before they go on.
 */
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/QMRenderThread.h"
#include "battle/render/assets/Model3DViewUtil.h"
#include "battle/render/manager/QMBattleIOManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "mvc/manager/battle/BattleByRoomCommand.h"
#include "mvc/manager/battle/RobotBattle.h"
#include "mvc/manager/train/TrainCommand.h"
#include "platform/display/testing/Png.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/gpu/Bitmap.h"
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
        // Set before StartUp::begin, so it is in place for workers that are started from there on.
        Worker::setStart([] { StartUp::beginInBackground(); });
        StartUp::begin(stage);
        driver.wait("btnLogin", 120'000);
        driver.type("txtName", "ada");
        driver.type("txtPassWord", "secret");
        driver.click("btnLogin");
        driver.wait("freeModel", 60'000);
    }
    // Runs before the members are destroyed, so the logic thread ends while server and stage still
    // exist.
    ~BattleRoad() override { QMThreadProxy::terminateLogicThread(); }

    static QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }
    static QMRenderPlayer& self() { return *render().battleInfoManager->localPlayer; }

    template <class Condition>
    void await(const std::string& what, Condition condition) {
        // Waits up to 2400 * 50 = 120,000 ms, and pausing through the driver keeps the client
        // going meanwhile. The condition is asked once more after the loop, so it must bear being
        // called again.
        for (int i = 0; i < 2400 && !condition(); ++i) driver.pause(50);
        ASSERT_TRUE(condition()) << what;
    }
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) driver.shot(std::string(folder) + "/" + name + ".png");
    }
    // Built first and destroyed last of the three, so the server is there before the constructor's
    // body logs in.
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
        // The battle begins before the player is born, so his place is worth reading only after
        // this.
        await("the player's birth", [] { return self().hp > 0; });
        driver.absent("freeModel");
        EXPECT_EQ(render().battleInfoManager->netPlayers.size(), 11);
        driver.pause(1000);
        const Vector3 born{self().x, self().y, self().z};
        shot(std::string(time) + "-born");
        // 87 is the key code of W. The key stays down until he has moved more than 50 units from
        // where he was born.
        render().ioManager->handleInput("87", true);
        await("his steps", [&] { return (Vector3{self().x, self().y, self().z} - born).length() > 50; });
        render().ioManager->handleInput("87", false);
        shot(std::string(time) + "-walked");

        BattleByRoomCommand::instance().disposeBattle();
        await("the end", [] { return !render().inBattle; });
        driver.wait("freeModel");
        driver.pause(300);
        shot(std::string(time) + "-back");
    }
}

/// Previews borrow what battles load, and outlive it.
TEST_F(BattleRoad, PreviewsShowBeforeAndAfterABattle) {
    auto person = make<Model3DViewUtil>(), weapon = make<Model3DViewUtil>();
    // Renders again and again until the preview has finished loading; picture then holds the last
    // rendering.
    const auto shows = [&](const Ref<Model3DViewUtil>& preview, const std::string& name) {
        Ref<Bitmap> picture;
        await(name, [&] {
            picture = preview->render(0, 0, preview == weapon ? M_PI / 2 : -M_PI / 2);
            return preview->initComplete;
        });
        // Makes opaque black transparent, so that a black picture has no opaque pixels left to
        // count and fails the check for more than 4000.
        picture->replace(0xFF000000, 0);
        if (const char* folder = std::getenv("SHOTS")) savePng(*picture, std::string(folder) + "/" + name + ".png");
        EXPECT_EQ(picture->width(), 273);
        EXPECT_GT(std::ranges::count_if(picture->pixels(), [](uint32_t pixel) { return pixel >> 24 == 0xFF; }), 4000)
            << name;
    };
    EXPECT_EQ(person->render(0, 0, 0)->width(), 100) << "nobody knows whom to show";
    person->init(Model3DViewUtil::CHARACTER, "2504", 273, 434, 150, 0.55);
    person->setChaWeaponId("305");
    weapon->init(Model3DViewUtil::WEAPON, "305", 273, 434, 100);
    shows(person, "person"), shows(weapon, "weapon");
    startRobotBattle();
    await("the battle", [] { return render().inBattle; });
    BattleByRoomCommand::instance().disposeBattle();
    await("the end", [] { return !render().inBattle; });
    shows(person, "person-later");
    person->setChaTeam(2), person->setChaId("2501"), person->setChaWeaponId("901");
    // initComplete may still be true from the earlier figure, and then await would take the first
    // picture. Fifty renderings with pauses of 20 ms give the new one a second to load.
    for (int i = 0; i < 50; ++i) person->render(0, 0, 0), driver.pause(20);
    shows(person, "person-other");
}

TEST_F(BattleRoad, BringsTheTrainingCourseToTheLogicWorker) {
    TrainCommand::instance().startNewBattle();
    // Loaded resources and the kind of battle are enough here; neither birth nor play is awaited.
    await("the course's map", [] { return render().animationResourceReady; });
    EXPECT_EQ(render().battleInfoManager->battleType, QMBattleInfoManager::BATTLE_TRAIN);
}

} // namespace
} // namespace qm
