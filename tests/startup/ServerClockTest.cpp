/*
 * Checks how the hub estimates the server's time from answers and keeps it going between them. The
 * fixture moves a stepped clock between question and answer, so the length of the way is exact.
 * The last test lets the hub's timer ask a sample server over a scripted net. The hub is a
 * singleton, and the tests count on its time being 0 at their start.
 */
#include "battle/protocol/QMThreadProxy.h"
#include "config/ServerConfig.h"
#include "hub/QMGameEngine.h"
#include "platform/loop/Clock.h"
#include "sample/SampleServer.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/ZNetManager.h"
#include "znet/relay/ScriptedNet.h"

#include <gtest/gtest.h>

namespace qm {
namespace {

using Hub = QMGameEngine;

struct ServerClock : testing::Test {
    ServerClock() {
        QMThreadProxy::instance().startRenderThread();
        clock.advance(1000);
    }
    /// An answer that was so long on its way.
    void answer(double time, int32_t rtt, bool asked = true) {
        Hub::s().isSendRtt = asked;
        // Noted before the clock moves, so that the hub measures exactly rtt as the way there and
        // back.
        Hub::s().sendTime = toInt32(double(Clock::runtimeMs()));
        clock.advance(rtt);
        auto message = make<ServerTime>();
        message->time = time;
        Hub::handleServerTime(message);
    }
    StepClock clock;
};

TEST_F(ServerClock, GoesOnFromAnAnswerAndHalfItsWay) {
    EXPECT_EQ(Hub::getServerTime(), 0);
    answer(1e12, 300);
    EXPECT_EQ(Hub::getServerTime(), 1e12 + 150);
    clock.advance(4000);
    EXPECT_EQ(Hub::getServerTime(), 1e12 + 4150);

    // An answer may take up to 2000. At 2001 it is dropped, while the next one, at exactly 2000,
    // counts: 20'000 + 2000 / 2 = 21'000.
    answer(1e12 + 10'000, 2001);
    EXPECT_EQ(Hub::s().serverTime, 1e12 + 150) << "too long on its way";
    EXPECT_EQ(Hub::s().heardAt, toInt32(double(Clock::runtimeMs()))) << "but a sign of the server";
    answer(1e12 + 20'000, 2000);
    EXPECT_EQ(Hub::getServerTime(), 1e12 + 21'000);
    answer(1e12, 10);
    EXPECT_EQ(Hub::s().serverTime, 1e12 + 21'000) << "older than what is known";
    // The way added is 1000, half of the 2000 last accepted, not half of the 10 of the answer just
    // dropped.
    answer(1e12 + 30'000, 10, false);
    EXPECT_EQ(Hub::s().serverTime, 1e12 + 31'000) << "nobody asked: the last measured way counts";
}

TEST_F(ServerClock, GoesByTheTimeThatABattleHasStepped) {
    answer(1e12, 200);
    Hub::s().adjustTimeSum = 700;
    clock.advance(5000);
    // 100 for half the way and 700 of battle time; the 5000 that the clock moved don't count.
    EXPECT_EQ(Hub::getServerTime(), 1e12 + 800);

    answer(1e12 + 5000, 3000); // dropped, but its stretch of battle time counts on
    Hub::s().adjustTimeSum += 50;
    // The battle time is now 750, and with the 100 for the way that makes 850.
    EXPECT_EQ(Hub::getServerTime(), 1e12 + 850);
    answer(1e12 - 5000, 10);
    EXPECT_EQ(Hub::getServerTime(), 1e12 + 850) << "an old answer doesn't turn it back";

    Hub::setServerTime(2e12);
    EXPECT_EQ(Hub::getServerTime(), 2e12 + 1500);
}

TEST_F(ServerClock, AsksEveryTenSecondsUnlessItHasJustBeenSet) {
    auto net = make<ScriptedNet>();
    // In use before the server starts and the client connects, so both meet on the scripted net.
    net->use();
    auto server = make<sample::SampleServer>(sample::SampleServer::Options{{}, net});
    server->start();
    EXPECT_FALSE(Hub::reqServerTime()) << "without connection";
    ZNetManager::instance().initStateServerChannelZNet({"localhost:1930", {""}}, {}, {});
    clock.advance(100);
    ZNetManager::instance().registerServerNotifyHandler(&Hub::handleServerTime);

    Hub::initTimer();
    // Just short of ten seconds nothing has been asked; the next 100 pass the mark and leave time
    // for the answer.
    clock.advance(9990);
    EXPECT_EQ(Hub::s().serverTime, 0);
    clock.advance(100);
    EXPECT_NE(Hub::s().serverTime, 0);

    const int32_t set = Hub::s().lastReqTimeLocalTime;
    clock.advance(4000);
    // Refused, because the last request is less than ten seconds old.
    EXPECT_FALSE(Hub::reqServerTime());
    clock.advance(20'000);
    EXPECT_GT(Hub::s().lastReqTimeLocalTime, set + 10'000);
}

} // namespace
} // namespace qm
