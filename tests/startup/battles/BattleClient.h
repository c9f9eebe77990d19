#pragma once
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "battle/render/QMRenderThread.h"
#include "hub/QMGameEngine.h"
#include "mvc/base/ModelAccess.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Worker.h"
#include "platform/services/Settings.h"
#include "startup/StartUp.h"
#include "tests/startup/Guest.h"
#include "tests/startup/ServerThread.h"

#include <cstdlib>
#include <gtest/gtest.h>

namespace qm {

/// The whole client and its server, from the lobby into battles and back. SHOTS names a folder for the pictures.
struct BattleClient : testing::Test, ModelAccess {
    /// `lobby`: the setting of that name. The rest is for the `ServerThread`.
    template <class... A>
    explicit BattleClient(const std::string& lobby, const A&... options) : server(options...) {
        Settings::set("lobby", lobby);
    }
    void TearDown() override { QMThreadProxy::terminateLogicThread(); }

    /// Up to the login.
    void begin() {
        Worker::setStart([] { StartUp::beginInBackground(); });
        StartUp::begin(stage);
        driver.wait("btnLogin", 120'000);
    }
    void logIn() {
        driver.type("txtName", "ada");
        driver.type("txtPassWord", "secret");
        driver.click("btnLogin");
    }
    /// Clicks a button, which leads to where `sign` stands.
    void open(const std::string& button, const std::string& sign) {
        driver.wait(button, 60'000);
        driver.pause(300);
        driver.click(button);
        driver.wait(sign, 60'000);
    }
    /// From the desktop lobby's list of rooms into one of his own.
    void createRoom() {
        open("freeView.btnEnter", "btnCreate");
        open("btnCreate", "btnOk");
        open("btnOk", "btnInvite");
    }

    static QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }
    static QMRenderPlayer& self() { return *render().battleInfoManager->localPlayer; }
    static int32_t ownId() { return QMGameEngine::s().chaPlayer->bID; }

    template <class Condition>
    void await(const std::string& what, Condition condition) {
        for (int i = 0; i < 2400 && !condition(); ++i) driver.pause(50);
        ASSERT_TRUE(condition()) << what;
    }
    void awaitBirth() {
        await("the player's birth", [] { return render().inBattle && self().hp > 0; });
    }
    static constexpr int64_t invincible = 3500; // so long after each birth
    void awaitBattle() {
        awaitBirth();
        driver.pause(invincible);
    }
    /// The guest follows him into the room that he has created, and both into its battle.
    void fightInRoom(Guest& guest) {
        guest.join(roomProxy()->room->id);
        guest.getReady();
        driver.pause(300);
        driver.click("btnStart");
        guest.enterBattle();
        awaitBattle();
    }
    /// After other battles a room's hears each message once: he dies a single death.
    void dieOnceInRoom(Guest& guest) {
        fightInRoom(guest);
        EXPECT_EQ(roomProxy()->room->fightType, RoomVO::SINGLE);
        guest.shoot(ownId(), 100);
        await("his death", [] { return self().hp <= 0; });
        driver.pause(300);
        EXPECT_EQ(self().playerRecount->totalDeadCnt, 1);
    }
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) driver.shot(std::string(folder) + "/" + name + ".png");
    }

    ServerThread server;
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage};
};

} // namespace qm
