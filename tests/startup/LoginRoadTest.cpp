/*
 * Walks the client from its start through login or registration to the lobby. A mediator notes the
 * notifications that mark the stages of the road, and hears() pauses the driver until the wanted
 * one has come; between them the tests type and click like a player. The fixture's constructor
 * already leads to the login screen, so each test begins there.
 */
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/services/Settings.h"
#include "startup/StartUp.h"
#include "tests/startup/ServerThread.h"

#include <cstdlib>
#include <gmock/gmock.h>

namespace qm {
namespace {

/// The whole client against the sample server, as far as the login screen.
struct LoginRoad : testing::Test {
    struct Ear : Mediator {
        Ear() : Mediator("Ear") {}
        std::vector<std::string> listNotificationInterests() override {
            return {Names::SHOW_DOWNLOADCONTROL_VIEW, Names::GO_CHANNEL, Names::GO_CREAHI};
        }
        // Keeps the latest name alone, so a stage has to be asked for before the next notification
        // of interest replaces it.
        void handleNotification(const Notification& notification) override { last = notification.name; }
        std::string last;
    };

    LoginRoad() {
        Settings::set("lobby", "mobile");
        // Registered before the start, so that the first notification can't be missed.
        ApplicationFacade::getInstance().registerMediator(ear);
        StartUp::begin(stage);
        EXPECT_TRUE(hears(Names::SHOW_DOWNLOADCONTROL_VIEW));
        // Without waiting for what battles need.
        sendNotification(Names::DISPOSE_DOWNLOADCONTROL_VIEW);
        sendNotification(Names::SHOW_LOGIN_VIEW);
        driver.wait("btnLogin");
    }
    bool hears(const std::string& name) {
        // Ends at once if the name is already there, otherwise after at most 600 pauses of 50. The
        // counter is a member and runs on over several calls, so the loading picture is taken once
        // per test, at the 20th pause that shows it.
        for (int i = 0; i < 600 && ear->last != name; ++i) {
            driver.pause(50);
            if (UIManager::instance().progressView && ++shown == 20) shot("start");
        }
        return ear->last == name;
    }
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) driver.shot(std::string(folder) + "/road-" + name + ".png");
    }
    /// The question of the back key can be answered, whatever screen there is.
    void asksBeforeItEnds() {
        // Cancels the question and waits until it has gone, so the test can go on with the same
        // screen.
        driver.key("Back");
        driver.click("btnCancel");
        driver.absent("btnCancel");
    }
    int shown = 0; // pauses with the loading picture

    ServerThread server;
    Ref<Stage> stage = make<Stage>(1920, 1080);
    UiDriver driver{stage};
    Ref<Ear> ear = make<Ear>();
};

TEST_F(LoginRoad, AKnownPlayerReachesTheLobby) {
    driver.type("txtName", "ada");
    driver.type("txtPassWord", "secret");
    driver.click("btnLogin");
    shot("login");
    EXPECT_TRUE(hears(Names::GO_CHANNEL));
    shot("lobby");
}

TEST_F(LoginRoad, ANewOneRegistersNamesTheCharacterAndReachesTheLobby) {
    driver.click("btnRegister");
    driver.wait("btnStart");
    EXPECT_FALSE(UIManager::instance().loginView);
    driver.type("txtAccount", "newcomer");
    driver.type("txtPassword", "secret");
    driver.type("txtPasswordA", "secret");
    shot("register");
    asksBeforeItEnds();
    driver.click("btnStart");
    EXPECT_TRUE(hears(Names::GO_CREAHI));
    // The notification comes before the screen can be used, hence the wait for its button before
    // typing.
    driver.wait("btnRandomName");
    driver.type("txtInput", "A_1");
    shot("name");
    asksBeforeItEnds();
    driver.click("btnOk");
    EXPECT_TRUE(hears(Names::GO_CHANNEL));
    // The tutorial is skipped: the newcomer stands in the lobby, still marked as before his first
    // battle.
    EXPECT_FALSE(UIManager::instance().tutorialLayer);
    EXPECT_TRUE(UIManager::instance().mobileHomeView);
    EXPECT_TRUE(QMGameEngine::s().firstBattle);
    EXPECT_THAT(QMGameEngine::s().chaPlayer->name, testing::HasSubstr("A_1")); // typed into the proposed one
    shot("new-lobby");
}

} // namespace
} // namespace qm
