#include "config/PropConfig.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/vo/ConfirmBody.h"
#include "platform/display/input/Input.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/services/Settings.h"
#include "sample/SampleServer.h"
#include "startup/StartUp.h"
#include "zgamenet/ZNetManager.h"
#include "zgamenet/logicServerData/Chat.h"

#include <cstdlib>
#include <future>
#include <gmock/gmock.h>

namespace qm {
namespace {

using testing::ElementsAre;

/// Notes what the screens would be told.
struct Ear : Mediator {
    explicit Ear(std::vector<std::string> interests) : Mediator("Ear"), interests(std::move(interests)) {}
    std::vector<std::string> listNotificationInterests() override { return interests; }
    void handleNotification(const Notification& notification) override {
        heard.push_back(notification.name);
        bodies.push_back(notification.body);
    }
    bool has(const std::string& name) const { return std::ranges::find(heard, name) != heard.end(); }
    std::vector<std::string> interests, heard;
    std::vector<Value> bodies;
};

struct WholeStart : testing::Test {
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage};

    static Ref<Ear> listen(std::vector<std::string> interests) {
        auto ear = make<Ear>(std::move(interests));
        ApplicationFacade::getInstance().registerMediator(ear);
        return ear;
    }
};

TEST_F(WholeStart, LoadsTheLobbyAndReachesTheServer) {
    std::promise<std::string> config;
    LoopThread server([&config] {
        struct Running {
            Ref<sample::SampleServer> server =
                make<sample::SampleServer>(sample::SampleServer::Options{std::getenv("CONTENT_DIR"), {}});
        };
        perWorker<Running>().server->start();
        config.set_value(perWorker<Running>().server->config());
    });
    Settings::addDefaults(config.get_future().get());

    auto ear = listen({"CREATE_AND_SHOW_PROGRESS_VIEW", "SHOW_PROGRESS_VIEW", "SHOW_DOWNLOADCONTROL_VIEW"});
    StartUp::begin(stage);
    for (int i = 0; i < 600 && !ear->has("SHOW_DOWNLOADCONTROL_VIEW"); ++i) driver.pause(50);

    EXPECT_EQ(ear->heard.front(), "CREATE_AND_SHOW_PROGRESS_VIEW");
    ASSERT_EQ(ear->heard.back(), "SHOW_DOWNLOADCONTROL_VIEW") << "the road to the login";
    ear->bodies.pop_back();
    EXPECT_EQ(ear->bodies.back().toInt32(), 100);

    EXPECT_GT(PropConfig::instance().weapons.size(), 0);
    EXPECT_EQ(QMGameEngine::s().gameState, "moduleState");
    EXPECT_TRUE(ZNetManager::instance().checkCurZNetLogicConnection());
    EXPECT_NE(QMGameEngine::getServerTime(), 0);
}

TEST_F(WholeStart, TheBackKeyAsksOnlyWhenSomebodyCanAsk) {
    auto ear = listen({"SHOW_CONFIRM_POPUP"});
    QMGameEngine::addSystemExitEvent(); // nothing to listen on yet
    QMGameEngine::s()._stage = stage;
    for (int i = 0; i < 2; ++i) QMGameEngine::addSystemExitEvent();
    stage->input().keyDown('W');
    EXPECT_TRUE(stage->input().keyDown(Keys::BACK)) << "no popup came up: the window closes";
    ASSERT_THAT(ear->heard, ElementsAre("SHOW_CONFIRM_POPUP"));
    EXPECT_EQ(ear->bodies[0].as<ConfirmBody>()->info, "是否退出？");

    QMGameEngine::removeSystemExitEvent();
    stage->input().keyDown(Keys::BACK);
    EXPECT_EQ(ear->heard.size(), 1U);
}

} // namespace
} // namespace qm
