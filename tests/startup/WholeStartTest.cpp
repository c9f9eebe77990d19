/*
 * Takes the client from `StartUp::begin` to a connected sample server and checks what comes out on
 * the way: notifications, statistics and the server's notices. One test runs the server on its own
 * thread, two run it in the test's own thread over a `ScriptedNet`, and the last needs none. In
 * those with a server, its config must be among the settings before the start, as the client finds
 * it through them. An `Ear` registered with the facade stands in for the screens and keeps what it
 * hears in order.
 */
#include "config/PropConfig.h"
#include "constants/BannerConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/vo/ConfirmBody.h"
#include "platform/data/Json.h"
#include "platform/display/input/Input.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/gpu/GpuStage.h"
#include "platform/loop/Clock.h"
#include "platform/services/LocalStorage.h"
#include "platform/services/Random.h"
#include "platform/services/Settings.h"
#include "sample/SampleServer.h"
#include "startup/StartUp.h"
#include "tests/startup/ServerThread.h"
#include "zgamenet/logicServerData/Chat.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/ZNetManager.h"
#include "znet/relay/ScriptedNet.h"

#include <cstdlib>
#include <gmock/gmock.h>
#include <httplib.h>
#include <set>

namespace qm {
namespace {

using testing::ElementsAre;

/// Notes what the screens would be told.
struct Ear : Mediator {
    explicit Ear(std::vector<std::string> interests) : Mediator("Ear"), interests(std::move(interests)) {}
    std::vector<std::string> listNotificationInterests() override { return interests; }
    void handleNotification(const Notification& notification) override {
        // Name and body are stored together, so the same index in both lists belongs to one
        // notification.
        heard.push_back(notification.name);
        bodies.push_back(notification.body);
    }
    bool has(const std::string& name) const { return std::ranges::find(heard, name) != heard.end(); }
    std::vector<std::string> interests, heard;
    std::vector<Value> bodies;
};

struct WholeStart : testing::Test {
    // Set before any test body runs, so that each start finds it.
    WholeStart() { Settings::set("lobby", "mobile"); }
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage};

    // An `Ear` hears only what is sent after its registration: register it before the start to
    // catch the first notification, or after it to leave the start's own ones out.
    static Ref<Ear> listen(std::vector<std::string> interests) {
        auto ear = make<Ear>(std::move(interests));
        ApplicationFacade::getInstance().registerMediator(ear);
        return ear;
    }
};

TEST_F(WholeStart, LoadsTheLobbyAndReachesTheServer) {
    ServerThread server;
    auto ear = listen({"CREATE_AND_SHOW_PROGRESS_VIEW", "SHOW_PROGRESS_VIEW", "SHOW_DOWNLOADCONTROL_VIEW"});
    StartUp::begin(stage);
    // At most 600 pauses of 50 ms, about 30 seconds, and fewer once the login is announced.
    for (int i = 0; i < 600 && !ear->has("SHOW_DOWNLOADCONTROL_VIEW"); ++i) driver.pause(50);

    EXPECT_EQ(ear->heard.front(), "CREATE_AND_SHOW_PROGRESS_VIEW");
    ASSERT_EQ(ear->heard.back(), "SHOW_DOWNLOADCONTROL_VIEW") << "the road to the login";
    // The last body belongs to SHOW_DOWNLOADCONTROL_VIEW. Without it the list ends with the last
    // progress notification, which must have said 100.
    ear->bodies.pop_back();
    EXPECT_EQ(ear->bodies.back().toInt32(), 100);

    EXPECT_GT(PropConfig::instance().weapons.size(), 0);
    EXPECT_EQ(QMGameEngine::s().gameState, "moduleState");
    EXPECT_TRUE(ZNetManager::instance().checkCurZNetLogicConnection());
    EXPECT_NE(QMGameEngine::getServerTime(), 0);
}

/// Takes the usage statistics and notes each counter as "event key".
struct StatisticsService {
    StatisticsService() {
        // The handler runs on a thread of the HTTP server while the test asks `has()`, so both
        // take the mutex before they touch `counted`. A request that counts several keys gives one
        // line for each of them.
        http.Post("/", [this](const httplib::Request& request, httplib::Response&) {
            const Value sent = json::parse(request.body);
            std::lock_guard lock(mutex);
            for (const std::string& key : sent["operation"]["$inc"].keys())
                counted.insert(sent["condition"]["_id"].toText() + " " + key);
        });
        // Binding comes before the thread, so `port` is known once the constructor returns and can
        // go into the URL. The wait below makes sure that the server is running before anybody
        // sends to it or stops it.
        port = http.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { http.listen_after_bind(); });
        while (!http.is_running()) std::this_thread::yield();
    }
    ~StatisticsService() {
        // Stopping makes `listen_after_bind` return, which lets the join finish. The members that
        // the handler uses are destroyed only after that.
        http.stop();
        thread.join();
    }
    bool has(const std::string& line) {
        std::lock_guard lock(mutex);
        return counted.contains(line);
    }
    httplib::Server http;
    int port = 0;
    std::thread thread;
    std::mutex mutex;
    std::set<std::string> counted;
};

TEST_F(WholeStart, CountsEachStepUnderItsServerAndDay) {
    StatisticsService service;
    Settings::set("statistics.url", "http://localhost:" + toText(service.port) + "/");
    Random::script({0.9}); // this run takes part
    auto net = make<ScriptedNet>();
    // The scripted net is in use before the server and the client start, as both ends have to meet
    // on it.
    net->use();
    auto server = make<sample::SampleServer>(sample::SampleServer::Options{{}, net});
    server->start();
    Settings::addDefaults(server->config());
    // What the guides have left behind.
    LocalStorage::open("pluginupdate")->set("vercheck", -3);
    // The stored -3 comes back as the end of the expected line "3005 0.<day>.-3".
    LocalStorage::open("pluginupdate")->set("hwcheck", -1);

    // The driver's name is counted in lower case, so "OpenGL X" is awaited as "opengl x".
    GpuStage::instance().scriptDrivers({"OpenGL X"});
    StartUp::begin(stage);
    const std::string day = QMGameEngine::getDay();
    for (const std::string& line :
         std::vector<std::string>{"3001 0.Linux 11,6,0,0", "2002 0." + day, "3005 0." + day + ".-3", "3006 0." + day,
                                  "3034 " + day + ".opengl x", "3009 0." + day, "3010 0." + day}) {
        // Each line gets up to 100 pauses of 50 ms. The lines are looked up in a set, so the order
        // in which they arrive doesn't matter.
        for (int i = 0; i < 100 && !service.has(line); ++i) driver.pause(50);
        EXPECT_TRUE(service.has(line)) << line;
    }
    // The negative count has been replaced by 1, so a later start doesn't find the -3 to count
    // again.
    EXPECT_EQ(LocalStorage::open("pluginupdate")->get("vercheck").toInt32(), 1) << "counted once";
}

TEST_F(WholeStart, HandsOnTheNoticesOfTheServer) {
    StepClock clock;
    auto net = make<ScriptedNet>();
    net->use();
    auto server = make<sample::SampleServer>(sample::SampleServer::Options{{}, net});
    server->start();
    Settings::addDefaults(server->config());
    int atConnection = 0;
    Function<void()> queued = [&] { ++atConnection; };
    // The same `Function` object is registered twice and must run once at the connection, so
    // `atConnection` ends at 1.
    for (int i = 0; i < 2; ++i) QMGameEngine::regZNetInitSucHandler(queued);
    GpuStage::instance().scriptDrivers({"OpenGL"});
    StartUp::begin(stage);
    // The client has to be connected by the end of this second, as the server's end of its link is
    // fetched below.
    clock.advance(1000);
    EXPECT_EQ(atConnection, 1);

    auto ear = listen({"SINGLE_MARQUEE_MESSAGE", "MULTIPLE_MARQUEE_MESSAGE", "CANCLE_MULTIPLE_MARQUEE_MESSAGE",
                       "SYSTEM_CHAT_BC", "SHOW_CONFIRM_POPUP"});
    auto banner = make<Banner>();
    banner->b = List<Ref<BannerI>>::of();
    for (int level : {10, 20}) {
        banner->b.push(make<BannerI>());
        banner->b.at(banner->b.size() - 1)->t = BannerConstants::LEVEL_UP;
        banner->b.at(banner->b.size() - 1)->v = level;
    }
    auto inChat = make<GMSysMsgCreate>(), inMarquee = make<GMSysMsgCreate>();
    inChat->tp = 1;
    inMarquee->tp = 2;
    // This is the server's end of the first link on the first channel's relay; `notify` on it
    // sends to the client as the server would.
    const Ref<RelayLink> link = server->world.relays.at(server->channels[0].port)->links().at(0);
    for (const Value& message :
         std::vector<Value>{banner, inChat, inMarquee, make<GMSysMsgCancle>(), make<WldMsg>(), make<MSNl>()})
        link->notify(message);
    clock.advance(100);
    // Order and number both count: the six messages must lead to exactly these six notifications,
    // and one more or a swapped pair fails.
    EXPECT_THAT(ear->heard, ElementsAre("SINGLE_MARQUEE_MESSAGE", "SINGLE_MARQUEE_MESSAGE", "MULTIPLE_MARQUEE_MESSAGE",
                                        "CANCLE_MULTIPLE_MARQUEE_MESSAGE", "SYSTEM_CHAT_BC", "SHOW_CONFIRM_POPUP"));
}

TEST_F(WholeStart, TheBackKeyAsksOnlyWhenSomebodyCanAsk) {
    auto ear = listen({"SHOW_CONFIRM_POPUP"});
    QMGameEngine::addSystemExitEvent(); // nothing to listen on yet
    QMGameEngine::s()._stage = stage;
    for (int i = 0; i < 2; ++i) QMGameEngine::addSystemExitEvent();
    // Another key must not ask: the list below holds a single popup, the one from the back key.
    stage->input().keyDown('W');
    EXPECT_TRUE(stage->input().keyDown(Keys::BACK)) << "no popup came up: the window closes";
    ASSERT_THAT(ear->heard, ElementsAre("SHOW_CONFIRM_POPUP"));
    EXPECT_EQ(ear->bodies[0].as<ConfirmBody>()->info, "是否退出？");

    // One removal is enough although the event was added twice with a stage, so the count stays at
    // 1.
    QMGameEngine::removeSystemExitEvent();
    stage->input().keyDown(Keys::BACK);
    EXPECT_EQ(ear->heard.size(), 1U);
}

} // namespace
} // namespace qm
