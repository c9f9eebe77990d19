/*
 * Plays the battles that the mobile client runs without a server: the training course, robot
 * battles, and one under changed settings. The fixture logs in and waits for the lobby; the tests
 * then work the keys, the mouse and the stick, and judge by the player's place and angle whether
 * he obeyed. The preview figure is drawn before and after the robot battles, because it shares
 * what they load and must not lose it when they end.
 */
#include "battle/render/assets/Model3DViewUtil.h"
#include "battle/render/entry/RobotBattle.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/display/input/Input.h"
#include "platform/display/paint/StagePainter.h"
#include "platform/display/testing/Png.h"
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/GpuDevice.h"
#include "startup/DesktopKeys.h"
#include "tests/startup/battles/BattleClient.h"

#include <cstdlib>
#include <gmock/gmock.h>

namespace qm {
namespace {

/// From the lobby into battles that need no server, and back.
struct BattleRoad : BattleClient {
    BattleRoad() : BattleClient("mobile") {
        begin();
        logIn();
        driver.wait("freeModel", 60'000);
    }

    static Vector3 place() { return {self().x, self().y}; } // who is born falls to the ground first
    /// The preview, which borrows what battles load and outlives it.
    void shows(const std::string& name) {
        Ref<Bitmap> picture;
        // Each look draws a new picture and keeps the latest, so the checks below work on one for
        // which initComplete held.
        await(name, [&] {
            picture = person->render(0, 0, -M_PI / 2);
            return person->initComplete;
        });
        // Turns the opaque black background transparent, so that only the figure's own pixels
        // still have an alpha of 0xFF when they are counted.
        picture->replace(0xFF000000, 0);
        if (const char* folder = std::getenv("SHOTS")) savePng(*picture, std::string(folder) + "/" + name + ".png");
        EXPECT_GT(std::ranges::count_if(picture->pixels(), [](uint32_t pixel) { return pixel >> 24 == 0xFF; }), 4000)
            << name;
    }

    bool isBlack() {
        // Opaque black on more than a third of the picture counts as black; for 1280 by 720 pixels
        // that is more than 307200 of them.
        const Ref<Bitmap> picture = stage->painter().picture();
        return std::ranges::count(picture->pixels(), 0xFF000000) > picture->width() * picture->height() / 3;
    }

    Ref<DesktopKeys> keys = make<DesktopKeys>(stage);
    Ref<Model3DViewUtil> person = make<Model3DViewUtil>();
};

TEST_F(BattleRoad, LeadsIntoTheTrainingCourseAndAgainstRobotsAndBack) {
    // A new player begins here, while the lobby still loads what battles share.
    driver.click("activityPageContainer");
    await("the course", [] { return render().inBattle; });
    EXPECT_EQ(render().battleInfoManager->battleType, QMBattleInfoManager::BATTLE_TRAIN);
    driver.absent("freeModel");
    EXPECT_TRUE(OverlayTextureAtlasManager::getTextureAtlas(OverlayTextureAtlasManager::WEAPON));
    // Each key is pressed only when its blue sign is there, because the course goes on to the next
    // one by what the player does.
    for (const char* key : {"A", "D", "W", "S"}) { // as the course asks for them
        driver.wait(std::string("key") + key + "_blue", 60'000);
        driver.keyDown(key);
        driver.pause(500);
        driver.keyUp(key);
    }
    await("the next exercise", [this] { return driver.names().find("keyS_blue") == std::string::npos; });
    shot("course");

    constexpr int tilde = 192; // the developers' console is there in every battle
    // Shift is needed only to open the console. It is taken back before the command is typed, and
    // the key alone closes it again.
    stage->input().modifiers.shift = true;
    stage->input().keyDown(tilde);
    stage->input().modifiers.shift = false;
    driver.pause(100); // the mouse is free again
    driver.type("consoleInput", "-isinbattle");
    driver.key("Enter");
    EXPECT_THAT(driver.names(), testing::HasSubstr("Is in battle: true"));
    stage->input().keyDown(tilde);
    stage->input().keyUp(tilde);
    driver.key("Esc");
    driver.click("btnExit");
    await("the end of the course", [] { return !render().inBattle; });
    driver.wait("freeModel");

    // The same figure is kept through both robot battles and drawn again at the end, which would
    // show anything they had taken away from it.
    person->init(Model3DViewUtil::CHARACTER, "2504", 273, 434, 150, 0.55);
    person->setChaWeaponId("305");
    shows("before");

    // Nothing that was there for the previews, or for the first battle, may be missing in a battle.
    for (const char* time : {"first", "second"}) {
        startRobotBattle();
        driver.pause(100);
        shot(std::string(time) + "-loading");
        await("the battle", [] { return render().inBattle; });
        await("the player's birth", [] { return self().hp > 0; });
        driver.absent("freeModel");
        EXPECT_EQ(render().battleInfoManager->netPlayers.size(), 11);
        const Vector3 born = place();
        const auto gone = [](const Vector3& from) { return (place() - from).length() > 50; };
        driver.keyDown("W");
        await("steps by the keyboard", [&] { return gone(born); });
        driver.keyUp("W");
        const Vector3 there = place();
        // The same finger touches down and then moves by 100, which pushes the stick; it stays
        // down until lift(1), so he keeps walking during the wait.
        driver.finger(1, 200, 400);
        driver.finger(1, 200, 500);
        await("the way back by the stick", [&] { return gone(there); });
        driver.lift(1);
        // He may have been killed on the way, and only a living player can turn and shoot.
        await("another life, if that one is over", [] { return self().hp > 0; });
        const double ahead = self().rotateZ;
        driver.mouse(300, 0);
        await("a turn by the mouse", [&] { return std::abs(self().rotateZ - ahead) > 5; });
        driver.mouseDown("left");
        await("shots", [] { return self().isFiring; });
        driver.mouseUp("left");
        await("their end", [] { return !self().isFiring; });
        const int32_t held = render().curWeapon;
        stage->input().wheel(-1);
        await("the next weapon", [&] { return render().curWeapon != held; });
        shot(std::string(time) + "-walked");
        // From here the battle has to build its textures and buffers again; the wait ends when the
        // picture is no longer mostly black.
        GpuDevice::instance().lose(); // all that it held, too
        await("the battle's picture", [this] { return !isBlack(); });

        driver.key("Esc");
        driver.click("btnExit");
        await("the end", [] { return !render().inBattle; });
        driver.wait("freeModel");
    }
    shot("back");
    shows("after");
}

TEST_F(BattleRoad, ABattleIsPlayedByTheKeysAndTheSpeedThatWereSet) {
    // Works by a notification and not by a button, so the same call opens the settings in the
    // lobby and, further down, in the battle.
    const auto open = [] { sendNotification(Names::SHOW_SET_VIEW); };
    open();
    driver.wait("btnMove");
    driver.click("btnMove");
    driver.key("J");
    driver.click("btnSave");

    startRobotBattle();
    awaitBirth();
    // Returns the distance covered while the key was held. The old key must bring less than 1 and
    // the new one more than 20, so a small drift does not decide the test.
    const auto steps = [&](const char* key) {
        driver.pause(500); // comes to rest
        const Vector3 from = place();
        driver.keyDown(key);
        driver.pause(1000);
        driver.keyUp(key);
        return (place() - from).length();
    };
    EXPECT_LT(steps("W"), 1);
    EXPECT_GT(steps("J"), 20);

    const auto turned = [&] {
        driver.pause(500);
        const double from = self().rotateZ;
        driver.mouse(100, 0);
        driver.pause(1500);
        // The remainder takes the shorter way round the circle: from 350 to 10 the plain
        // difference is -340, but the turn is 20.
        return std::abs(std::remainder(self().rotateZ - from, 360));
    };
    const double before = turned();
    open();
    driver.pause(100);                            // the mouse is free now
    driver.drag("barMouseSpeed.cursor", 2000, 0); // from 50 to 100
    driver.click("btnSave");
    // Twice the speed must turn him twice as far for the same 100 of the mouse; ratios from 1.7 to
    // 2.3 pass.
    EXPECT_NEAR(turned() / before, 2, 0.3);
}

} // namespace
} // namespace qm
